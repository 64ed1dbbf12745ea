namespace Skarn.Sim;

public enum RotateType
{
    stop = 0,
    rotate = 1,
    rotateTarget = 2,
}

public enum MoveType
{
    stop = 0,
    moveTarget = 1,
    rushTarget = 2,
    flyTarget = 3,
}

public enum MoveResult
{
    succceed = 0,
    collide = 1,
    cancel = 2,
    resume = 3,     // still under way: only between the steps of the engine
}

/// <summary>How an object turns and moves. After a motion the fields go on describing it.</summary>
sealed class MotionInfo
{
    public RotateType rotateType;

    /// <summary>Degrees a second; above 0 towards larger angles.</summary>
    public int rotateSpeed;
    public int targetAngle;
    public int beginRotateTick;
    public int beginRotateAngle;

    /// <summary>Degrees of the whole turn.</summary>
    public Fix64 rotateAngle;

    public MoveType moveType;

    /// <summary>Units a second.</summary>
    public int moveSpeed;

    /// <summary>Nothing accelerates, but messages and digests have the number.</summary>
    public int aSpeed => 0;

    /// <summary>Where the terrain lets the motion end.</summary>
    public Point3 targetPosition;

    /// <summary>Where the motion was asked to end.</summary>
    public Point3 finalPosition;
    public Point3 beginPosition;

    /// <summary>The heading of a walk that was given one. Its positions tell it only to a degree.</summary>
    public int? askedAngle;
    public int beginMoveTick;
    public Fix64 moveNormalX;
    public Fix64 moveNormalZ;
    public Fix64 moveLength;

    public void ToString(StateText sb) => sb
        .Line("rotateType:"u8, rotateType)
        .Line("rotateSpeed:"u8, rotateSpeed)
        .Line("targetAngle:"u8, targetAngle)
        .Line("beginRotateTick:"u8, beginRotateTick)
        .Line("beginRotateAngle:"u8, beginRotateAngle)
        .Line("rotateAngle:"u8, rotateAngle)
        .Line("moveType:"u8, moveType)
        .Line("moveSpeed:"u8, moveSpeed)
        .Line("aSpeed:"u8, aSpeed)
        .Line("targetPosition:"u8, targetPosition)
        .Line("finalPosition:"u8, finalPosition)
        .Line("beginPosition:"u8, beginPosition)
        .Line("beginMoveTick:"u8, beginMoveTick)
        .Line("moveNormalX:"u8, moveNormalX)
        .Line("moveNormalZ:"u8, moveNormalZ)
        .Line("moveLength:"u8, moveLength);
}
