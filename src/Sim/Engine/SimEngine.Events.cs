/*
 * Raises events along two paths. Start, stop and frame go to the container registered under
 * EngineType; everything about an object goes to the container that the object itself holds.
 * Object events take their arguments from Spare through NewArgs, and TriggerEvent puts them back
 * after the handlers. Handlers must therefore read what they need during the call and keep no
 * arguments.
 */
namespace Skarn.Sim;

/// <summary>Events: the rule modules learn of them by logic type. A handler that fails ends its event, not the battle.</summary>
sealed partial class SimEngine
{
    /// <summary>
    /// A logic type of this name would share its container with the engine's own events.
    /// </summary>
    const string EngineType = "engine";

    readonly Dictionary<string, EventContainer> mEventCallBackContainers = [];
    /// <summary>
    /// Filled anew for each frame, so a handler that keeps it sees the values of later frames.
    /// </summary>
    readonly FrameEventArgs mFrameArgs = new();

    public override void RegEventCallback(string logicType, SimEventType eventType, Delegate handler) =>
        GetEventContainer(logicType).RegCallback(eventType, handler);

    public override void UnRegEventCallback(string logicType, SimEventType eventType, Delegate handler) =>
        GetEventContainer(logicType).UnRegCallback(eventType, handler);

    /// <summary>
    /// Makes the container at the first request, even if nobody has registered yet. It is never
    /// replaced, so whoever holds it also gets the handlers that are added later.
    /// </summary>
    public EventContainer GetEventContainer(string logicType)
    {
        if (!mEventCallBackContainers.TryGetValue(logicType, out var container)) mEventCallBackContainers.Add(logicType, container = new());
        return container;
    }

    void TriggerStart(object startInfo) => TriggerEvent(SimEventType.onStart, new StartEventArgs(startInfo));

    void TriggerStop() => TriggerEvent(SimEventType.onStop, EventArgs.Empty);

    /// <summary>
    /// Handlers receive the array that was passed in, not a copy; offset and length mark the part
    /// that belongs to this frame.
    /// </summary>
    void TriggerFrame(int frame, byte[] data, int offset, int length)
    {
        mFrameArgs.frame = frame;
        mFrameArgs.data = data;
        mFrameArgs.dataOffset = offset;
        mFrameArgs.dataLength = length;
        TriggerEvent(SimEventType.onFrame, mFrameArgs);
    }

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

    void TriggerCreate(ISimObject simObj) => TriggerEvent(simObj, SimEventType.onCreate, NewArgs<SimObjectEventArgs>(simObj.objId));

    void TriggerAfterCreate(ISimObject simObj) => TriggerEvent(simObj, SimEventType.onAfterCreate, NewArgs<SimObjectEventArgs>(simObj.objId));

    void TriggerDestroy(ISimObject simObj) => TriggerEvent(simObj, SimEventType.onDestroy, NewArgs<SimObjectEventArgs>(simObj.objId));

    void TriggerLocation(ISimObject simObj) => TriggerEvent(simObj, SimEventType.onLocation, NewArgs<SimObjectEventArgs>(simObj.objId));

    void TriggerRotated(ISimObject simObj, MoveResult moveResult)
    {
        var args = NewArgs<SimObjectMovedEventArgs>(simObj.objId);
        args.moveResult = moveResult;
        TriggerEvent(simObj, SimEventType.onRotated, args);
    }

    void TriggerBeginMove(ISimObject simObj, MoveType moveType)
    {
        var args = NewArgs<SimObjectBeginMoveEventArgs>(simObj.objId);
        args.moveType = moveType;
        TriggerEvent(simObj, SimEventType.onBeginMove, args);
    }

    void TriggerMoved(ISimObject simObj, MoveResult moveResult)
    {
        var args = NewArgs<SimObjectMovedEventArgs>(simObj.objId);
        args.moveResult = moveResult;
        TriggerEvent(simObj, SimEventType.onMoved, args);
    }

    void TriggerMoveDistanceThresholdValue(ISimObject simObj, int times)
    {
        var args = NewArgs<SimObjectMoveDistanceThresholdValueEventArgs>(simObj.objId);
        args.times = times;
        TriggerEvent(simObj, SimEventType.onMoveDistanceThresholdValue, args);
    }

    void TriggerGridChanged(ISimObject simObj, Point oldGrid, Point newGrid)
    {
        var args = NewArgs<SimObjectGridChangedEventArgs>(simObj.objId);
        args.oldGrid = oldGrid;
        args.newGrid = newGrid;
        TriggerEvent(simObj, SimEventType.onGridChanged, args);
    }

    /// <summary>Whether the contact stops the object.</summary>
    bool TriggerCheckCollide(ISimObject srcSimObj, ObjectID dstObjId)
    {
        var args = NewArgs<SimObjectCheckCollideEventArgs>(srcSimObj.objId);
        args.collideObject = dstObjId;
        // Has to be set each time, since reused arguments still hold the last answer. It also
        // decides when nobody answers: without a handler the contact stops the object.
        args.result = true;
        TriggerEvent(srcSimObj, SimEventType.onCheckCollide, args);
        // The arguments are already back in Spare here, but nothing on this thread can take them
        // before the result is read.
        return args.result;
    }

    void TriggerCollide(ISimObject srcSimObj, ObjectID dstObjId)
    {
        var args = NewArgs<SimObjectCollideEventArgs>(srcSimObj.objId);
        args.collideObject = dstObjId;
        TriggerEvent(srcSimObj, SimEventType.onCollide, args);
    }

    // The area trigger's own handlers learn who came or left.

    /// <summary>Whether the entry into an area trigger counts.</summary>
    bool TriggerCheckSpring(ISimObject spring, ObjectID springerId)
    {
        // The roles are turned round here: objId is the one who enters, srcObject the trigger, and
        // the event still goes to the trigger's container.
        var args = NewArgs<SimObjectCheckSpringEventArgs>(springerId);
        args.srcObject = spring.objId;
        // Without an answer from a handler the entry counts.
        args.result = true;
        TriggerEvent(spring, SimEventType.onCheckSpring, args);
        return args.result;
    }

    void TriggerSpring(ISimObject spring, ObjectID springerId) => TriggerSpring(spring, SimEventType.onSpring, springerId);

    void TriggerLeaveSpring(ISimObject spring, ObjectID springerId) => TriggerSpring(spring, SimEventType.onLeaveSpring, springerId);

    void TriggerSpring(ISimObject spring, SimEventType eventType, ObjectID springerId)
    {
        var args = NewArgs<SimObjectSpringEventArgs>(springerId);
        args.srcObject = spring.objId;
        TriggerEvent(spring, eventType, args);
    }

    /// <summary>The arguments of the last event of their kind. An event raised by a handler of its own kind finds none and makes others.</summary>
    static class Spare<T> where T : SimObjectEventArgs
    {
        /// <summary>
        /// One place for each thread and kind, so engines that run on different threads never fill
        /// the same arguments. Engines on one thread share them.
        /// </summary>
        [ThreadStatic]
        public static T? args;
    }

    /// <summary>
    /// Only objId is set here; the other fields keep the values of the last event, so each caller
    /// has to set all that its kind has. Taking the arguments empties the place. If a handler of
    /// onMoved causes another move, the inner event finds nothing and makes a second set, and the
    /// outer one keeps its values.
    /// </summary>
    static T NewArgs<T>(ObjectID objId) where T : SimObjectEventArgs, new()
    {
        var args = Spare<T>.args ?? new();
        Spare<T>.args = null;
        args.objId = objId;
        return args;
    }

    void TriggerEvent<T>(ISimObject simObj, SimEventType eventType, T args) where T : SimObjectEventArgs
    {
        try
        {
            simObj.eventContainer?.Trigger(eventType, args);
        }
        catch (Exception e)
        {
            mLogger.Error(e);
        }
        // Reached after a failed handler too, because the exception ends in the catch. After
        // nested events the outer arguments come back last and replace the inner ones.
        Spare<T>.args = args;
    }
}
