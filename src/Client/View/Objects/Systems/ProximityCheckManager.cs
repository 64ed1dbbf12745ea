using System.Numerics;
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>Knows how far players see, from where the battle is seen, and how many friends of the local player see each player.</summary>
public sealed class ProximityCheckManager : WorldSystem
{
    /// <summary>For a mode without rules.</summary>
    const int DefaultRoleViewRange = 800, DefaultViewRange = 1500;

    /// <summary>What lies this much further is shown already.</summary>
    const int ExtraViewRange = 500;
    const int TeammateExtraRange = 800;

    readonly BattleObjects<Item> m_objectItemDict = new(static player => player.simObjType == SimObjectType.player ? new(player.visualID, player) : null);
    Vector3 m_CenterPosition;
    int m_BindPositionID = -1;

    public sealed class Item(int id, ClientObject clientObj)
    {
        public readonly int id = id;
        public readonly ClientObject clientObj = clientObj;

        /// <summary>How many see it. The local player always counts as seen; others may be marked for it.</summary>
        public int proximityCount = IsLocalPlayer(id) || SimClientManager.IsMarkedForLocalPlayer(clientObj) ? 1 : 0;
        public ProximityCheckComponent? component;
    }

    public static ProximityCheckManager? current => World.GetCurrentSystem<ProximityCheckManager>();

    public float roleViewRange { get; set; }

    /// <summary>Where the local player stands, or whom the player watches.</summary>
    public Vector3 centerPosition => m_CenterPosition;

    public Item? GetItem(int id) => m_objectItemDict.Find(id);

    /// <summary>Lets the battle be seen from there; -1 is the local player.</summary>
    public void SetBindPosition(int id) => m_BindPositionID = id;

    public static bool IsLocalPlayer(int id) => id == VisualManager.localPlayerID;

    public static bool IsLocalPlayer(Node? model) => model is not null && model.Id == VisualManager.localPlayerInstanceID;

    public static RelationType GetRelation(ClientObject obj) => SimRelationManager.GetRelationToLocalPlayer(obj);

    public override void OnCreate()
    {
        enabled = ready = true;
        AliveManager.onAliveChanged += OnAliveChanged;
        m_objectItemDict.OnModel = SetModel;
        m_objectItemDict.OnRemove = static item => item.component?.Remove();
        m_objectItemDict.Follow();
        if (SimClientManager.Instance is not { } battle) return;
        battle.onStart += OnStart;
        // Who enters while the scene loads misses the start.
        battle.onResume += OnStart;
    }

    public override void OnDestroy()
    {
        AliveManager.onAliveChanged -= OnAliveChanged;
        m_objectItemDict.Leave();
    }

    void OnStart()
    {
        if (MatchFightConfig.GetConfig(GameManager.Instance.matchType.ToString()) is { } config)
        {
            roleViewRange = config.roleViewRange + (int)(SimClient.Instance?.mainPlayer?.QueryAttr(Attr.viewRangeAdd) ?? VarData.Null);
            VisualManager.viewRange = roleViewRange + ExtraViewRange;
        }
        else
        {
            roleViewRange = DefaultRoleViewRange;
            VisualManager.viewRange = DefaultViewRange;
        }
        // Some models were there before the battle began.
        foreach (var (_, item) in m_objectItemDict) item.component?.RefreshViewRange();
    }

    public override void OnUpdate() =>
        m_CenterPosition = TransformManager.current?.QueryPosition(m_BindPositionID < 0 ? VisualManager.localPlayerID : m_BindPositionID, Vector3.Zero) ?? Vector3.Zero;

    static void SetModel(Item item, Node? model)
    {
        if (model is null) return;
        var component = item.component = model.GetOrAdd<ProximityCheckComponent>();
        component.Remove();
        switch (GetRelation(item.clientObj))
        {
            case RelationType.Self or RelationType.OnlyFriend:
                component.CreateProximityChecker(canSee: IsLocalPlayer(item.id) || AliveManager.current?.QueryAlive(item.id) != false);
                break;
            case RelationType.Enemy:
                component.CreateProximityTrigger();
                break;
        }
    }

    void OnAliveChanged(int id, bool alive)
    {
        if (GetItem(id)?.component is not { } component) return;
        if (alive) component.Relive();
        else component.Die();
    }

    // ---- how many see a player

    public int AddProximityCount(int id) => ChangeProximityCount(id, 1);

    public int RemoveProximityCount(int id) => ChangeProximityCount(id, -1);

    public int AddProximityCount(Node model) => VisualManager.GetClientObject(model) is { } obj ? AddProximityCount(obj.visualID) : 0;

    public int RemoveProximityCount(Node model) => VisualManager.GetClientObject(model) is { } obj ? RemoveProximityCount(obj.visualID) : 0;

    int ChangeProximityCount(int id, int change)
    {
        if (GetItem(id) is not { } item) return 0;
        if (!IsLocalPlayer(id)) item.proximityCount += change;
        return item.proximityCount;
    }

    /// <summary>0 for others than players.</summary>
    public int QueryProximityCount(int id) => GetItem(id)?.proximityCount ?? 0;

    // ---- what lies near

    public bool CheckInLocalPlayerProximity(Vector3 pos, float size) => Vector3.Distance(m_CenterPosition, pos) <= roleViewRange + size;

    public bool CheckInTeammateProximity(Vector3 pos, float size) => CheckInLocalPlayerProximity(pos, size)
        || SimClientManager.Instance?.clientFriendList.Exists(friend => Vector3.Distance(UtilFunc.ToVector3(friend.position), pos) <= roleViewRange + TeammateExtraRange) == true;
}
