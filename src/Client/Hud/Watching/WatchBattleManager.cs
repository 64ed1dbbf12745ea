/*
 * Follows the players of a VantriEscape battle, counts those who are out and lets the local player
 * watch once he is one of them. A player who arrives dead or whose alive attribute turns false
 * goes through Die, which raises the count and, for the local player, calls StartWatch. From then
 * on OnUpdate keeps a target node at the watched player, while SeeFrom moves the view to another.
 * Stopping the battle ends the watching but keeps the count; clearing it resets both.
 */
using System.Numerics;
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>Who is out of the escape mode watches the others from then on. Also counts who is still in it.</summary>
public sealed class WatchBattleManager : WorldSystem
{
    const int Nobody = -1;

    /// <summary>Seconds for which one sees somebody fall.</summary>
    const float FallTime = 0.6f;

    readonly BattleObjects<Component> m_Roles = new(static player => player.simObjType == SimObjectType.player ? new(player.visualID, player) : null);

    /// <summary>What camera and ears follow.</summary>
    Node? m_TargetGo;
    bool m_IsWatching;
    int m_WatchTargetID = Nobody, m_DeadPlayerCount;

    /// <summary>
    /// A record, so two are equal when number and client object both are. RemoveModel relies on
    /// this to tell a player from a later one with the same number.
    /// </summary>
    public sealed record Component(int id, ClientObject clientObject)
    {
        public bool IsAlive => (bool)clientObject.QueryAttr(Attr.alive);
    }

    public event Action? onAlivePlayerChanged;
    public event Action? onRoleChanged;

    public static WatchBattleManager? current => World.GetCurrentSystem<WatchBattleManager>();

    public bool isWatching => m_IsWatching;
    public int watchTargetID => m_WatchTargetID;
    public int totalPlayerCount => roles.Length;
    /// <summary>
    /// With 10 roles and 3 deaths counted this is 7.
    /// </summary>
    public int alivePlayerCount => totalPlayerCount - m_DeadPlayerCount;

    /// <summary>In the order in which they were announced.</summary>
    public Component[] roles
    {
        // Builds a new array at each read, so a caller can keep it while players come and go. The
        // player counts go through it too.
        get
        {
            List<Component> found = [];
            foreach (var (_, role) in m_Roles) found.Add(role);
            return [.. found];
        }
    }

    /// <summary>The local player sees what this one sees.</summary>
    public static bool IsWatched(ClientObject player) => current is { m_IsWatching: true } watching && watching.m_WatchTargetID == player.visualID;

    public override void OnCreate()
    {
        ready = GameManager.Instance.matchType == BattleType.VantriEscape;
        if (!ready) return;
        m_TargetGo = new("WatchBattleTarget");
        // The handlers are set before Follow, so that no player it reports goes past them.
        m_Roles.OnAdd = Add;
        m_Roles.OnRemove = _ => Listeners.Call(onRoleChanged, static listener => listener());
        m_Roles.On(OnAliveChanged, Attr.alive);
        m_Roles.Follow();
        if (SimClientManager.Instance is not { } battle) return;
        battle.onStop += StopWatch;
        battle.onClear += Clear;
    }

    public override void OnDestroy()
    {
        StopWatch();
        m_Roles.Leave();
        m_TargetGo?.Destroy();
    }

    // ---- who is in it

    void Add(Component role)
    {
        // Before the check for death: Die may start the watching, which begins with the player in
        // m_WatchTargetID.
        if (role.id == VisualManager.localPlayerID) m_WatchTargetID = role.id;
        if (!role.IsAlive) Die(role);
        Listeners.Call(onRoleChanged, static listener => listener());
    }

    void OnAliveChanged(Component role, AttrCallbackPara change)
    {
        // Only the turn to dead counts here. The model is taken away on this path alone; a player
        // who arrives dead is just counted by Add.
        if ((bool)change.newValue) return;
        Die(role);
        CoroutineHandler.StartStaticCoroutine(RemoveModel(role));
    }

    void Die(Component role)
    {
        // Raised before the listeners are called, so they read the new alivePlayerCount.
        m_DeadPlayerCount++;
        Listeners.Call(onAlivePlayerChanged, static listener => listener());
        if (role.id == VisualManager.localPlayerID) StartWatch();
    }

    Steps RemoveModel(Component role)
    {
        yield return Wait.Seconds(FallTime);
        // Another pause or battle may have given its number to somebody else.
        if (m_Roles.Find(role.id) == role) PlayerVisualManager.current?.Remove(role.id);
    }

    // ---- watching

    public void StartWatch()
    {
        // A second call would open the window and set up the camera again.
        if (m_IsWatching) return;
        enabled = m_IsWatching = true;
        // Puts the target in place first, so that the camera does not start out from wherever the
        // node was.
        OnUpdate();
        CameraController.SetCameraFollowTarget(m_TargetGo);
        CameraController.SetCustomAudioListener(m_TargetGo);
        // At first this is the local player himself, so the picture stays where he fell until
        // SelectRole picks another.
        SeeFrom(m_WatchTargetID);
        World.GetCurrentSystem<PlayerMoveInputManager>()?.Close();
        WindowDatabase.CloseWindow<BuffWindow>();
        WindowDatabase.Do<MatchInformationWindow>(static window => window.expressWindow?.Close());
        WindowDatabase.ShowWindow<WatchBattleWindow>();
    }

    /// <summary>Nothing happens for who is out.</summary>
    public void SelectRole(int id)
    {
        if (m_Roles.Find(id) is { IsAlive: true }) SeeFrom(id);
    }

    void SeeFrom(int id)
    {
        // Looked up before the number is overwritten. IsWatched may now answer differently for the
        // old and the new player, so the eyes of both are refreshed.
        var before = m_Roles.Find(m_WatchTargetID);
        m_WatchTargetID = id;
        VisualManager.ChangeViewID(id);
        ProximityCheckManager.current?.SetBindPosition(id);
        foreach (var role in (ReadOnlySpan<Component?>)[before, m_Roles.Find(id)])
            if (role != null) SimClientManager.Instance?.RefreshEyes(role.clientObject);
    }

    /// <summary>
    /// The target node exists only where OnCreate found the right kind of battle; StartWatch and
    /// this method need it.
    /// </summary>
    public override void OnUpdate() => m_TargetGo!.Position = TransformManager.current?.QueryPosition(m_WatchTargetID, Vector3.Zero) ?? Vector3.Zero;

    public void ExitBattle()
    {
        SimClientManager.Instance?.ManualStop();
        BattleEndManager.Play();
    }

    /// <summary>The last picture stands.</summary>
    void StopWatch()
    {
        // Also lets StartWatch run again in a later battle. Camera and ears are not given another
        // target here.
        enabled = m_IsWatching = false;
        WindowDatabase.CloseWindow<WatchBattleWindow>();
    }

    void Clear()
    {
        // With the target back at Nobody and the count at 0, the next players announced are
        // counted afresh, and Add sets the target anew.
        StopWatch();
        (m_WatchTargetID, m_DeadPlayerCount) = (Nobody, 0);
    }
}
