namespace Skarn.Sim;

/// <summary>Turning. It goes on whether the object moves or stands.</summary>
sealed partial class SimEngine
{
    public override RotateType GetRotateType(ObjectID objId) => GetMovable(objId)?.motionInfo.rotateType ?? RotateType.stop;

    public override int GetTargetAngle(ObjectID objId)
    {
        if (GetMovable(objId) is not { } simObj) return -1;
        // Who was placed since its last turn, or never turned, looks where it was placed to look.
        return simObj.motionInfo.rotateType == RotateType.stop ? simObj.collide.angle : simObj.motionInfo.targetAngle;
    }

    public override bool RotateTarget(ObjectID objId, Point3 dirVector, int speed, bool clientForceRotate = false)
    {
        if (GetMovable(objId) == null) return false;
        return dirVector == Point3.Zero
            || RotateTarget(objId, Angle.FromDirection((Fix64)dirVector.x, (Fix64)dirVector.z), speed, clientForceRotate);
    }

    public override bool RotateTarget(ObjectID objId, int angle, int speed, bool clientForceRotate = false)
    {
        if (speed == 0) return StopRotate(objId, angle, clientForceRotate);
        if (GetMovable(objId) is not { } simObj) return false;

        var info = simObj.motionInfo;
        info.rotateType = RotateType.rotateTarget;
        info.targetAngle = Angle.normalizeAngle(angle);
        info.rotateAngle = (Fix64)MotionFunc.GetRotateAngle(info.targetAngle - simObj.collide.angle, ref speed);
        info.rotateSpeed = speed;
        info.beginRotateAngle = simObj.collide.angle;
        info.beginRotateTick = mTick;
        ClientRotateTarget(simObj, clientForceRotate);
        return true;
    }

    public override bool StopRotate(ObjectID objId, int angle, bool clientForceRotate = false)
    {
        if (GetMovable(objId) is not { } simObj) return false;
        var info = simObj.motionInfo;
        if (info.rotateType == RotateType.stop && angle == simObj.collide.angle) return false;

        info.rotateType = RotateType.stop;
        info.targetAngle = angle;
        simObj.collide.angle = angle;
        ClientStopRotate(simObj, clientForceRotate);
        TriggerRotated(simObj, MoveResult.cancel);
        return true;
    }

    void UpdateRotate(ISimMovable simObj)
    {
        if (simObj.motionInfo.rotateType == RotateType.stop || executeRotateTarget(simObj) != MoveResult.succceed) return;
        simObj.motionInfo.rotateType = RotateType.stop;
        TriggerRotated(simObj, MoveResult.succceed);
    }

    MoveResult executeRotateTarget(ISimMovable simObj)
    {
        var info = simObj.motionInfo;
        var elapsed = mTick - info.beginRotateTick;
        if (elapsed < 0) return MoveResult.resume;

        var turned = Covered(info.rotateSpeed, elapsed);
        if (Fix64.Abs(turned) >= info.rotateAngle)
        {
            simObj.collide.angle = info.targetAngle;
            return MoveResult.succceed;
        }
        simObj.collide.angle = Angle.normalizeAngle(info.beginRotateAngle + (int)turned);
        return MoveResult.resume;
    }

    /// <summary>What a speed, counted for a second, makes of some milliseconds.</summary>
    static Fix64 Covered(int speed, int elapsed) => (Fix64)speed * ((Fix64)elapsed / Fix64._1000);
}
