using Skarn.Sim;

namespace Skarn.Client;

/// <summary>Opens and closes the windows that go with the course of the battle.</summary>
public sealed class BattleWindowManager : WorldSystem
{
    readonly BattleObjects<ClientObject> m_localPlayer = new(static player => player.visualID == VisualManager.localPlayerID ? player : null);

    public static BattleWindowManager? current => World.GetCurrentSystem<BattleWindowManager>();

    public override void OnCreate()
    {
        base.OnCreate();
        // Who dies in the escape mode does not come back.
        if (GameManager.Instance.matchType != BattleType.VantriEscape)
        {
            m_localPlayer.On(OnAliveChanged, Attr.alive);
            m_localPlayer.Follow();
        }
        if (SimClientManager.Instance is { } battle)
        {
            battle.onStart += ShowUI;
            battle.onStop += CloseUI;
            battle.onPause += CloseUI;
            battle.onResume += ShowUI;
        }
        TouchEffectPanel.Disable();
    }

    public override void OnDestroy()
    {
        m_localPlayer.Leave();
        TouchEffectPanel.Enable();
    }

    static void ShowUI() => WindowDatabase.ShowWindow<MatchInformationWindow>();

    static void CloseUI()
    {
        WindowDatabase.CloseWindow<MatchInformationWindow>();
        WindowDatabase.CloseWindow<ReliveCountDownWindow>();
    }

    static void OnAliveChanged(ClientObject player, AttrCallbackPara change)
    {
        if ((bool)change.newValue) WindowDatabase.CloseWindow<ReliveCountDownWindow>();
        else WindowDatabase.ShowWindow<ReliveCountDownWindow>();
    }
}
