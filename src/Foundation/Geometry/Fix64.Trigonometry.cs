namespace Skarn.Foundation;

public readonly partial struct Fix64
{
    public const int LUT_SIZE = (int)(PI_OVER_2 >> 15);

    /// <summary>The sine from 0 to pi/2 in equal steps.</summary>
    public static ReadOnlySpan<long> SinLut => SineTable.Entries;

    /// <summary>Table steps per radian.</summary>
    public static readonly Fix64 LutInterval = new Fix64(LUT_SIZE - 1) / new Fix64(PI_OVER_2);

    static readonly Fix64 AtanFactor = (Fix64)0.28m;

    public static Fix64 Sin(Fix64 x)
    {
        var clamped = ClampSinValue(x.m_rawValue, out var flipHorizontal, out var flipVertical);

        var rawIndex = FastMul(new(clamped), LutInterval);
        var roundedIndex = Round(rawIndex);
        var indexError = FastSub(rawIndex, roundedIndex);

        var index = (int)roundedIndex;
        var step = Sign(indexError);
        if (flipHorizontal)
        {
            index = LUT_SIZE - 1 - index;
            step = -step;
        }
        var nearest = SinLut[index];
        var second = SinLut[index + step];

        var delta = FastMul(indexError, FastAbs(new(nearest - second))).m_rawValue;
        var value = flipHorizontal ? nearest - delta : nearest + delta;
        return new(flipVertical ? -value : value);
    }

    public static Fix64 Cos(Fix64 x) =>
        Sin(new(x.m_rawValue + (x.m_rawValue > 0 ? -(PI + PI_OVER_2) : PI_OVER_2)));

    /// <summary>Folds an angle into the first quarter of the wave.</summary>
    static long ClampSinValue(long angle, out bool flipHorizontal, out bool flipVertical)
    {
        var clamped = angle % PI_TIMES_2;
        if (angle < 0) clamped += PI_TIMES_2;

        flipVertical = clamped >= PI;
        while (clamped >= PI) clamped -= PI; // Twice for 2 * PI, which is one less than PI_TIMES_2.

        flipHorizontal = clamped >= PI_OVER_2;
        return flipHorizontal ? clamped - PI_OVER_2 : clamped;
    }

    /// <summary>The angle of the vector (x, y), off by up to 0.3 degrees: cheap, and the same everywhere.</summary>
    public static Fix64 Atan2(Fix64 y, Fix64 x)
    {
        if (x.m_rawValue is > -429496 and < 429496) // Below 0.0001 the quotient could leave the range.
            return Sign(y) switch { > 0 => PiOver2, 0 => Zero, _ => -PiOver2 };

        var z = y / x;
        var denominator = One + AtanFactor * z * z;
        if (denominator == MaxValue) return y < Zero ? -PiOver2 : PiOver2;

        Fix64 atan;
        if (Abs(z) < One)
        {
            atan = z / denominator;
            if (x >= Zero) return atan;
            return y < Zero ? atan - Pi : atan + Pi;
        }

        atan = PiOver2 - z / (z * z + AtanFactor);
        return y < Zero ? atan - Pi : atan;
    }
}
