/*
 * Stores a value as a tag plus one of two fields: texts and byte arrays in the reference,
 * everything else in the point. The constructors and implicit operators pack a value, and the
 * explicit operators look at the tag to decide how to unpack or convert it. WholeNumber serves the
 * four whole-number conversions, Text the string forms. Equality and hash code also go by the tag,
 * so a new kind has to be considered in each of these switches.
 */
using System.Globalization;
using System.Runtime.CompilerServices;

namespace Skarn.Foundation;

/// <summary>
/// One typed value: an attribute, a record cell, an entry of a list.
/// Reading it as another kind converts, and gives that kind's zero value where nothing fits; it never fails.
/// </summary>
public readonly struct VarData : IEquatable<VarData>
{
    /// <summary>
    /// The default of the struct: Unknown is 0, so fresh array entries and unset fields are Null as
    /// well.
    /// </summary>
    public static readonly VarData Null;

    public readonly VarType nType;

    readonly object? reference;         // the text or the byte array

    // Every other kind sits in the first coordinate: whole numbers and ids as they are, both floating kinds as the bits of a double.
    readonly Point3 point;

    public VarData(bool value) : this(VarType.Boolean, value ? 1 : 0) { }
    public VarData(byte value) : this(VarType.Int8, value) { }
    public VarData(short value) : this(VarType.Int16, value) { }
    public VarData(int value) : this(VarType.Int32, value) { }
    public VarData(long value) : this(VarType.Int64, value) { }
    /// <summary>
    /// Widening a float to double is exact, so 1.5f comes back as 1.5f, and Real can read both
    /// floating kinds alike.
    /// </summary>
    public VarData(float value) : this(VarType.Float, BitConverter.DoubleToInt64Bits(value)) { }
    public VarData(double value) : this(VarType.Double, BitConverter.DoubleToInt64Bits(value)) { }
    public VarData(ObjectID value) : this(VarType.Object, (long)value) { }

    /// <summary>
    /// An absent text becomes an empty one here. To keep it absent, use the constructor that takes
    /// a tag and an object.
    /// </summary>
    public VarData(string? value) : this(VarType.String, value ?? "") { }

    /// <summary>Keeps a copy; copies of this value then share it.</summary>
    public VarData(byte[] value) : this(VarType.Binary, value.Clone()) { }

    public VarData(Point3 value)
    {
        nType = VarType.Point3;
        point = value;
    }

    /// <summary>The zero value of a kind.</summary>
    public VarData(VarType type)
    {
        // The point stays all zero, which reads as 0, false or 0.0, whichever the tag asks for.
        nType = type;
        reference = type == VarType.String ? "" : null;
    }

    /// <summary>Takes a value of the tag's own kind as it is: an absent text stays absent, an array is not copied.</summary>
    public VarData(VarType type, object? value)
    {
        // These three go into the reference untouched. A null under a number's tag leaves the
        // point at zero and so gives that kind's zero value.
        if (value is null or string or byte[])
        {
            reference = value;
        }
        else
        {
            // Each arm packs through an implicit operator. An object of another type, such as a
            // uint, turns into Null and ends as an empty value under the given tag.
            this = value switch
            {
                bool flag => flag,
                byte number => number,
                short number => number,
                int number => number,
                long number => number,
                float number => number,
                double number => number,
                ObjectID id => id,
                Point3 place => place,
                _ => Null,
            };
        }
        // Replaces the tag without converting the content. An int 3 tagged Int64 still reads as 3,
        // but tagged Double its bits would be read as a double next to 0.
        nType = type;
    }

    /// <summary>
    /// Takes the number as the raw content of the first coordinate, without scaling, so RawValue
    /// gives back the same 64 bits.
    /// </summary>
    VarData(VarType type, long number)
    {
        nType = type;
        point.mx = new Fix64(number);
    }

    public static implicit operator VarData(bool value) => new(value);
    public static implicit operator VarData(byte value) => new(value);
    public static implicit operator VarData(short value) => new(value);
    public static implicit operator VarData(int value) => new(value);
    public static implicit operator VarData(long value) => new(value);
    public static implicit operator VarData(float value) => new(value);
    public static implicit operator VarData(double value) => new(value);
    public static implicit operator VarData(string? value) => new(value);
    public static implicit operator VarData(ObjectID value) => new(value);
    public static implicit operator VarData(Point3 value) => new(value);

    public bool IsNull => nType == VarType.Unknown;

    long Number => point.mx.RawValue;

    double Real => BitConverter.Int64BitsToDouble(Number);

    /// <summary>
    /// A number is true when it is not 0, but a text must spell out the word: the number 1 gives
    /// true, the text "1" false. Unknown and Binary fall to the last arm, where their number is 0.
    /// </summary>
    public static explicit operator bool(VarData value) => value.nType switch
    {
        VarType.Float or VarType.Double => value.Real != 0,
        VarType.String => bool.TryParse((string?)value.reference, out var flag) && flag,
        VarType.Object or VarType.Point3 => false,
        _ => value.Number != 0,
    };

    /// <summary>
    /// What does not fit becomes 0 instead of being cut off: 300 read as a byte is outside 0 to 255
    /// and gives 0, not 44.
    /// </summary>
    public static explicit operator byte(VarData value) => (byte)value.WholeNumber(byte.MinValue, byte.MaxValue);
    public static explicit operator short(VarData value) => (short)value.WholeNumber(short.MinValue, short.MaxValue);
    public static explicit operator int(VarData value) => (int)value.WholeNumber(int.MinValue, int.MaxValue);
    public static explicit operator long(VarData value) => value.WholeNumber(long.MinValue, long.MaxValue);

    long WholeNumber(long least, long most)
    {
        // Reals are rounded, so 2.5 gives 2 and 3.5 gives 4. A text must be a whole number: "12"
        // gives 12, but "2.5" does not parse and gives 0.
        var number = nType switch
        {
            VarType.Float or VarType.Double => Round(Real),
            VarType.String => long.TryParse((string?)reference, NumberStyles.Integer, CultureInfo.InvariantCulture, out var parsed) ? parsed : 0,
            VarType.Object or VarType.Point3 => 0,
            _ => Number,
        };
        return number >= least && number <= most ? number : 0;
    }

    /// <summary>Halves go to the even number; 0 for what no 64-bit number holds.</summary>
    static long Round(double value)
    {
        // This is 2 to the power of 63, one more than the largest long. A double cannot hold that
        // largest long exactly, hence the strict comparison above and the inclusive one below. NaN
        // fails both and gives 0.
        const double limit = 9223372036854775808;
        var rounded = Math.Round(value);
        return rounded is >= -limit and < limit ? (long)rounded : 0;
    }

    /// <summary>
    /// Only parsed text is checked for being finite: "1e999" gives 0, while a stored infinity stays
    /// one.
    /// </summary>
    public static explicit operator float(VarData value) => value.nType switch
    {
        VarType.Float or VarType.Double => (float)value.Real,
        VarType.String => float.TryParse((string?)value.reference, NumberStyles.Float, CultureInfo.InvariantCulture, out var parsed) && float.IsFinite(parsed) ? parsed : 0,
        VarType.Object or VarType.Point3 => 0,
        _ => value.Number,
    };

    /// <summary>
    /// Whole numbers beyond 2 to the power of 53 may lose their last digits: 9007199254740993 reads
    /// as 9007199254740992.
    /// </summary>
    public static explicit operator double(VarData value) => value.nType switch
    {
        VarType.Float or VarType.Double => value.Real,
        VarType.String => double.TryParse((string?)value.reference, NumberStyles.Float, CultureInfo.InvariantCulture, out var parsed) && double.IsFinite(parsed) ? parsed : 0,
        VarType.Object or VarType.Point3 => 0,
        _ => value.Number,
    };

    /// <summary>Absent only where an absent text was stored on purpose.</summary>
    public static explicit operator string(VarData value) => value.nType == VarType.String ? (string)value.reference! : value.Text ?? "";

    /// <summary>
    /// No number or text turns into an id: an Int64 with the same 64 bits still gives
    /// ObjectID.Null.
    /// </summary>
    public static explicit operator ObjectID(VarData value) => value.nType == VarType.Object ? new(value.Number) : ObjectID.Null;

    /// <summary>
    /// Hands out the stored array, not a copy, so writing to it changes all copies of this value.
    /// </summary>
    public static explicit operator byte[]?(VarData value) => value.reference as byte[];

    public static explicit operator Point3(VarData value) => value.nType == VarType.Point3 ? value.point : default;

    /// <summary>The text form, or none when there is no value.</summary>
    string? Text => nType switch
    {
        VarType.Boolean => Number != 0 ? bool.TrueString : bool.FalseString,
        VarType.Int8 or VarType.Int16 or VarType.Int32 or VarType.Int64 => Number.ToString(CultureInfo.InvariantCulture),
        VarType.Float => ((float)Real).ToString("G7", CultureInfo.InvariantCulture),
        VarType.Double => Real.ToString("G15", CultureInfo.InvariantCulture),
        VarType.Object => new ObjectID(Number).ToString(),
        VarType.Point3 => point.ToString(),
        VarType.Binary when reference != null => "byte[]",
        _ => reference as string,
    };

    /// <summary>
    /// An absent text and an absent byte array show as "null" too, where the conversion to string
    /// gives null for the first and "" for the second.
    /// </summary>
    public override string ToString() => Text ?? "null";

    /// <summary>
    /// Kinds must match before contents count: Int32 1 and Int64 1 differ. Byte arrays are compared
    /// by identity, so two values built from the same array by the copying constructor are unequal,
    /// while copies of one value are equal.
    /// </summary>
    public static bool operator ==(VarData left, VarData right) => left.nType == right.nType && left.nType switch
    {
        VarType.Unknown => true,
        VarType.Float or VarType.Double => left.Real == right.Real,
        VarType.String => (string?)left.reference == (string?)right.reference,
        VarType.Binary => left.reference == right.reference,
        VarType.Point3 => left.point == right.point,
        VarType.Boolean or VarType.Int8 or VarType.Int16 or VarType.Int32 or VarType.Int64 or VarType.Object => left.Number == right.Number,
        _ => false,
    };

    public static bool operator !=(VarData left, VarData right) => !(left == right);

    public bool Equals(VarData other) => this == other;

    public override bool Equals(object? obj) => obj is VarData other && this == other;

    /// <summary>
    /// Hashes the same part that == compares, and must keep doing so for equal values to meet in a
    /// dictionary. The tag is left out, so Int32 1 and Int64 1 share a hash without being equal.
    /// </summary>
    public override int GetHashCode() => nType switch
    {
        VarType.Float or VarType.Double => Real.GetHashCode(),
        VarType.String => reference?.GetHashCode() ?? 0,
        VarType.Binary => RuntimeHelpers.GetHashCode(reference),
        VarType.Point3 => point.GetHashCode(),
        _ => Number.GetHashCode(),      // for an id that is ident XOR serial
    };
}
