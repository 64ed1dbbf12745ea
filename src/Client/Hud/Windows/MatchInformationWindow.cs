using Skarn.Sim;

namespace Skarn.Client;

/// <summary>The clock of the battle, the way to the settings, and whether the ranking is shown.</summary>
public sealed class MatchInformationWindow : Window
{
    public Button? settingButton;
    public Toggle? rankShowToggle;
    public BattleExpressWindow? expressWindow;

    protected override void OnInit()
    {
        new MatchInformationWindowData().BindDataToGameObject(Node);
        settingButton?.onClick += WindowDatabase.SwitchShowCloseWindow<SettingWindow>;
        rankShowToggle?.onChanged += static shown => MatchRankManager.current?.SetWindowVisible(shown);
    }

    protected override void OnShow() => expressWindow?.Show();
    protected override void OnClose() => expressWindow?.Close();

    sealed class MatchInformationWindowData : BindableDataProvider
    {
        // Not built yet: how many are still alive in the escape mode.
        public override bool GetBool(string key) => key == "RankEnable" && GameManager.Instance.matchType is not (BattleType.VantriCamp or BattleType.VantriEscape);
    }
}
