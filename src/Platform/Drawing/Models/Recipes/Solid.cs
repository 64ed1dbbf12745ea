using System.Numerics;

namespace Skarn.Platform;

/// <summary>A part with a body of its own, which also darkens what is near it.</summary>
abstract record Solid : Part
{
    public Vector3 Stretch { get; init; } = Vector3.One;

    public override Matrix4x4 Place =>
        Matrix4x4.CreateScale(Stretch) * Matrix4x4.CreateFromQuaternion(Angles.ToRotation(Turn)) * Matrix4x4.CreateTranslation(At);

    /// <summary>From a point in its own space to its skin; below 0 inside. Near enough for shade.</summary>
    public abstract float Distance(Vector3 point);

    /// <summary>To a rod between two points that grows or shrinks on its way.</summary>
    protected static float ToRod(Vector3 point, Vector3 from, Vector3 to, float fromRadius, float toRadius)
    {
        var along = to - from;
        var t = Math.Clamp(Vector3.Dot(point - from, along) / MathF.Max(1e-5f, along.LengthSquared()), 0, 1);
        return (point - from - along * t).Length() - float.Lerp(fromRadius, toRadius, t);
    }

    /// <summary>Any direction square to another.</summary>
    protected static Vector3 Across(Vector3 direction) =>
        Vector3.Normalize(Vector3.Cross(MathF.Abs(direction.Y) > 0.9f ? Vector3.UnitX : Vector3.UnitY, direction));
}
