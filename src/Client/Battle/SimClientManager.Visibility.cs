using Skarn.Sim;

namespace Skarn.Client;

// Who hides in the grass or is invisible: players see only those of their own side, and whom one of them stands beside.
public sealed partial class SimClientManager
{
    const int NoGrass = -1;
    const string NoMirror = "Sim client instance is null";

    /// <summary>Patches of grass into which the local player's side sees.</summary>
    readonly HashSet<int> grassView = [];

    /// <summary>Who stands in each patch.</summary>
    readonly Dictionary<int, List<ClientObject>> grassObjs = [];

    void FollowVisibility(ClientObject player)
    {
        player.AddAttrCallback(Attr.transparent, OnTransparentCallback);
        player.AddAttrCallback(Attr.invisible, OnInvisibleCallback);
        player.AddAttrCallback(Attr.cantInvisible, OnCantInvisibleCallback);
        player.AddAttrCallback(Attr.grassId, OnGrassIdChange);
        player.AddAttrCallback(Attr.alive, OnGrassViewerAlive);
        SimClientNetManager.Instance.AddRecordCallback(player, Rec.canBeSeeRec, CanBeSeeRecCallback);
        if ((int)player.QueryAttr(Attr.grassId) is not NoGrass and var grass) OnGrassIdChange(new(player.objId, Attr.grassId, NoGrass, grass));
    }

    void UnfollowVisibility(ClientObject player)
    {
        player.RemoveAttrCallback(Attr.transparent, OnTransparentCallback);
        player.RemoveAttrCallback(Attr.invisible, OnInvisibleCallback);
        player.RemoveAttrCallback(Attr.cantInvisible, OnCantInvisibleCallback);
        player.RemoveAttrCallback(Attr.grassId, OnGrassIdChange);
        player.RemoveAttrCallback(Attr.alive, OnGrassViewerAlive);
        player.RemoveRecordCallback(Rec.canBeSeeRec, CanBeSeeRecCallback);
        LeaveGrass(player, (int)player.QueryAttr(Attr.grassId));
    }

    static ClientObject? Find(ObjectID objId) => SimClient.Instance?.clientObjFactory.GetClientObject(objId);

    /// <summary>Of the local player, who is its own friend too.</summary>
    public static bool IsFriend(ClientObject? obj) =>
        obj != null && obj.logicType != LogicType.bullet && SimClient.Instance?.mainPlayer is { } player && !SimRelationManager.IsEnemy(obj, player);

    public static bool IsFriend(ClientObject? a, ClientObject? b) => a == null || (b != null && SimRelationManager.IsOnlyFriend(a, b));

    public static bool ACanSeeB(ClientObject a, ClientObject b)
    {
        var grass = (int)b.QueryAttr(Attr.grassId);
        return (int)b.QueryAttr(Attr.invisible) <= 0 && (grass == NoGrass || grass == (int)a.QueryAttr(Attr.grassId));
    }

    internal static bool IsMarkedForLocalPlayer(ClientObject target) => target.FindRecordRow(Rec.canBeSeeRec, 0, SimClientNetManager.Instance.mainPlayerIndex) >= 0;

    /// <summary>It cannot hide from the local player.</summary>
    public static bool IsCantInvisible(ClientObject target)
    {
        if (SimClient.Instance != null)
            return (int)target.QueryAttr(Attr.cantInvisible) > 0 || IsMarkedForLocalPlayer(target);
        Logger.Error(NoMirror);
        return false;
    }

    /// <summary>Works out anew whether the local player sees the object, and how.</summary>
    public void RefreshObjectModelVisible(ClientObject? obj)
    {
        if (SimClient.Instance is not { } client)
        {
            Logger.Error(NoMirror);
            return;
        }
        if (obj == null)
        {
            Logger.Error("刷新模型可视错误！ obj 为 null");
            return;
        }
        var grass = (int)obj.QueryAttr(Attr.grassId);
        if ((int)obj.QueryAttr(Attr.invisible) >= 1)
        {
            ShowHiding(obj, SeesWith(obj) || IsCantInvisible(obj));
        }
        else if (grass != NoGrass)
        {
            ShowHiding(obj, SeesWith(obj) || grassView.Contains(grass) || IsCantInvisible(obj));
        }
        else if (client.mainPlayer == null)
        {
            ShowHiding(obj, IsCantInvisible(obj));
        }
        else
        {
            // Also a friend: whoever was hidden before there was a local player must come back.
            VisualManager.SetLogicVisible(obj.visualID, true);
            SetMaterialMessage.Trigger(obj.visualID, SetMaterialMessage.Normal);
        }
    }

    public void RefreshObjectModelVisible(Node? model)
    {
        if (model) RefreshObjectModelVisible(VisualManager.GetClientObject(model));
    }

    static void ShowHiding(ClientObject obj, bool seen)
    {
        VisualManager.SetLogicVisible(obj.visualID, seen);
        if (seen) SetMaterialMessage.Trigger(obj.visualID, SetMaterialMessage.Transparent);
    }

    public void OnGrassIdChange(AttrCallbackPara change)
    {
        if (Find(change.objId) is not { } obj) return;
        // Who returns from death goes from one patch straight into another.
        LeaveGrass(obj, (int)change.oldValue);
        EnterGrass(obj, (int)change.newValue);
        RefreshObjectModelVisible(obj);
    }

    void EnterGrass(ClientObject obj, int grass)
    {
        if (grass == NoGrass) return;
        if (!grassObjs.TryGetValue(grass, out var objects)) grassObjs[grass] = objects = [];
        if (!objects.Contains(obj)) objects.Add(obj);
        RefreshGrassView(grass);
    }

    void LeaveGrass(ClientObject obj, int grass)
    {
        if (!grassObjs.TryGetValue(grass, out var objects) || !objects.Remove(obj)) return;
        RefreshGrassView(grass);
        if (objects.Count == 0) grassObjs.Remove(grass);
    }

    void OnGrassViewerAlive(AttrCallbackPara change)
    {
        if (Find(change.objId) is { } obj) RefreshGrassView((int)obj.QueryAttr(Attr.grassId));
    }

    /// <summary>Shows or hides all in the patch when the local player's side has begun or ceased to see into it.</summary>
    void RefreshGrassView(int grass)
    {
        if (!grassObjs.TryGetValue(grass, out var objects)) return;
        var changed = objects.Exists(SeesGrass) ? grassView.Add(grass) : grassView.Remove(grass);
        if (changed) objects.ForEach(RefreshObjectModelVisible);
    }

    /// <summary>The local player sees with the eyes of his side, and of whom he watches after his own end.</summary>
    static bool SeesWith(ClientObject obj) => IsFriend(obj) || WatchBattleManager.IsWatched(obj);

    /// <summary>Whether the local player sees with its eyes may have changed.</summary>
    internal void RefreshEyes(ClientObject obj)
    {
        RefreshGrassView((int)obj.QueryAttr(Attr.grassId));
        RefreshObjectModelVisible(obj);
    }

    /// <summary>The dead see nobody, but for the local player.</summary>
    static bool SeesGrass(ClientObject obj) => SeesWith(obj) && (obj == SimClient.Instance?.mainPlayer || (bool)obj.QueryAttr(Attr.alive));

    void OnInvisibleCallback(AttrCallbackPara change)
    {
        if (Find(change.objId) is { } obj && (int)change.oldValue >= 1 != (int)change.newValue >= 1) RefreshObjectModelVisible(obj);
    }

    void OnCantInvisibleCallback(AttrCallbackPara change) => OnInvisibleCallback(change);

    void OnTransparentCallback(AttrCallbackPara change)
    {
        if (Find(change.objId) is { } obj) SetMaterialMessage.Trigger(obj.visualID, (int)change.newValue < 1 ? SetMaterialMessage.Normal : SetMaterialMessage.Transparent);
    }

    void CanBeSeeRecCallback(RecordOpPara change)
    {
        if (Find(change.objId) is not { } obj) return;
        var viewer = change switch
        {
            RecordAddRowCallbackPara added => added.rowValues,
            RecordRemoveRowCallbackPara removed => removed.oldValue,
            _ => null,
        };
        if (viewer == null || viewer.GetInt32(0) != SimClientNetManager.Instance.mainPlayerIndex) return;
        if (change.opType == RecordOpType.addRow) ProximityCheckManager.current?.AddProximityCount(obj.visualID);
        else ProximityCheckManager.current?.RemoveProximityCount(obj.visualID);
        RefreshObjectModelVisible(obj);
    }
}
