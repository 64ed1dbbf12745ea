using System.Numerics;

namespace Skarn.Client;

/// <summary>Cuts authored places to three decimals, but reads what lies just short of the next one as that one.</summary>
public static class FloatFix
{
    public static float Fix(float value)
    {
        if (IsNear(value, 0)) return 0;
        var scaled = value * 1000;
        var cut = (int)scaled;
        var next = cut + Math.Sign(value);
        return (IsNear(scaled, next) ? next : cut) / 1000f;
    }

    public static Vector3 Fix(Vector3 value) => new(Fix(value.X), Fix(value.Y), Fix(value.Z));

    public static void Fix(Node node) => node.Position = Fix(node.Position);

    static bool IsNear(float a, float b) => MathF.Abs(a - b) < MathF.Max(1e-6f * MathF.Max(MathF.Abs(a), MathF.Abs(b)), 8 * float.Epsilon);
}
