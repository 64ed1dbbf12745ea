/*
 * Packs two 32-bit numbers into one long or a text such as 3-7, and reads both forms back. The
 * upper half of the long is the ident, the lower half the serial.
 */
using System.Globalization;
using System.Text.Json.Serialization;

namespace Skarn.Foundation;

/// <summary>Names one object; the serial tells successive users of one ident apart.</summary>
[JsonConverter(typeof(ObjectIDConvert))]
public readonly record struct ObjectID(uint Ident, uint Serial)
{
    public static readonly ObjectID Null;

    /// <summary>
    /// 12884901895 is 3 * 2^32 + 7 and gives 3-7.
    /// </summary>
    public ObjectID(long key) : this((uint)(key >> 32), (uint)key) { }

    public bool IsNull => this == Null;

    public static explicit operator long(ObjectID id) => (long)id.Ident << 32 | id.Serial;

    public static ObjectID Parse(string text)
    {
        var parts = text.Split('-');
        if (parts.Length != 2) throw new FormatException("format not match, x-x, " + text);
        return new(ParsePart(parts[0]), ParsePart(parts[1]));
    }

    static uint ParsePart(string text) => uint.Parse(text, NumberStyles.Integer, CultureInfo.InvariantCulture);

    /// <summary>
    /// 3-7 and 7-3 share the hash 4; equality still tells them apart.
    /// </summary>
    public override int GetHashCode() => (int)(Ident ^ Serial);

    public override string ToString() => $"{Ident}-{Serial}";
}
