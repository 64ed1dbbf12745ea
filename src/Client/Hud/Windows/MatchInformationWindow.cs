/*
 * Ties the panel of the running battle to the managers that know its values. Opening it copies the
 * ranking's visibility into the toggle, shows the feelings unless the player is watching, and
 * subscribes to WatchBattleManager; closing it hides the feelings and drops the subscriptions.
 * Bound texts and switches are asked for by key from the nested data provider, where RefreshAlive
 * marks only AliveText as changed.
 */
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>The clock of the battle, the way to the settings, and whether the ranking is shown.</summary>
public sealed class MatchInformationWindow : Window
{
    readonly MatchInformationWindowData m_WindowData = new();

    public Button? settingButton;
    public Toggle? rankShowToggle;
    public BattleExpressWindow? expressWindow;

    protected override void OnInit()
    {
        m_WindowData.BindDataToGameObject(Node);
        settingButton?.onClick += WindowDatabase.SwitchShowCloseWindow<SettingWindow>;
        rankShowToggle?.onChanged += static shown => MatchRankManager.current?.SetWindowVisible(shown);
    }

    protected override void OnShow()
    {
        // After a pause this is another window.
        if (MatchRankManager.current is { } ranking) rankShowToggle?.isOn = ranking.isWindowVisible;
        // Whom to watch takes its place.
        if (WatchBattleManager.current is not { isWatching: true }) expressWindow?.Show();
        if (WatchBattleManager.current is not { } watching) return;
        watching.onAlivePlayerChanged += m_WindowData.RefreshAlive;
        watching.onRoleChanged += m_WindowData.RefreshAlive;
        // The events tell only of later changes, so the first count is asked for here.
        m_WindowData.RefreshAlive();
    }

    protected override void OnClose()
    {
        expressWindow?.Close();
        if (WatchBattleManager.current is not { } watching) return;
        // Pairs with OnShow; a subscription left over would make each event refresh the text once
        // more after the next opening.
        watching.onAlivePlayerChanged -= m_WindowData.RefreshAlive;
        watching.onRoleChanged -= m_WindowData.RefreshAlive;
    }

    sealed class MatchInformationWindowData : BindableDataProvider
    {
        public void RefreshAlive() => SetChanged("AliveText");

        public override string GetString(string key) =>
            key == "AliveText" ? TextManager.GetText("escape_alive", WatchBattleManager.current?.alivePlayerCount ?? 0, WatchBattleManager.current?.totalPlayerCount ?? 0) : "";

        /// <summary>
        /// VantriEscape has only the alive panel, VantriCamp neither panel, other battle types only
        /// the ranking. Unknown keys give false.
        /// </summary>
        public override bool GetBool(string key) => key switch
        {
            "RankEnable" => GameManager.Instance.matchType is not (BattleType.VantriCamp or BattleType.VantriEscape),
            "AlivePanelIsShow" => GameManager.Instance.matchType == BattleType.VantriEscape,
            _ => false,
        };
    }
}
