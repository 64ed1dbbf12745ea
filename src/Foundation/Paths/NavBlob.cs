namespace Skarn.Foundation;

/// <summary>Arrays in the nav-mesh blob: a count, then the entries.</summary>
static class NavBlob
{
    public static int ReadCount(this BinaryReader reader, int entrySize) => CheckCount(reader, reader.ReadInt32(), entrySize);

    /// <summary>For arrays that are left out by a count of 0 or less.</summary>
    public static int ReadCountOrNone(this BinaryReader reader, int entrySize) =>
        CheckCount(reader, Math.Max(reader.ReadInt32(), 0), entrySize);

    /// <summary>Refuses a count that the rest of the data cannot hold, before anything of that size is allocated.</summary>
    static int CheckCount(BinaryReader reader, int count, int entrySize)
    {
        var rest = reader.BaseStream.Length - reader.BaseStream.Position;
        if (count < 0 || (long)count * entrySize > rest) throw new InvalidDataException($"{count} entries in {rest} bytes");
        return count;
    }

    public static int[] ReadInts(this BinaryReader reader, int count)
    {
        var values = new int[count];
        for (var i = 0; i < count; i++) values[i] = reader.ReadInt32();
        return values;
    }

    public static NavVec3[] ReadPoints(this BinaryReader reader, int count)
    {
        var points = new NavVec3[count];
        for (var i = 0; i < count; i++) points[i] = NavVec3.Deserialize(reader);
        return points;
    }

    public static void WriteInts(this BinaryWriter writer, int[] values)
    {
        writer.Write(values.Length);
        foreach (var value in values) writer.Write(value);
    }

    public static void WritePoints(this BinaryWriter writer, NavVec3[] points)
    {
        writer.Write(points.Length);
        foreach (var point in points) point.Serialize(writer);
    }
}
