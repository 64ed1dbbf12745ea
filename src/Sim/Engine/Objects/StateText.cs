/*
 * Collects text in one growing byte buffer, of which only the first length bytes count. Each Line
 * chains Append calls; an Append reserves room, writes there and moves length on. Clear keeps the
 * buffer and the cached fractions, so a reused instance hardly allocates.
 */
using System.Buffers.Text;
using System.Security.Cryptography;
using System.Text;

namespace Skarn.Sim;

/// <summary>
/// The state as text, which the digests are made of: every character counts.
/// PERF: kept as UTF-8, since a replay digests the whole battle after each frame (EngineBenchmarks).
/// </summary>
sealed class StateText
{
    const int LongestNumber = 32;

    byte[] bytes = new byte[1024];
    int length;

    /// <summary>
    /// A view of the buffer, to be read before the next Append or Clear.
    /// </summary>
    public ReadOnlySpan<byte> Bytes => bytes.AsSpan(0, length);

    public void Clear() => length = 0;

    // A line is a name with its colon, and the value.
    public StateText Line(ReadOnlySpan<byte> name, int value) => Append(name).Append(value).EndLine();

    public StateText Line(ReadOnlySpan<byte> name, bool value) => Append(name).Append(value ? "True\n"u8 : "False\n"u8);

    public StateText Line(ReadOnlySpan<byte> name, string? value) => Append(name).Append(value).EndLine();

    /// <summary>
    /// A value without a name, such as a combination of flags, leaves the text after the colon
    /// empty.
    /// </summary>
    public StateText Line<T>(ReadOnlySpan<byte> name, T value) where T : struct, Enum => Line(name, Enum.GetName(value));

    public StateText Line(ReadOnlySpan<byte> name, ObjectID value) => Append(name).Append(value).EndLine();

    public StateText Line(ReadOnlySpan<byte> name, Fix64 value) => Append(name).Append(value).EndLine();

    public StateText Line(ReadOnlySpan<byte> name, Point value) => Append(name).Append(value.mx).Append(","u8).Append(value.my).EndLine();

    public StateText Line(ReadOnlySpan<byte> name, Point3 value) =>
        Append(name).Append(value.mx).Append(","u8).Append(value.my).Append(","u8).Append(value.mz).EndLine();

    public StateText EndLine()
    {
        Reserve(1)[0] = (byte)'\n';
        length++;
        return this;
    }

    public StateText Append(ReadOnlySpan<byte> text)
    {
        text.CopyTo(Reserve(text.Length));
        length += text.Length;
        return this;
    }

    public StateText Append(string? text)
    {
        length += Encoding.UTF8.GetBytes(text, Reserve(Encoding.UTF8.GetMaxByteCount(text?.Length ?? 0)));
        return this;
    }

    public StateText Append(ObjectID value) => Append(value.Ident).Append("-"u8).Append(value.Serial);

    StateText Append(long value)
    {
        // A long takes at most 20 characters, so this cannot run out of room.
        Utf8Formatter.TryFormat(value, Reserve(LongestNumber), out var written);
        length += written;
        return this;
    }

    /// <summary>
    /// With the low 32 bits zero there is no fraction, and the shift keeps the sign. Zero goes this
    /// way too, so it never meets an unused cache entry, whose raw is 0 and whose text is null.
    /// </summary>
    StateText Append(Fix64 value) => (uint)value.RawValue == 0 ? Append(value.RawValue >> Fix64.FRACTIONAL_PLACES) : Append(Digits(value));

    // Most fractions are those of the frame before.
    (long raw, byte[] text)[]? fractions;

    byte[] Digits(Fix64 value)
    {
        fractions ??= new (long, byte[])[4096];
        // The top 12 of 32 bits give a place from 0 to 4095. Values that share one replace each
        // other, which costs time but never changes the text.
        ref var fraction = ref fractions[(uint)(value.GetHashCode() * 0x9E3779B1) >> 20];
        if (fraction.raw != value.RawValue) fraction = (value.RawValue, Encoding.UTF8.GetBytes(value.ToString()));
        return fraction.text;
    }

    Span<byte> Reserve(int count)
    {
        // With 1000 of 1024 bytes used, asking for 100 doubles the buffer to 2048; a request
        // beyond the double gets just what it needs. The caller must add what it wrote to length.
        if (bytes.Length - length < count) Array.Resize(ref bytes, Math.Max(bytes.Length * 2, length + count));
        return bytes.AsSpan(length);
    }

    public string Md5()
    {
        Span<byte> hash = stackalloc byte[MD5.HashSizeInBytes];
        MD5.HashData(Bytes, hash);
        return Convert.ToHexStringLower(hash);
    }

    public override string ToString() => Encoding.UTF8.GetString(Bytes);
}
