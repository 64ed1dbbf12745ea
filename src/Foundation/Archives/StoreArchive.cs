/*
 * Writes values one after the other into an array that Take enlarges when needed. The position is
 * also the length, so a message is built by seeking to 0, writing, and then reading GetLength
 * bytes of GetData. Write methods return true or throw; only Seek can return false. The forms
 * match the read methods of LoadArchive.
 */
using System.Buffers.Binary;
using System.Text;

namespace Skarn.Foundation;

/// <summary>Writes the little-endian forms of messages and files into a buffer of its own that grows. Keep one for each stream and seek to 0 before a message.</summary>
public sealed class StoreArchive(int size)
{
    byte[] m_pData = new byte[size];
    int m_nPosition;

    /// <summary>The whole buffer; only the first <see cref="GetLength"/> bytes count.</summary>
    public byte[] GetData() => m_pData;

    /// <summary>The write position, which is also the length written.</summary>
    public int GetLength() => m_nPosition;

    public bool Seek(int pos)
    {
        // Seeking back also cuts the length, since both are one number. Seeking forward counts
        // bytes that are already in the buffer, whatever they hold.
        if (pos < 0 || pos > m_pData.Length) return false;
        m_nPosition = pos;
        return true;
    }

    public bool WriteBoolean(bool value) => WriteInt8(value ? (byte)1 : (byte)0);

    public bool WriteInt8(byte value)
    {
        Take(1)[0] = value;
        return true;
    }

    public bool WriteInt16(short value)
    {
        BinaryPrimitives.WriteInt16LittleEndian(Take(2), value);
        return true;
    }

    public bool WriteInt32(int value)
    {
        BinaryPrimitives.WriteInt32LittleEndian(Take(4), value);
        return true;
    }

    public bool WriteInt64(long value)
    {
        BinaryPrimitives.WriteInt64LittleEndian(Take(8), value);
        return true;
    }

    /// <summary>
    /// The bits go out as an integer, so 1.0f becomes 0x3F800000, stored as 00 00 80 3F.
    /// </summary>
    public bool WriteFloat(float value) => WriteInt32(BitConverter.SingleToInt32Bits(value));

    public bool WriteDouble(double value) => WriteInt64(BitConverter.DoubleToInt64Bits(value));

    public bool WriteString(string text)
    {
        // The prefix counts UTF-8 bytes, not characters: "é" has one character but takes 4 + 2
        // bytes.
        var count = Encoding.UTF8.GetByteCount(text);
        var bytes = Take(4 + count);
        BinaryPrimitives.WriteInt32LittleEndian(bytes, count);
        Encoding.UTF8.GetBytes(text, bytes[4..]);
        return true;
    }

    public bool WriteBinary(byte[] bytes, int start, int count)
    {
        // Slicing the source first means that a bad range throws before anything has been reserved
        // in the target.
        var source = bytes.AsSpan(start, count);
        var target = Take(4 + count);
        BinaryPrimitives.WriteInt32LittleEndian(target, count);
        source.CopyTo(target[4..]);
        return true;
    }

    public bool WriteObject(ObjectID id) => WriteInt32((int)id.Ident) && WriteInt32((int)id.Serial);

    /// <summary>Whole units only: fractions are lost.</summary>
    public bool WritePoint3(Point3 point) => WriteInt32(point.x) && WriteInt32(point.y) && WriteInt32(point.z);

    public bool WriteVarData(VarData value)
    {
        // The type goes first, because ReadVarData chooses how to read the rest by this byte.
        WriteInt8((byte)value.nType);
        return value.nType switch
        {
            VarType.Boolean => WriteBoolean((bool)value),
            VarType.Int8 => WriteInt8((byte)value),
            VarType.Int16 => WriteInt16((short)value),
            VarType.Int32 => WriteInt32((int)value),
            VarType.Int64 => WriteInt64((long)value),
            VarType.Float => WriteFloat((float)value),
            VarType.Double => WriteDouble((double)value),
            VarType.String => WriteString((string)value),
            VarType.Object => WriteObject((ObjectID)value),
            VarType.Point3 => WritePoint3((Point3)value),
            _ => throw new InvalidOperationException("write vardata failed, invalide var type"),
        };
    }

    public bool WriteVarList(VarList list)
    {
        WriteInt16((short)list.Count);
        for (var index = 0; index < list.Count; index++) WriteVarData(list.GetVarData(index));
        return true;
    }

    Span<byte> Take(int count)
    {
        // A position beyond the int range throws here instead of wrapping.
        var need = checked(m_nPosition + count);
        // Doubles the buffer, but takes at least what is needed: 8 bytes with 6 used and 4 more
        // grow to 16, and an empty buffer grows to exactly the need. Resizing replaces the array,
        // so fetch GetData after the last write.
        if (need > m_pData.Length) Array.Resize(ref m_pData, (int)Math.Clamp(2L * m_pData.Length, need, Array.MaxLength));
        var bytes = m_pData.AsSpan(m_nPosition, count);
        m_nPosition = need;
        return bytes;
    }
}
