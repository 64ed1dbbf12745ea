/*
 * Reads numbers, strings and tagged values one after the other from a range of a byte array that
 * it does not copy. The read methods get their bytes through Take, which checks the range and
 * moves the position on, so values must be read in the order in which StoreArchive wrote them.
 * SetData points the same reader at other bytes.
 */
using System.Buffers.Binary;
using System.Text;

namespace Skarn.Foundation;

/// <summary>Reads the little-endian forms of messages and files in place. Whatever does not fit the bytes fails; nothing is reserved on the word of a count.</summary>
public sealed class LoadArchive
{
    byte[] m_pData = [];
    int m_nLength;          // where the readable range ends
    int m_nPosition;

    public LoadArchive() { }

    public LoadArchive(byte[] data, int start, int len) => SetData(data, start, len);

    public bool SetData(byte[] data, int start, int len)
    {
        // Compared by subtraction, because start + len could overflow. A refused range leaves the
        // former one in place.
        if (start < 0 || len < 0 || len > data.Length - start) throw OutOfRange();
        m_pData = data;
        m_nPosition = start;
        m_nLength = start + len;
        return true;
    }

    public int GetPosition() => m_nPosition;

    public int GetRemain() => m_nLength - m_nPosition;

    public void IncPosi(int n) => Take(n);

    public bool ReadBoolean() => ReadInt8() != 0;
    public byte ReadInt8() => Take(1)[0];
    public short ReadInt16() => BinaryPrimitives.ReadInt16LittleEndian(Take(2));
    public int ReadInt32() => BinaryPrimitives.ReadInt32LittleEndian(Take(4));
    public long ReadInt64() => BinaryPrimitives.ReadInt64LittleEndian(Take(8));
    public float ReadFloat() => BinaryPrimitives.ReadSingleLittleEndian(Take(4));
    public double ReadDouble() => BinaryPrimitives.ReadDoubleLittleEndian(Take(8));
    /// <summary>
    /// The inner ReadInt32 runs first and moves past the length, so the outer Take begins at the
    /// text. The length counts bytes, not characters.
    /// </summary>
    public string ReadString() => Encoding.UTF8.GetString(Take(ReadInt32()));
    public byte[] ReadBinary() => Take(ReadInt32()).ToArray();
    public byte[] ReadRest() => Take(GetRemain()).ToArray();
    /// <summary>
    /// Arguments are evaluated from left to right, which makes the first four bytes Ident and the
    /// next four Serial.
    /// </summary>
    public ObjectID ReadObject() => new((uint)ReadInt32(), (uint)ReadInt32());
    public Point3 ReadPoint3() => new(ReadInt32(), ReadInt32(), ReadInt32());

    public VarData ReadVarData()
    {
        var type = (VarType)ReadInt8();
        return type switch
        {
            VarType.Boolean => ReadBoolean(),
            VarType.Int8 => ReadInt8(),
            VarType.Int16 => ReadInt16(),
            VarType.Int32 => ReadInt32(),
            VarType.Int64 => ReadInt64(),
            VarType.Float => ReadFloat(),
            VarType.Double => ReadDouble(),
            VarType.String => ReadString(),
            VarType.Object => ReadObject(),
            VarType.Binary => new(type, ReadBinary()),
            VarType.Point3 => ReadPoint3(),
            _ => throw new InvalidDataException("read vardata failed, var type failed."),
        };
    }

    /// <summary>A pooled list, which the caller releases.</summary>
    public VarList ReadVarList()
    {
        var count = ReadInt16();
        var list = VarList.Create(count) ?? throw new InvalidDataException("read varlist failed, illegal count." + count);
        for (var index = 0; index < count; index++) list.Set(index, ReadVarData());
        return list;
    }

    ReadOnlySpan<byte> Take(int count)
    {
        // Also stops negative lengths that come from the data. The position has not moved yet when
        // this throws.
        if (count < 0 || count > GetRemain()) throw OutOfRange();
        // A view into the array, not a copy; ReadBinary and ReadRest therefore copy before they
        // give bytes away.
        var bytes = m_pData.AsSpan(m_nPosition, count);
        m_nPosition += count;
        return bytes;
    }

    static InvalidDataException OutOfRange() => new("out of range");
}
