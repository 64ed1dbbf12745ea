using System.Numerics;

namespace Skarn.Platform;

/// <summary>How far one joint is from its rest: a turn in degrees, a shift, and a size.</summary>
struct JointPose
{
    public static readonly JointPose Rest = new() { Size = Vector3.One };

    public Vector3 Turn, Shift, Size;
    /// <summary>A movement names it; others leave it to what lies below.</summary>
    public bool Named;

    public void Set(AnimationClip.Channel channel, float value)
    {
        Named = true;
        var (kind, axis) = Math.DivRem((int)channel, 3);
        if (kind == 0) Turn[axis] = value;
        else if (kind == 1) Shift[axis] = value;
        else Size[axis] = value;
    }

    public static JointPose Lerp(in JointPose from, in JointPose to, float t) => new()
    {
        Turn = Vector3.Lerp(from.Turn, to.Turn, t),
        Shift = Vector3.Lerp(from.Shift, to.Shift, t),
        Size = Vector3.Lerp(from.Size, to.Size, t),
        Named = from.Named || to.Named,
    };
}
