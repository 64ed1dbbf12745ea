namespace Skarn.Sim;

/// <summary>Turning and walking. Positions come from where and when a motion began, never from adding steps.</summary>
sealed partial class SimEngine
{
    void UpdateMotion() => throw new NotImplementedException();

    public override bool Move(ObjectID objId, int angle, int speed) => throw new NotImplementedException();

    public override bool MoveTarget(ObjectID objId, Point3 from, Point3 to, int speed) => throw new NotImplementedException();

    public override bool StopMove(ObjectID objId) => throw new NotImplementedException();

    public override bool StopMove(ObjectID objId, Point3 pos, bool clientForceStop = false) => throw new NotImplementedException();

    public override bool StopAt(ObjectID objId, Point3 pos, int angle, bool clientImmediately, bool forceUpdate = false, bool samePosUpdate = false,
        bool checkCanMove = false, bool notMainPlayerSendClient = false, bool notAllPlayerSendClient = false) => throw new NotImplementedException();

    public override bool StopRotate(ObjectID objId, int angle, bool clientForceRotate = false) => throw new NotImplementedException();

    public override bool RotateTarget(ObjectID objId, int angle, int speed, bool clientForceRotate = false) => throw new NotImplementedException();

    public override bool RotateTarget(ObjectID objId, Point3 dirVector, int speed, bool clientForceRotate = false) => throw new NotImplementedException();

    public override MoveType GetMoveType(ObjectID objId) => throw new NotImplementedException();

    public override RotateType GetRotateType(ObjectID objId) => throw new NotImplementedException();

    public override int GetMoveAngle(ObjectID objId) => throw new NotImplementedException();

    public override int GetTargetAngle(ObjectID objId) => throw new NotImplementedException();

    public override void SetMoveDistanceThresholdValue(ObjectID objId, int value) => throw new NotImplementedException();

    public override bool SetCollideTerrain(ObjectID objId, bool value) => throw new NotImplementedException();

    public override bool GetCollideTerrain(ObjectID objId) => throw new NotImplementedException();

    public override bool SetCollideCircle(ObjectID objId, bool value) => throw new NotImplementedException();
}
