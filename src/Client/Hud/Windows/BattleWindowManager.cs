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
            // Who comes back into a battle may have been killed meanwhile.
            m_localPlayer.OnAdd = static player => CountDown((bool)player.QueryAttr(Attr.alive));
            m_localPlayer.On(static (_, change) => CountDown((bool)change.newValue), Attr.alive);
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

    static void CountDown(bool isAlive)
    {
        if (isAlive) WindowDatabase.CloseWindow<ReliveCountDownWindow>();
        else WindowDatabase.ShowWindow<ReliveCountDownWindow>();
    }
}
