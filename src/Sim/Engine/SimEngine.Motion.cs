namespace Skarn.Sim;

/// <summary>
/// Walking, stopping and placing, and the frame's step of every motion.
/// Positions come from where and when a motion began, never from adding steps.
/// </summary>
sealed partial class SimEngine
{
    /// <summary>An obstacle circle that stops a motion within this distance keeps it from beginning.</summary>
    const int LeastWay = 50;

    public override MoveType GetMoveType(ObjectID objId) => GetMovable(objId)?.motionInfo.moveType ?? MoveType.stop;

    public override int GetMoveAngle(ObjectID objId) =>
        GetMovable(objId)?.motionInfo is { } info ? info.askedAngle ?? Point3.GetAngle(info.targetPosition - info.beginPosition) : -1;

    public override void SetMoveDistanceThresholdValue(ObjectID objId, int value)
    {
        if (GetMovable(objId) is { } simObj) simObj.moveDistanceThresholdValue = value;
    }

    public override bool GetCollideTerrain(ObjectID objId) => GetMovable(objId)?.collideTerrain ?? false;

    public override bool SetCollideTerrain(ObjectID objId, bool value)
    {
        if (GetMovable(objId) is not { } simObj) return false;
        simObj.collideTerrain = value;
        return true;
    }

    public override bool SetCollideCircle(ObjectID objId, bool value)
    {
        if (GetMovable(objId) is not { } simObj) return false;
        simObj.collideCircle = value;
        return true;
    }

    /// <summary>Walks for three seconds unless renewed. Nothing is traced ahead: the steps find out what is in the way.</summary>
    public override bool Move(ObjectID objId, int angle, int speed)
    {
        if (GetMovable(objId) is not { } simObj) return false;
        var from = simObj.collide.position;
        var target = Point3.Translate(from, angle, speed * 3);
        BeginMove(simObj, MoveType.moveTarget, from, target, target, speed);
        simObj.motionInfo.askedAngle = Angle.normalizeAngle(angle);
        return true;
    }

    public override bool MoveTarget(ObjectID objId, Point3 from, Point3 to, int speed)
    {
        if (speed < 1)
        {
            mLogger.Error("move failed, speed muse Threshold zero");
            return false;
        }
        if (GetMovable(objId) is not { } simObj || from == to || simObj.motionInfo.moveType == MoveType.rushTarget) return false;

        var arrive = to;
        if (simObj.collideTerrain)
        {
            if (!mSceneInfo.TraceMove(simObj.collide.radius, from, to, out arrive))
            {
                RefuseWalk(simObj, from);
                return false;
            }
            if (!TraceDynamicObstacle(from.x, from.z, arrive.x, arrive.z, true, out var obstacle))
            {
                arrive = obstacle;
                if (Point3.Distance2D(from, arrive) <= LeastWay)
                {
                    if (!MoveToValidateLocationWhenStop(simObj)) RefuseWalk(simObj, from);
                    return false;
                }
            }
        }
        return BeginMove(simObj, MoveType.moveTarget, from, arrive, to, speed);
    }

    void RefuseWalk(ISimMovable simObj, Point3 from)
    {
        if (simObj.motionInfo.moveType != MoveType.stop) RefuseMove(simObj, from);
        else if (simObj.objId == mMainPlayer) ClientStopMove(simObj); // Its client has set out already.
    }

    /// <summary>Ends what the object was doing, as if it had run into something.</summary>
    void RefuseMove(ISimMovable simObj, Point3 from)
    {
        if (simObj.motionInfo.moveType != MoveType.stop) StopMove(simObj.objId, from, true);
        TriggerCollide(simObj, ObjectID.Null);
        TriggerMoved(simObj, MoveResult.collide);
    }

    /// <summary>Begins a motion in place of the present one. Always true.</summary>
    bool BeginMove(ISimMovable simObj, MoveType moveType, Point3 from, Point3 arrive, Point3 final, int speed)
    {
        var stood = simObj.motionInfo.moveType == MoveType.stop;
        SetMoveInfo(simObj, moveType, from, arrive, final, speed);
        switch (moveType)
        {
            case MoveType.moveTarget: ClientMoveTarget(simObj); break;
            case MoveType.rushTarget: ClientRushTarget(simObj); break;
            case MoveType.flyTarget: ClientFlyTarget(simObj); break;
        }
        if (stood) TriggerBeginMove(simObj, moveType);
        return true;
    }

    void SetMoveInfo(ISimMovable simObj, MoveType moveType, Point3 from, Point3 arrive, Point3 final, int speed)
    {
        simObj.collide.position = from;
        var info = simObj.motionInfo;
        info.moveType = moveType;
        info.moveSpeed = speed;
        info.targetPosition = arrive;
        info.finalPosition = final;
        info.beginPosition = from;
        info.askedAngle = null;
        info.beginMoveTick = mTick;
        info.moveLength = (Fix64)Point3.Distance2D(from, arrive);
        if (info.moveLength == Fix64.Zero) return; // The last direction stays.
        info.moveNormalX = (Fix64)(arrive.x - from.x) / info.moveLength;
        info.moveNormalZ = (Fix64)(arrive.z - from.z) / info.moveLength;
    }

    public override bool StopMove(ObjectID objId)
    {
        if (GetMovable(objId) is not { } simObj) return false;
        if (simObj.motionInfo.moveType is MoveType.moveTarget or MoveType.flyTarget && !MoveToValidateLocationWhenStop(simObj)) CancelMove(simObj);
        return true;
    }

    void CancelMove(ISimMovable simObj)
    {
        simObj.motionInfo.moveType = MoveType.stop;
        MoveObjectInSceneGrid(simObj);
        ClientStopMove(simObj);
        TriggerMoved(simObj, MoveResult.cancel);
    }

    /// <summary>Lets a walker that would stop where it may not stand walk back instead.</summary>
    bool MoveToValidateLocationWhenStop(ISimMovable simObj)
    {
        var info = simObj.motionInfo;
        var position = simObj.collide.position;
        var radius = simObj.collide.radius;
        if (info.moveType != MoveType.moveTarget || radius < 1 || !simObj.collideTerrain) return false;
        if (mSceneInfo.IsLocationValid(position.x, position.z, radius, out _)) return false;

        var final = Point3.Translate(position, info.targetPosition, -2 * radius);
        return mSceneInfo.TraceMove(radius, position, final, out var arrive)
            && BeginMove(simObj, MoveType.moveTarget, position, arrive, final, info.moveSpeed);
    }

    public override bool StopMove(ObjectID objId, Point3 pos, bool clientForceStop = false)
    {
        if (GetMovable(objId) is not { } simObj) return false;
        var isMainPlayer = objId == mMainPlayer;
        if (simObj.collide.position != pos)
        {
            SearchCanMoveLocation(simObj, pos, out var location);
            simObj.collide.position = location;
        }
        else if (simObj.motionInfo.moveType == MoveType.stop)
        {
            if (isMainPlayer) ClientStopMove(simObj);
            return false;
        }

        simObj.motionInfo.moveType = MoveType.stop;
        MoveObjectInSceneGrid(simObj);
        var clientKnows = isMainPlayer && !mClientPaused && simObj.collide.position == pos; // It stopped there by itself.
        if (clientForceStop || !clientKnows) ClientStopMove(simObj);
        TriggerMoved(simObj, MoveResult.cancel);
        return true;
    }

    public override bool StopAt(ObjectID objId, Point3 pos, int angle, bool clientImmediately, bool forceUpdate = false, bool samePosUpdate = false,
        bool checkCanMove = false, bool notMainPlayerSendClient = false, bool notAllPlayerSendClient = false)
    {
        if (GetMovable(objId) is not { } simObj) return false;
        var moveType = simObj.motionInfo.moveType;
        var shape = simObj.collide;
        simObj.motionInfo.moveType = MoveType.stop;
        if (!forceUpdate && angle == shape.angle && pos == shape.position && simObj.grid != Point.MinusOne) return true;

        Point3 location;
        if (checkCanMove) SearchCanMoveLocation(simObj, pos, out location);
        else SearchLocation(simObj, pos, out location);
        if (samePosUpdate && location == shape.position)
        {
            simObj.motionInfo.moveType = moveType;
            return true;
        }

        shape.angle = angle;
        shape.position = location;
        MoveObjectInSceneGrid(simObj);
        if (!notAllPlayerSendClient && !(notMainPlayerSendClient && objId == mMainPlayer)) ClientStopAt(simObj, clientImmediately);
        TriggerLocation(simObj);
        return true;
    }

    void UpdateMotion()
    {
        var ids = mSimObjectFactory.moveableObjects;
        for (var i = 0; i < ids.Count; i++) // Handlers may create objects: they take their first step at once.
        {
            if (GetMovable(ids[i]) is not { } simObj || simObj.grid == Point.MinusOne) continue;
            UpdateRotate(simObj);
            if (!simObj.deleted) UpdateMove(simObj);
        }
    }

    void UpdateMove(ISimMovable simObj)
    {
        ISimVisible? collide = null;
        var moveType = simObj.motionInfo.moveType;
        var result = moveType switch
        {
            MoveType.moveTarget => executeMoveTarget(simObj, out collide),
            MoveType.rushTarget => executeRushTarget(simObj, out collide),
            MoveType.flyTarget => executeFlyTarget(simObj, out collide),
            _ => MoveResult.resume,
        };
        if (result == MoveResult.resume) return;

        simObj.motionInfo.moveType = MoveType.stop;
        // The mirror knows where walks and flights end, but not what cuts them short.
        if (result == MoveResult.collide || moveType == MoveType.rushTarget) ClientStopMove(simObj);
        if (result == MoveResult.collide) TriggerCollide(simObj, collide?.objId ?? ObjectID.Null);
        TriggerMoved(simObj, result);
    }

    MoveResult executeMoveTarget(ISimMovable simObj, out ISimVisible? collide) => JudgeEnd(simObj, ExecuteStep(simObj, out collide));

    /// <summary>A motion that the terrain cut short at its start ends as a collision.</summary>
    static MoveResult JudgeEnd(ISimMovable simObj, MoveResult result)
    {
        var info = simObj.motionInfo;
        var cutShort = result == MoveResult.succceed && simObj.collideTerrain && Point3.Distance2D(info.targetPosition, info.finalPosition) > 0;
        return cutShort ? MoveResult.collide : result;
    }

    /// <summary>Brings the object to where its motion has it at this tick.</summary>
    MoveResult ExecuteStep(ISimMovable simObj, out ISimVisible? collide)
    {
        collide = null;
        var info = simObj.motionInfo;
        var (moveType, beginTick) = (info.moveType, info.beginMoveTick);
        var elapsed = mTick - beginTick;
        if (elapsed < 0) return MoveResult.resume;

        var distance = Covered(info.moveSpeed, elapsed);
        var arrives = distance >= info.moveLength;
        if (arrives) distance = info.moveLength;
        var free = moveType == MoveType.flyTarget
            ? flyDistance(simObj, distance, out collide)
            : moveDistance(simObj, distance, moveType == MoveType.moveTarget, out collide);

        if (simObj.deleted) return MoveResult.resume;
        if (!free) return MoveResult.collide;
        // A handler may have begun another motion during the step (entering a region changes the speed): that one has not arrived.
        if (!arrives || info.moveType != moveType || info.beginMoveTick != beginTick) return MoveResult.resume;
        simObj.collide.position = info.targetPosition;
        return MoveResult.succceed;
    }

    /// <summary>Puts the object on the ground at a distance from the beginning. Whether the way was free; if not, the object stands before what blocked it.</summary>
    bool moveDistance(ISimMovable simObj, Fix64 distance, bool isMove, out ISimVisible? collide)
    {
        var info = simObj.motionInfo;
        var before = simObj.collide.position;
        var target = mSceneInfo.OnGround(new(info.beginPosition.mx + info.moveNormalX * distance, before.my, info.beginPosition.mz + info.moveNormalZ * distance));
        var free = CheckCollide(simObj, target, isMove, out var arrive, out collide);
        if (simObj.deleted) return free; // By a handler of the check: it must not come back into the grid.

        arrive = mSceneInfo.OnGround(arrive with { my = before.my });
        simObj.collide.position = arrive;
        MoveObjectInSceneGrid(simObj);
        CountDistance(simObj, Point.Distance(new(before.x, before.z), new(arrive.mx, arrive.mz)));
        return free;
    }

    void CountDistance(ISimMovable simObj, int distance)
    {
        var threshold = simObj.moveDistanceThresholdValue;
        if (threshold < 1) return;
        simObj.totalMoveDistance += distance;
        if (simObj.totalMoveDistance <= threshold) return;

        // Done with the numbers before the event: its handlers may take the threshold away.
        (var times, simObj.totalMoveDistance) = Math.DivRem(simObj.totalMoveDistance, threshold);
        TriggerMoveDistanceThresholdValue(simObj, times);
    }
}
