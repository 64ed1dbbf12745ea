namespace Skarn.Foundation;

/// <summary>Headings in whole degrees: 0 along +z, 90 along +x.</summary>
public static class Angle
{
    static readonly Fix64 RadianPerDegree = Fix64.Pi / Fix64._180;

    /// <summary>The same heading from 0 to 359.</summary>
    public static int normalizeAngle(int angle)
    {
        var rest = angle % 360;
        return rest < 0 ? rest + 360 : rest;
    }

    public static Fix64 convertToRadian(int angle) => RadianPerDegree * (Fix64)angle;

    /// <summary>Whether the target lies before a unit or exactly beside it.</summary>
    public static bool isInMyFront(int angle, int sx, int sz, int tx, int tz)
    {
        var radian = convertToRadian(angle);
        var dot = Fix64.Sin(radian) * ((Fix64)tx - (Fix64)sx) + Fix64.Cos(radian) * ((Fix64)tz - (Fix64)sz);
        return dot >= Fix64.Zero;
    }

    /// <summary>The heading of a direction along the ground.</summary>
    public static int FromDirection(Fix64 right, Fix64 forward)
    {
        var degrees = Fix64.Atan2(right, forward) * Fix64._180 / Fix64.Pi + Fix64._360;
        return (int)(degrees % Fix64._360);
    }
}
