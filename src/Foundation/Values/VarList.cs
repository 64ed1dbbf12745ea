using System.Runtime.InteropServices;

namespace Skarn.Foundation;

/// <summary>
/// Ordered typed values: the row of a record, the arguments of a message.
/// Who gets a list from <see cref="Create"/> or <see cref="Clone"/> releases it once; who gets one as an argument copies what it keeps.
/// </summary>
public sealed class VarList
{
    public static readonly VarList Empty = new();

    /// <summary>True while the list lies in a pool. Only for the debugger.</summary>
    public bool released;

    readonly List<VarData> m_Values;

    /// <summary>An empty list outside the pools, to be grown.</summary>
    public VarList() => m_Values = [];

    internal VarList(int count)
    {
        m_Values = new(count);
        CollectionsMarshal.SetCount(m_Values, count);
    }

    /// <summary>The values as a list from the pool: whoever asks for it releases it.</summary>
    public static VarList Of(params ReadOnlySpan<VarData> values)
    {
        if (values.IsEmpty) return Empty;
        var list = Create(values.Length);
        for (var i = 0; i < values.Length; i++) list.Set(i, values[i]);
        return list;
    }

    /// <summary>
    /// A list of 0 to 127 entries from this thread's pool; no list for other counts.
    /// The entries may be those of an earlier user: set every one.
    /// </summary>
    public static VarList Create(int count) => VarListFactory.get(count)!;

    public void Release()
    {
        if (this != Empty) VarListFactory.release(this);
    }

    public VarList Clone()
    {
        if (this == Empty) return this;
        var copy = Create(Count) ?? throw new InvalidOperationException($"A list of {Count} entries is too long to be cloned.");
        copy.Set(0, this, 0, 0);
        return copy;
    }

    public int Count => m_Values.Count;

    public VarType GetType(int index) => m_Values[index].nType;

    public VarData GetVarData(int index) => m_Values[index];
    public bool GetBoolean(int index) => (bool)m_Values[index];
    public byte GetInt8(int index) => (byte)m_Values[index];
    public short GetInt16(int index) => (short)m_Values[index];
    public int GetInt32(int index) => (int)m_Values[index];
    public long GetInt64(int index) => (long)m_Values[index];
    public float GetFloat(int index) => (float)m_Values[index];
    public double GetDouble(int index) => (double)m_Values[index];
    public string GetString(int index) => (string)m_Values[index];
    public ObjectID GetObject(int index) => (ObjectID)m_Values[index];
    public byte[]? GetBinary(int index) => (byte[]?)m_Values[index];
    public Point3 GetPoint3(int index) => (Point3)m_Values[index];

    public void Set(int index, VarData value) => m_Values[index] = value;
    public void SetBoolean(int index, bool value) => m_Values[index] = value;
    public void SetInt8(int index, byte value) => m_Values[index] = value;
    public void SetInt16(int index, short value) => m_Values[index] = value;
    public void SetInt32(int index, int value) => m_Values[index] = value;
    public void SetInt64(int index, long value) => m_Values[index] = value;
    public void SetFloat(int index, float value) => m_Values[index] = value;
    public void SetDouble(int index, double value) => m_Values[index] = value;
    public void SetString(int index, string? value) => m_Values[index] = new(VarType.String, value);
    public void SetObject(int index, ObjectID value) => m_Values[index] = value;
    public void SetBinary(int index, byte[]? value) => m_Values[index] = new(VarType.Binary, value);
    public void SetPoint3(int index, Point3 value) => m_Values[index] = value;

    /// <summary>Copies entries of <paramref name="src"/> over existing ones; a count of 0 means all from <paramref name="begin"/> on.</summary>
    public void Set(int index, VarList src, int begin, int count)
    {
        var source = CollectionsMarshal.AsSpan(src.m_Values)[Math.Max(begin, 0)..];
        if (count != 0) source = source[..count];
        source.CopyTo(CollectionsMarshal.AsSpan(m_Values).Slice(index, source.Length));
    }

    public void Add(VarData value) => m_Values.Add(value);
    public void AddBoolean(bool value) => m_Values.Add(value);
    public void AddInt8(byte value) => m_Values.Add(value);
    public void AddInt32(int value) => m_Values.Add(value);
    public void AddInt64(long value) => m_Values.Add(value);
    public void AddFloat(float value) => m_Values.Add(value);
    public void AddDouble(double value) => m_Values.Add(value);
    public void AddString(string? value) => m_Values.Add(new(VarType.String, value));

    public override string ToString() => string.Join(',', m_Values);
}
