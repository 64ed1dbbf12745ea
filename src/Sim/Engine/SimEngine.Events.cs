namespace Skarn.Sim;

/// <summary>Events: the rule modules learn of them by logic type. A handler that fails ends its event, not the battle.</summary>
sealed partial class SimEngine
{
    const string EngineType = "engine";

    readonly Dictionary<string, EventContainer> mEventCallBackContainers = [];

    public override void RegEventCallback(string logicType, SimEventType eventType, Delegate handler) =>
        GetEventContainer(logicType).RegCallback(eventType, handler);

    public override void UnRegEventCallback(string logicType, SimEventType eventType, Delegate handler) =>
        GetEventContainer(logicType).UnRegCallback(eventType, handler);

    public EventContainer GetEventContainer(string logicType)
    {
        if (!mEventCallBackContainers.TryGetValue(logicType, out var container)) mEventCallBackContainers.Add(logicType, container = new());
        return container;
    }

    void TriggerStart(object startInfo) => TriggerEvent(SimEventType.onStart, new StartEventArgs(startInfo));

    void TriggerStop() => TriggerEvent(SimEventType.onStop, EventArgs.Empty);

    void TriggerFrame(int frame, byte[] data, int offset, int length) =>
        TriggerEvent(SimEventType.onFrame, new FrameEventArgs { frame = frame, data = data, dataOffset = offset, dataLength = length });

    void TriggerEvent<T>(SimEventType eventType, T args) where T : EventArgs
    {
        if (!mEventCallBackContainers.TryGetValue(EngineType, out var container)) return;
        try
        {
            container.Trigger(eventType, args);
        }
        catch (Exception e)
        {
            mLogger.Exception(e);
        }
    }

    void TriggerCreate(ISimObject simObj) => TriggerEvent(simObj, SimEventType.onCreate, new SimObjectEventArgs { objId = simObj.objId });

    void TriggerAfterCreate(ISimObject simObj) => TriggerEvent(simObj, SimEventType.onAfterCreate, new SimObjectEventArgs { objId = simObj.objId });

    void TriggerDestroy(ISimObject simObj) => TriggerEvent(simObj, SimEventType.onDestroy, new SimObjectEventArgs { objId = simObj.objId });

    void TriggerLocation(ISimObject simObj) => TriggerEvent(simObj, SimEventType.onLocation, new SimObjectEventArgs { objId = simObj.objId });

    void TriggerRotated(ISimObject simObj, MoveResult moveResult) =>
        TriggerEvent(simObj, SimEventType.onRotated, new SimObjectMovedEventArgs { objId = simObj.objId, moveResult = moveResult });

    void TriggerBeginMove(ISimObject simObj, MoveType moveType) =>
        TriggerEvent(simObj, SimEventType.onBeginMove, new SimObjectBeginMoveEventArgs { objId = simObj.objId, moveType = moveType });

    void TriggerMoved(ISimObject simObj, MoveResult moveResult) =>
        TriggerEvent(simObj, SimEventType.onMoved, new SimObjectMovedEventArgs { objId = simObj.objId, moveResult = moveResult });

    void TriggerMoveDistanceThresholdValue(ISimObject simObj, int times) =>
        TriggerEvent(simObj, SimEventType.onMoveDistanceThresholdValue, new SimObjectMoveDistanceThresholdValueEventArgs { objId = simObj.objId, times = times });

    void TriggerGridChanged(ISimObject simObj, Point oldGrid, Point newGrid) =>
        TriggerEvent(simObj, SimEventType.onGridChanged, new SimObjectGridChangedEventArgs { objId = simObj.objId, oldGrid = oldGrid, newGrid = newGrid });

    /// <summary>Whether the contact stops the object.</summary>
    bool TriggerCheckCollide(ISimObject srcSimObj, ObjectID dstObjId)
    {
        var args = new SimObjectCheckCollideEventArgs { objId = srcSimObj.objId, collideObject = dstObjId };
        TriggerEvent(srcSimObj, SimEventType.onCheckCollide, args);
        return args.result;
    }

    void TriggerCollide(ISimObject srcSimObj, ObjectID dstObjId) =>
        TriggerEvent(srcSimObj, SimEventType.onCollide, new SimObjectCollideEventArgs { objId = srcSimObj.objId, collideObject = dstObjId });

    // The area trigger's own handlers learn who came or left.

    /// <summary>Whether the entry into an area trigger counts.</summary>
    bool TriggerCheckSpring(ISimObject spring, ObjectID springerId)
    {
        var args = new SimObjectCheckSpringEventArgs { objId = springerId, srcObject = spring.objId };
        TriggerEvent(spring, SimEventType.onCheckSpring, args);
        return args.result;
    }

    void TriggerSpring(ISimObject spring, ObjectID springerId) =>
        TriggerEvent(spring, SimEventType.onSpring, new SimObjectSpringEventArgs { objId = springerId, srcObject = spring.objId });

    void TriggerLeaveSpring(ISimObject spring, ObjectID springerId) =>
        TriggerEvent(spring, SimEventType.onLeaveSpring, new SimObjectSpringEventArgs { objId = springerId, srcObject = spring.objId });

    void TriggerEvent<T>(ISimObject simObj, SimEventType eventType, T args) where T : EventArgs
    {
        try
        {
            simObj.eventContainer?.Trigger(eventType, args);
        }
        catch (Exception e)
        {
            mLogger.Error(e);
        }
    }
}
