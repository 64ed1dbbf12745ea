using System.Globalization;

namespace Skarn.Foundation;

public readonly partial struct Fix64
{
    public static explicit operator Fix64(int value) => new(value);

    /// <summary>Truncates toward zero, but reads what lies within 2^-12 below a whole number as that number.</summary>
    public static explicit operator int(Fix64 value) => (int)((value.m_rawValue + SignIntPrecistion(value)) / ONE);

    static int SignIntPrecistion(Fix64 x) => Sign(x) * INT_PRECISION;

#pragma warning disable SK0001 // Scaling by a power of two is exact: every peer gets the same bits from the same number.
    public static explicit operator Fix64(float value) => new((long)(value * ONE));
    public static explicit operator Fix64(double value) => new((long)(value * ONE));
#pragma warning restore SK0001

    public static explicit operator Fix64(decimal value) => new((long)(value * ONE));
    public static explicit operator decimal(Fix64 value) => (decimal)value.m_rawValue / ONE;

    /// <summary>All digits that a <see cref="decimal"/> holds: the frame digests are built on this text.</summary>
    public override string ToString() => ((decimal)this).ToString(CultureInfo.InvariantCulture);
}
