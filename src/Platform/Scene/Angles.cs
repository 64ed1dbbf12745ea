using System.Numerics;

namespace Skarn.Platform;

/// <summary>A turn as three angles in degrees: about z first, then x, then y. Positive x looks down, positive y turns from +z to +x.</summary>
public static class Angles
{
    const float Degree = MathF.PI / 180;

    public static Quaternion ToRotation(Vector3 degrees) =>
        Quaternion.CreateFromYawPitchRoll(degrees.Y * Degree, degrees.X * Degree, degrees.Z * Degree);

    public static Vector3 Of(Quaternion rotation)
    {
        Vector3 forward = Vector3.Transform(Vector3.UnitZ, rotation), right = Vector3.Transform(Vector3.UnitX, rotation), up = Vector3.Transform(Vector3.UnitY, rotation);
        var pitch = MathF.Asin(Math.Clamp(-forward.Y, -1, 1));
        // Straight up or down, heading and roll are one: all of it is told as heading.
        var (yaw, roll) = MathF.Abs(forward.Y) > 0.99999f
            ? (MathF.Atan2(-right.Z, right.X), 0)
            : (MathF.Atan2(forward.X, forward.Z), MathF.Atan2(right.Y, up.Y));
        return new Vector3(pitch, yaw, roll) / Degree;
    }
}
