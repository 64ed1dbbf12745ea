/*
 * Stores a number as a long that holds its value times 2^32 and computes on that raw value with
 * whole numbers. Sum, difference, product and quotient detect overflow and return the nearest
 * bound, mostly through Saturated, which also logs. The Fast variants skip those tests and wrap.
 * Division by zero and the root of a negative number throw. Values are immutable, and changing any
 * rounding here changes the bits that peers must agree on.
 */
using System.Globalization;
using System.Numerics;
using System.Text.Json.Serialization;

namespace Skarn.Foundation;

/// <summary>
/// Signed Q31.32 fixed-point number: the only number with a fraction in the simulation, the same bits on every peer.
/// Results out of range saturate; they never throw.
/// </summary>
[JsonConverter(typeof(Fix64Convert))]
public readonly partial struct Fix64(long rawValue) : IEquatable<Fix64>, IComparable<Fix64>
{
    public const long MAX_VALUE = long.MaxValue;
    public const long MIN_VALUE = long.MinValue;
    public const int NUM_BITS = 64;
    public const int FRACTIONAL_PLACES = 32;
    /// <summary>
    /// The raw value of 1: 1.5 is stored as 6442450944.
    /// </summary>
    public const long ONE = 1L << FRACTIONAL_PLACES;
    public const long PI = 13493037704;
    public const long PI_OVER_2 = 6746518852;
    public const long PI_TIMES_2 = 26986075409; // Not 2 * PI: rounded for itself.

    /// <summary>How far below a whole number a value may lie and still be read as that number.</summary>
    public const int INT_PRECISION = 1 << 20;

    public static readonly Fix64 MaxValue = new(MAX_VALUE);
    public static readonly Fix64 MinValue = new(MIN_VALUE);
    public static readonly Fix64 One = new(ONE);
    public static readonly Fix64 Zero;
    /// <summary>
    /// An int argument picks the constructor that scales, a long the one that takes raw bits:
    /// new(360) is 360, while new(360L) would be 360 / 2^32.
    /// </summary>
    public static readonly Fix64 _360 = new(360);
    public static readonly Fix64 _180 = new(180);
    public static readonly Fix64 _1000 = new(1000);
    public static readonly Fix64 Pi = new(PI);
    public static readonly Fix64 PiOver2 = new(PI_OVER_2);
    public static readonly Fix64 PiTimes2 = new(PI_TIMES_2);
    public static readonly Fix64 PiInv = (Fix64)0.3183098861837906715377675267m;
    public static readonly Fix64 PiOver2Inv = (Fix64)0.6366197723675813430755350535m;
    public static readonly decimal Precision = (decimal)new Fix64(1L);

    readonly long m_rawValue = rawValue;

    /// <summary>
    /// Cannot overflow, as ONE makes the product a long: even int.MinValue gives exactly MIN_VALUE.
    /// </summary>
    public Fix64(int value) : this(value * ONE) { }

    /// <summary>Reads the raw value from decimal text, as <see cref="Fix64Convert"/> writes it.</summary>
    public Fix64(string? rawValue)
        : this(rawValue is null ? 0 : long.Parse(rawValue, NumberStyles.Integer, CultureInfo.InvariantCulture)) { }

    public long RawValue => m_rawValue;

    public static Fix64 Deserialize(BinaryReader reader) => new(reader.ReadInt64());

    public static Fix64 operator +(Fix64 x, Fix64 y)
    {
        long xl = x.m_rawValue, yl = y.m_rawValue, sum = xl + yl;
        // A sum has overflowed only if both operands share a sign and the sum has the other one.
        return (~(xl ^ yl) & (xl ^ sum)) < 0 ? Saturated("加法溢出了！！！！！", xl > 0) : new(sum);
    }

    public static Fix64 operator -(Fix64 x, Fix64 y)
    {
        long xl = x.m_rawValue, yl = y.m_rawValue, difference = xl - yl;
        // Overflow needs operands of unlike signs and a result whose sign differs from that of x.
        // Zero counts as positive here: 0 - MinValue gives MaxValue.
        return ((xl ^ yl) & (xl ^ difference)) < 0 ? Saturated("减法溢出了！！！！！", xl >= 0) : new(difference);
    }

    public static Fix64 operator *(Fix64 x, Fix64 y)
    {
        // PERF: GeometryBenchmarks. Products below 2^30 cannot saturate; the others need every partial product.
        var high = Math.BigMul(x.m_rawValue, y.m_rawValue, out var low);
        // The raw product carries the scale twice, so its middle 64 bits are the result: 1.5 * 2
        // gives high = 3 and low = 0, thus 3. Dropped bits round down, also for negative products.
        return high is >= -(1L << 29) and < 1L << 29 ? new((high << FRACTIONAL_PLACES) | (low >>> FRACTIONAL_PLACES)) : LargeProduct(x, y);
    }

    static Fix64 LargeProduct(Fix64 x, Fix64 y)
    {
        long xl = x.m_rawValue, yl = y.m_rawValue;
        // Splits each factor into a fraction from 0 up and a signed whole part, whose four partial
        // products are added below.
        long xlo = (uint)xl, xhi = xl >> FRACTIONAL_PLACES;
        long ylo = (uint)yl, yhi = yl >> FRACTIONAL_PLACES;
        var hihi = xhi * yhi;

        var overflow = false;
        // Unsigned, because the product of two 32-bit fractions can exceed long.MaxValue.
        var sum = (long)((ulong)xlo * (ulong)ylo >> FRACTIONAL_PLACES);
        sum = AddOverflowHelper(sum, xlo * yhi, ref overflow);
        sum = AddOverflowHelper(sum, xhi * ylo, ref overflow);
        sum = AddOverflowHelper(sum, hihi << FRACTIONAL_PLACES, ref overflow);

        var sameSigns = (xl ^ yl) >= 0;
        // The flag counts only for positive factors. Two negative ones add negative partial
        // products, which set it without any overflow.
        if (sameSigns && (sum < 0 || (overflow && xl > 0))) return Saturated("乘法正溢出了！！！！！", true);
        if (!sameSigns && sum > 0) return Saturated("乘法负溢出了！！！！！", false);

        // The shift by 32 above lost the top of hihi, which must be mere sign. For 100,000 *
        // 100,000 the sum looks harmless, but hihi >> 32 is 2, so the result is MaxValue.
        if (hihi >> FRACTIONAL_PLACES is not (0 or -1)) return sameSigns ? MaxValue : MinValue;
        if (!sameSigns)
        {
            var (negative, positive) = xl < yl ? (xl, yl) : (yl, xl);
            // With a factor above 1, the product must lie below the negative factor, as -2 * 3 =
            // -6 does. A sum above it has wrapped.
            if (sum > negative && negative < -ONE && positive > ONE) return MinValue;
        }
        return new(sum);
    }

    public static Fix64 operator /(Fix64 x, Fix64 y)
    {
        long xl = x.m_rawValue, yl = y.m_rawValue;
        if (yl == 0) throw new DivideByZeroException();

        var sameSigns = (xl ^ yl) >= 0;
        var remainder = Magnitude(xl);
        var divider = Magnitude(yl);
        var quotient = 0UL;
        var bitPos = FRACTIONAL_PLACES + 1; // One binary place more than the result has, to round it.

        // Taking 4 zero bits off the divider equals 4 places less to shift the remainder. Dividing
        // by 2 goes from 2^33 to 2 and from bitPos 33 to 1. It ends because the divider is not 0.
        while ((divider & 0xF) == 0 && bitPos >= 4)
        {
            divider >>= 4;
            bitPos -= 4;
        }

        while (remainder != 0 && bitPos >= 0)
        {
            // Shifts as far as the top bit allows, so that one division yields many binary digits
            // at once.
            var shift = Math.Min(CountLeadingZeroes(remainder), bitPos);
            remainder <<= shift;
            bitPos -= shift;

            var digits = remainder / divider;
            remainder -= digits * divider;
            quotient += digits << bitPos;
            // Digits that would be shifted out at the top mean that the quotient does not fit.
            if ((digits & ~(ulong.MaxValue >> bitPos)) != 0) return Saturated("除法溢出了！！！！！", sameSigns);

            remainder <<= 1;
            bitPos--;
        }

        // Rounds the extra place away. The sign comes afterwards, so halves go away from zero: raw
        // 1 divided by 2 stays raw 1.
        var result = (long)((quotient + 1) >> 1);
        return new(sameSigns ? result : -result);
    }

    // The raw remainder of MIN_VALUE and -1 would be a processor fault.
    public static Fix64 operator %(Fix64 x, Fix64 y) => new(y.m_rawValue == -1 ? 0 : x.m_rawValue % y.m_rawValue);

    /// <summary>
    /// The negative of MIN_VALUE does not fit a long and would wrap to itself.
    /// </summary>
    public static Fix64 operator -(Fix64 x) => x.m_rawValue == MIN_VALUE ? MaxValue : new(-x.m_rawValue);

    public static Fix64 Abs(Fix64 x) => x.m_rawValue == MIN_VALUE ? MaxValue : FastAbs(x);

    /// <summary>Wraps for <see cref="MinValue"/>.</summary>
    public static Fix64 FastAbs(Fix64 x) => new(x.m_rawValue < 0 ? -x.m_rawValue : x.m_rawValue);

    /// <summary>Wraps where the plain difference saturates.</summary>
    public static Fix64 FastSub(Fix64 x, Fix64 y) => new(x.m_rawValue - y.m_rawValue);

    /// <summary>Wraps where the plain product saturates.</summary>
    public static Fix64 FastMul(Fix64 x, Fix64 y)
    {
        var high = Math.BigMul(x.m_rawValue, y.m_rawValue, out var low);
        return new((high << FRACTIONAL_PLACES) | (low >>> FRACTIONAL_PLACES));
    }

    /// <summary>
    /// Clears the fraction bits, which rounds down for negative numbers too: -1.5 becomes -2.
    /// </summary>
    public static Fix64 Floor(Fix64 x) => new(x.m_rawValue & -ONE);

    /// <summary>The nearest whole number; halves go to the even one.</summary>
    public static Fix64 Round(Fix64 x)
    {
        var floor = Floor(x);
        var fraction = (uint)x.m_rawValue;
        // With a fraction of exactly one half, an odd floor goes up and an even one stays: 3.5
        // gives 4, 2.5 gives 2.
        var up = fraction > 1u << 31 || (fraction == 1u << 31 && (floor.m_rawValue & ONE) != 0);
        return up ? floor + One : floor;
    }

    /// <summary>The nearest root; for values above 2^30 now and then the one below it.</summary>
    public static Fix64 Sqrt(Fix64 x)
    {
        var raw = x.m_rawValue;
        if (raw < 0) throw new ArgumentOutOfRangeException(nameof(x), "Negative value passed to Sqrt");

#pragma warning disable SK0001 // An estimate that is at most one off; whole numbers put it right on every processor.
        // The raw root is the square root of raw * 2^32: for 4 that is the root of 2^66, which is
        // 2^33, or 2.
        var root = (long)Math.Sqrt((double)raw * ONE);
#pragma warning restore SK0001

        var rest = (raw << FRACTIONAL_PLACES) - root * root; // Both sides wrap, their small difference does not.
        if (rest < 0)
        {
            root--;
            // Keeps rest equal to the scaled value minus root * root after root has changed.
            // Behind both branches, rest lies between 0 and 2 * root.
            rest += 2 * root + 1;
        }
        else if (rest > 2 * root)
        {
            rest -= 2 * root + 1;
            root++;
        }

        // Every peer finds the root in two halves and, above 2^30, loses this much between them.
        var firstHalf = root >> 16;
        if (raw - firstHalf * firstHalf > uint.MaxValue) rest -= 1 << 30;
        // More than root left over means that the next root is nearer. For 2 the root is
        // 6074000999 with about 0.95 cut off, so it becomes 6074001000.
        return new(rest > root ? root + 1 : root);
    }

    public static int Sign(Fix64 x) => Math.Sign(x.m_rawValue);

    public static bool operator ==(Fix64 x, Fix64 y) => x.m_rawValue == y.m_rawValue;
    public static bool operator !=(Fix64 x, Fix64 y) => x.m_rawValue != y.m_rawValue;
    public static bool operator >(Fix64 x, Fix64 y) => x.m_rawValue > y.m_rawValue;
    public static bool operator <(Fix64 x, Fix64 y) => x.m_rawValue < y.m_rawValue;
    public static bool operator >=(Fix64 x, Fix64 y) => x.m_rawValue >= y.m_rawValue;
    public static bool operator <=(Fix64 x, Fix64 y) => x.m_rawValue <= y.m_rawValue;

    public bool Equals(Fix64 other) => m_rawValue == other.m_rawValue;
    public override bool Equals(object? obj) => obj is Fix64 other && Equals(other);
    public override int GetHashCode() => (int)m_rawValue ^ (int)(m_rawValue >> 32);
    public int CompareTo(Fix64 other) => m_rawValue.CompareTo(other.m_rawValue);

    static Fix64 Saturated(string message, bool positive)
    {
        Logger.Error(message);
        return positive ? MaxValue : MinValue;
    }

    /// <summary>
    /// Holds for MIN_VALUE as well: its negation wraps to itself, and the cast reads those bits as
    /// 2^63.
    /// </summary>
    static ulong Magnitude(long raw) => (ulong)(raw < 0 ? -raw : raw);

    static int CountLeadingZeroes(ulong x) => BitOperations.LeadingZeroCount(x);

    static long AddOverflowHelper(long x, long y, ref bool overflow)
    {
        var sum = x + y;
        // Notes a carry into the sign bit. For two non-negative terms that is an overflow, but -1
        // + -1 = -2 sets it too, so LargeProduct heeds it only for positive factors.
        overflow |= (x ^ y ^ sum) < 0;
        return sum;
    }
}
