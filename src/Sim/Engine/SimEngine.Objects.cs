namespace Skarn.Sim;

/// <summary>Objects: their prototypes, creation, destruction and what everyone asks of them.</summary>
sealed partial class SimEngine
{
    const string PlayerType = "player";

    ObjectID mMainPlayer;

    public override ObjectID mainPlayer => mMainPlayer;

    public override bool AddSimObjectProto(SimObjectType objType, string logicType, ObjectAttrContainer attributes, ObjectRecordContainer records)
    {
        // Floating-point state would differ from peer to peer.
        var refused = attributes.Values.FirstOrDefault(attr => IsFloating(attr.value.nType))?.name
            ?? records.Values.FirstOrDefault(rec => rec.columnTypes.Any(IsFloating))?.name;
        if (refused != null)
        {
            mLogger.Error("Error CreateSimObject: " + refused);
            return false;
        }
        mSimObjectFactory.AddProto(objType, logicType, attributes, records);
        return true;
    }

    static bool IsFloating(VarType type) => type is VarType.Float or VarType.Double;

    public override ObjectID CreateMainPlayer(int x, int y, int z, int angle, ISimCollide collide, Func<ObjectID, bool>? initFunc = null)
    {
        if (CreateVisible(PlayerType) is not { } player) return ObjectID.Null;
        mMainPlayer = player.objId;
        return Place(player, new(x, y, z), angle, collide, false, initFunc);
    }

    public override ObjectID CreateSimObject(string logicType, int x, int y, int z, int angle, ISimCollide collide, bool forceCreatePos, Func<ObjectID, bool>? initFunc = null) =>
        CreateVisible(logicType) is { } simObj ? Place(simObj, new(x, y, z), angle, collide, forceCreatePos, initFunc) : ObjectID.Null;

    ISimVisible? CreateVisible(string logicType)
    {
        var simObj = mSimObjectFactory.CreateSimObject(logicType);
        if (simObj is ISimVisible visObj) return visObj;
        if (simObj != null) mSimObjectFactory.DestroySimObject(simObj);
        return null;
    }

    ObjectID Place(ISimVisible simObj, Point3 position, int angle, ISimCollide collide, bool forceCreatePos, Func<ObjectID, bool>? initFunc)
    {
        simObj.collide = collide;
        if (!forceCreatePos) SearchLocation(simObj, position, out position);
        collide.position = position;
        collide.angle = angle;
        if (!Accept(simObj, initFunc)) return ObjectID.Null;

        TriggerCreate(simObj);
        AddObjectToSceneGrid(simObj);
        if (simObj.deleted) return ObjectID.Null; // A handler did not want it: the mirror never hears of it.
        ClientAddObject(simObj);
        TriggerAfterCreate(simObj);
        return simObj.objId;
    }

    public override ObjectID CreateSimObject(string logicType, Func<ObjectID, bool>? initFunc = null)
    {
        var simObj = mSimObjectFactory.CreateSimObject(logicType);
        if (simObj == null) return ObjectID.Null;
        var visObj = simObj as ISimVisible;
        visObj?.collide = NewPoint(); // First of all, since handlers may ask where the object is.
        if (!Accept(simObj, initFunc)) return ObjectID.Null;

        TriggerCreate(simObj);
        if (simObj.deleted) return ObjectID.Null;
        if (visObj != null) ClientAddObject(visObj);
        TriggerAfterCreate(simObj);
        return simObj.objId;
    }

    static ISimCollide NewPoint()
    {
        var point = SimCollideFactory.get(SimCollideType.point);
        (point.position, point.angle, point.radius) = (Point3.Zero, 0, 0); // Those of its last user else.
        return point;
    }

    /// <summary>Lets the creator set the object up, or refuse it.</summary>
    bool Accept(ISimObject simObj, Func<ObjectID, bool>? initFunc)
    {
        if (initFunc == null || (initFunc(simObj.objId) && !simObj.deleted)) return true;
        // The creator may have placed it and armed timers before it refused.
        simObj.leaving = true;
        if (simObj is ISimVisible visObj) RemoveObjectFromSceneGrid(visObj);
        ClearHeartBeat(simObj.objId);
        mSimObjectFactory.DestroySimObject(simObj);
        return false;
    }

    public override bool DeststroySimObject(ObjectID objId)
    {
        if (mSimObjectFactory.GetSimObject(objId) is not { } simObj) return false;
        if (simObj.leaving) return true; // Called by a handler of its own destruction.
        simObj.leaving = true;
        var visObj = simObj as ISimVisible;
        if (visObj != null) RemoveObjectFromSceneGrid(visObj);
        TriggerDestroy(simObj);
        ClearHeartBeat(objId);
        if (visObj != null) ClientRemoveObject(visObj);
        mSimObjectFactory.DestroySimObject(simObj);
        return true;
    }

    public override bool ExistsSimObject(ObjectID objId) => mSimObjectFactory.GetSimObject(objId) != null;

    public override string? GetLogicType(ObjectID objId) => mSimObjectFactory.GetSimObject(objId)?.logicType;

    public override SimObjectType GetSimObjectType(ObjectID objId) => mSimObjectFactory.GetSimObject(objId)?.objType ?? SimObjectType.helper;

    public override ISimCollide? GetCollide(ObjectID objId)
    {
        var simObj = mSimObjectFactory.GetSimObject(objId);
        if (simObj is { visible: false }) mLogger.Error($"GetCollide failed, not visible, {simObj.logicType}");
        return (simObj as ISimVisible)?.collide;
    }

    public override Point3 GetPosition(ObjectID objId) => GetVisible(objId)?.collide.position ?? Point3.Zero;

    public override int GetAngle(ObjectID objId) => GetVisible(objId)?.collide.angle ?? 0;

    ISimVisible? GetVisible(ObjectID objId) => mSimObjectFactory.GetSimObject(objId) as ISimVisible;

    ISimMovable? GetMovable(ObjectID objId) => mSimObjectFactory.GetSimObject(objId) as ISimMovable;
}
