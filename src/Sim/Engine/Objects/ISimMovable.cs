namespace Skarn.Sim;

/// <summary>An object that turns and moves.</summary>
abstract class ISimMovable(ObjectID objId, string logicType) : ISimVisible(objId, logicType)
{
    public readonly MotionInfo motionInfo = new();

    /// <summary>The object sets off area triggers.</summary>
    public bool springer;

    /// <summary>Distance since the last threshold event.</summary>
    public int totalMoveDistance;

    /// <summary>Distance after which the event comes; 0 for none.</summary>
    public int moveDistanceThresholdValue;

    public override bool movable => true;

    public override void Reset(ObjectID objId)
    {
        base.Reset(objId);

        // What it was doing when it was destroyed must not go on in its next life.
        motionInfo.rotateType = RotateType.stop;
        motionInfo.moveType = MoveType.stop;
        springer = false;
        totalMoveDistance = 0;
        moveDistanceThresholdValue = 0;
    }

    protected override void HeaderToString(StateText sb)
    {
        base.HeaderToString(sb);
        sb.Append("motionInfo\n"u8);
        motionInfo.ToString(sb);
        sb.EndLine()
            .Line("springer:"u8, springer)
            .Line("totalMoveDistance:"u8, totalMoveDistance);
    }
}
