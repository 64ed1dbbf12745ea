using Skarn.Sim;

namespace Skarn.Client;

/// <summary>Opens and closes the windows that go with the course of the battle.</summary>
public sealed class BattleWindowManager : WorldSystem
{
    /// <summary>Who dies in the escape mode does not come back.</summary>
    readonly bool m_isReliving = GameManager.Instance.matchType != BattleType.VantriEscape;

    public static BattleWindowManager? current => World.GetCurrentSystem<BattleWindowManager>();

    public override void OnCreate()
    {
        base.OnCreate();
        if (SimClientManager.Instance is { } battle)
        {
            if (m_isReliving)
            {
                battle.playerCreate += OnPlayerCreated;
                battle.playerRemove += OnPlayerRemoved;
            }
            battle.onStart += ShowUI;
            battle.onStop += CloseUI;
            battle.onPause += CloseUI;
            battle.onResume += ShowUI;
        }
        TouchEffectPanel.Disable();
    }

    public override void OnDestroy()
    {
        if (SimClientManager.Instance is { } battle)
        {
            if (m_isReliving)
            {
                battle.playerCreate -= OnPlayerCreated;
                battle.playerRemove -= OnPlayerRemoved;
            }
            battle.onStart -= ShowUI;
            battle.onStop -= CloseUI;
            battle.onPause -= CloseUI;
            battle.onResume -= ShowUI;
        }
        TouchEffectPanel.Enable();
    }

    static void ShowUI() => WindowDatabase.ShowWindow<MatchInformationWindow>();

    static void CloseUI()
    {
        WindowDatabase.CloseWindow<MatchInformationWindow>();
        WindowDatabase.CloseWindow<ReliveCountDownWindow>();
    }

    static void OnPlayerCreated(ClientObject player)
    {
        if (player.visualID == VisualManager.localPlayerID) player.AddAttrCallback(Attr.alive, OnAliveChanged);
    }

    static void OnPlayerRemoved(ClientObject player)
    {
        if (player.visualID == VisualManager.localPlayerID) player.RemoveAttrCallback(Attr.alive, OnAliveChanged);
    }

    static void OnAliveChanged(AttrCallbackPara change)
    {
        if (SimClient.Instance?.clientObjFactory.GetClientObject(change.objId) == null) return;
        if ((bool)change.newValue) WindowDatabase.CloseWindow<ReliveCountDownWindow>();
        else WindowDatabase.ShowWindow<ReliveCountDownWindow>();
    }
}
