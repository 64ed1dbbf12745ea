/*
 * Pins Fix64, a signed number of 64 bits with 32 of them behind the point, down to its last bit,
 * since peers that calculate the same battle must get the same results. Checksums over ten
 * thousand generated inputs guard each operation as a whole, and the single cases show roundings,
 * limits and special inputs. Expected values are mostly raw ones, so 4294967296 stands for 1.
 */
using System.Text.Json;

namespace Skarn.Foundation.Tests.Geometry;

public class Fix64Tests
{
    static readonly Fix64 Half = Raw(1L << 31);

    static Fix64 Raw(long raw) => new(raw);

    // A difference in any one bit would let two peers compute two battles.
    [Theory]
    [InlineData("+", 0xD4578A397F41B7BB)]
    [InlineData("-", 0x383161DC007BEDE2)]
    [InlineData("*", 0x6AD7199B61A6F695)]
    [InlineData("/", 0xB5CE45000E295BD2)]
    [InlineData("%", 0xC90032F671F069F7)]
    [InlineData("round", 0xCFC07E7E3147F065)]
    [InlineData("whole", 0xE22369194EEDEFF0)]
    [InlineData("sqrt", 0x11CB6E71B2A628CC)]
    [InlineData("sin", 0x797B4ADCC5B9D027)]
    [InlineData("cos", 0x2A201CA43D77BC9E)]
    [InlineData("atan2", 0x9C1EE583E0A9189C)]
    public void Ten_thousand_results_have_the_same_bits_everywhere(string operation, ulong checksum)
    {
        // Inputs outside an operation's domain are moved into it: a zero divisor becomes the raw
        // value 1, and a root gets its sign bit cleared. Unary operations ignore the second
        // number, which is drawn all the same so that x is the same for each operation.
        Func<Fix64, Fix64, Fix64> calculate = operation switch
        {
            "+" => (x, y) => x + y,
            "-" => (x, y) => x - y,
            "*" => (x, y) => x * y,
            "/" => (x, y) => x / NotZero(y),
            "%" => (x, y) => x % NotZero(y),
            "round" => (x, _) => Fix64.Round(x),
            "whole" => (x, _) => Raw((int)x),
            "sqrt" => (x, _) => Fix64.Sqrt(Raw(x.RawValue & long.MaxValue)),
            "sin" => (x, _) => Fix64.Sin(x),
            "cos" => (x, _) => Fix64.Cos(x),
            "atan2" => Fix64.Atan2,
            _ => throw new ArgumentException(operation),
        };
        var numbers = new Numbers();

        // This is evaluated lazily and must be enumerated only once, as a second pass would draw
        // further numbers.
        var results = Enumerable.Range(0, 10_000).Select(_ => calculate(Raw(numbers.Next()), Raw(numbers.Next())).RawValue);

        Assert.Equal(checksum, Checksum(results));

        static Fix64 NotZero(Fix64 y) => y == Fix64.Zero ? Raw(1) : y;
    }

    [Fact]
    public void Sine_table_has_the_same_bits_everywhere() =>
        Assert.Equal(0xA5622A2D9CABAA9B, Checksum(Fix64.SinLut.ToArray()));

    /// <summary>
    /// Angles are raw radians. One raw step short of a full turn still gives exactly 0.
    /// </summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(Fix64.PI_OVER_2, Fix64.ONE)]
    [InlineData(Fix64.PI, 0)]
    [InlineData(-Fix64.PI_OVER_2, -Fix64.ONE)]
    [InlineData(Fix64.PI_TIMES_2, 0)]
    [InlineData(-Fix64.PI_TIMES_2, 0)]
    [InlineData(Fix64.PI_TIMES_2 - 1, 0)]
    [InlineData(Fix64.ONE, 3614090360)]
    public void Sine(long angle, long expected) => Assert.Equal(expected, Fix64.Sin(Raw(angle)).RawValue);

    /// <summary>
    /// The arguments are y, then x. An x of raw 429495, just under 0.0001, counts as vertical, and
    /// the next larger one is calculated. The result is an approximation: for equal sides it is
    /// 0.7895, not the 0.7854 of pi / 4, and that too must stay the same.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(1, 0, Fix64.PI_OVER_2)]
    [InlineData(-1, 0, -Fix64.PI_OVER_2)]
    [InlineData(0, -Fix64.ONE, Fix64.PI)]
    [InlineData(Fix64.ONE, 429495, Fix64.PI_OVER_2)]
    [InlineData(Fix64.ONE, 429496, 6746089356)]
    [InlineData(Fix64.ONE, Fix64.ONE, 3391075651)]
    [InlineData(-Fix64.ONE, -Fix64.ONE, -10101962053)]
    public void Angle_of_a_vector(long y, long x, long expected) =>
        Assert.Equal(expected, Fix64.Atan2(Raw(y), Raw(x)).RawValue);

    /// <summary>
    /// Conversion to int cuts toward zero, except within 2^-12 of the next whole number away from
    /// zero: 4293918720 is 2^32 - 2^20 and gives 1, one raw step less gives 0.
    /// </summary>
    [Theory]
    [InlineData(4294967295, 1)]
    [InlineData(4293918720, 1)] // 2^-12 below 1
    [InlineData(4293918719, 0)]
    [InlineData(-4293918720, -1)]
    [InlineData(-4293918719, 0)]
    [InlineData(-1, 0)]
    [InlineData(5 * Fix64.ONE + 123, 5)]
    public void Values_just_below_a_whole_number_read_as_that_number(long raw, int expected) =>
        Assert.Equal(expected, (int)Raw(raw));

    [Fact]
    public void Halves_round_to_the_even_number() =>
        Assert.Equal([0, 2, 2, 0, -2], new[] { 0.5, 1.5, 2.5, -0.5, -1.5 }.Select(value => (int)Fix64.Round((Fix64)value)));

    [Fact]
    public void Quotients_round_to_the_nearest()
    {
        // 2^32 / 3 is 1431655765.33 and goes down; -2^33 / 3 is -2863311530.67 and goes away from
        // zero.
        Assert.Equal(1431655765, (Fix64.One / (Fix64)3).RawValue);
        Assert.Equal(-2863311531, ((Fix64)(-2) / (Fix64)3).RawValue);
        Assert.Throws<DivideByZeroException>(() => Fix64.One / Fix64.Zero);
    }

    [Fact]
    public void Square_root()
    {
        Assert.Equal(6074001000, Fix64.Sqrt((Fix64)2).RawValue);
        Assert.Equal(199032864766430, Fix64.Sqrt(Fix64.MaxValue).RawValue);
        Assert.Equal(182767537671024, Fix64.Sqrt(Raw(7777468493750635468)).RawValue); // the nearest ends in 5
        Assert.Throws<ArgumentOutOfRangeException>("x", () => Fix64.Sqrt(Raw(-1)));
    }

    /// <summary>
    /// Plain negation of the smallest long gives the same negative number again, so this value
    /// needs a case of its own.
    /// </summary>
    [Fact]
    public void Opposite_of_the_smallest_value_is_the_largest()
    {
        Assert.Equal(Fix64.MaxValue, -Fix64.MinValue);
        Assert.Equal(Fix64.MaxValue, Fix64.Abs(Fix64.MinValue));
    }

    /// <summary>
    /// The number of digits depends on what fits the 96 bits of a decimal. 7.99... with 28 decimals
    /// would need about 8.0e28, above 2^96 or 7.9e28, so it gets 27; the largest value has 10
    /// digits before the point and keeps 19 behind it.
    /// </summary>
    [Theory]
    [InlineData(6442450944, "1.5")]
    [InlineData(-3 * Fix64.ONE, "-3")]
    [InlineData(1, "0.0000000002328306436538696289")]
    [InlineData(8, "0.0000000018626451492309570312")] // a tie, to the even digit
    [InlineData(429496729, "0.0999999998603016138076782227")]
    [InlineData(34359738367, "7.999999999767169356346130371")]
    [InlineData(1202590842, "0.2799999997951090335845947266")]
    [InlineData(Fix64.MAX_VALUE, "2147483647.9999999997671693563")]
    [InlineData(Fix64.MIN_VALUE, "-2147483648")]
    public void Text_has_all_digits_of_a_decimal(long raw, string expected) => Assert.Equal(expected, Raw(raw).ToString());

    [Fact]
    public void Constants_and_conversions_agree_with_the_other_peers()
    {
        Assert.Equal(1367130551, Fix64.PiInv.RawValue);
        Assert.Equal(2734261102, Fix64.PiOver2Inv.RawValue);
        Assert.Equal(562946081331096, Fix64.LutInterval.RawValue);
        // 0.28 * 2^32 is 1202590842.88, so the conversion cuts and does not round.
        Assert.Equal(1202590842, ((Fix64)0.28m).RawValue);
        Assert.Equal(-6442450944, ((Fix64)(-1.5f)).RawValue);
    }

    [Fact]
    public void Json_holds_the_raw_value_as_text()
    {
        Assert.Equal("\"4294967296\"", JsonSerializer.Serialize(Fix64.One));
        Assert.Equal("null", JsonSerializer.Serialize<Fix64?>(null));
        // Spaces around the text are accepted. A bare JSON number is read as zero, whatever its
        // value.
        Assert.Equal([Half, Fix64.Zero, -Fix64.One], JsonSerializer.Deserialize<Fix64[]>("""[" 2147483648 ", 7, "-4294967296"]""")!);
        Assert.Throws<FormatException>(() => JsonSerializer.Deserialize<Fix64>("\"1.5\""));
    }

    /// <summary>
    /// FNV-1a, but taking 64 bits per step instead of one byte. The order of the values counts.
    /// </summary>
    static ulong Checksum(IEnumerable<long> values) =>
        values.Aggregate(0xCBF29CE484222325, (sum, value) => (sum ^ (ulong)value) * 0x100000001B3);

    /// <summary>Fixed numbers of all magnitudes and both signs.</summary>
    sealed class Numbers
    {
        ulong _state;

        /// <summary>
        /// The first draw gives the bits and the low six bits of the second a shift of 0 to 63,
        /// which keeps the sign and spreads the magnitudes.
        /// </summary>
        public long Next() => (long)Mixed() >> (int)(Mixed() & 63);

        /// <summary>
        /// This is SplitMix64 starting from state 0, so every instance yields the same sequence.
        /// Changing a constant or the number of draws invalidates the checksums.
        /// </summary>
        ulong Mixed()
        {
            _state += 0x9E3779B97F4A7C15;
            var mixed = (_state ^ (_state >> 30)) * 0xBF58476D1CE4E5B9;
            mixed = (mixed ^ (mixed >> 27)) * 0x94D049BB133111EB;
            return mixed ^ (mixed >> 31);
        }
    }
}
