using System.Text;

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
public sealed class MotionInfo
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
    public int aSpeed;

    /// <summary>Where the terrain lets the motion end.</summary>
    public Point3 targetPosition;

    /// <summary>Where the motion was asked to end.</summary>
    public Point3 finalPosition;
    public Point3 beginPosition;
    public int beginMoveTick;
    public Fix64 moveNormalX;
    public Fix64 moveNormalZ;
    public Fix64 moveLength;

    public override string ToString() => new StringBuilder()
        .Append($"rotateType:{rotateType}\n")
        .Append($"rotateSpeed:{rotateSpeed}\n")
        .Append($"targetAngle:{targetAngle}\n")
        .Append($"beginRotateTick:{beginRotateTick}\n")
        .Append($"beginRotateAngle:{beginRotateAngle}\n")
        .Append($"rotateAngle:{rotateAngle}\n")
        .Append($"moveType:{moveType}\n")
        .Append($"moveSpeed:{moveSpeed}\n")
        .Append($"aSpeed:{aSpeed}\n")
        .Append($"targetPosition:{targetPosition}\n")
        .Append($"finalPosition:{finalPosition}\n")
        .Append($"beginPosition:{beginPosition}\n")
        .Append($"beginMoveTick:{beginMoveTick}\n")
        .Append($"moveNormalX:{moveNormalX}\n")
        .Append($"moveNormalZ:{moveNormalZ}\n")
        .Append($"moveLength:{moveLength}\n")
        .ToString();
}
