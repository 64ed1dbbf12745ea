namespace Skarn.Foundation;

/// <summary>A point of the navigation mesh. Its plane operations use x and z only; y is the height.</summary>
public struct NavVec3(Fix64 _x, Fix64 _y, Fix64 _z) : IEquatable<NavVec3>
{
    internal const int Size = 3 * sizeof(long);

    public Fix64 x = _x, y = _y, z = _z;

    public static bool operator ==(NavVec3 a, NavVec3 b) => a.x == b.x && a.y == b.y && a.z == b.z;
    public static bool operator !=(NavVec3 a, NavVec3 b) => !(a == b);

    public readonly bool Equals(NavVec3 other) => this == other;
    public override readonly bool Equals(object? obj) => obj is NavVec3 other && this == other;
    public override readonly int GetHashCode() => (x + y + z).GetHashCode();

    public readonly NavVec3 clone() => this;

    public static Fix64 DistAZSquare(NavVec3 start, NavVec3 end)
    {
        Fix64 dx = end.x - start.x, dz = end.z - start.z;
        return dx * dx + dz * dz;
    }

    /// <summary>The unit vector from start to end; zero where both are the same place.</summary>
    public static NavVec3 NormalAZ(NavVec3 start, NavVec3 end)
    {
        var distance = Fix64.Sqrt(DistAZSquare(start, end));
        if (distance == Fix64.Zero) return default;
        return new((end.x - start.x) / distance, Fix64.Zero, (end.z - start.z) / distance);
    }

    public static Fix64 cross(NavVec3 p0, NavVec3 p1, NavVec3 p2) =>
        (p1.x - p0.x) * (p2.z - p0.z) - (p2.x - p0.x) * (p1.z - p0.z);

    /// <summary>The angle between two directions in radians, positive from +x toward +z.</summary>
    public static Fix64 Angle(NavVec3 start, NavVec3 end) =>
        Fix64.Atan2(start.x * end.z - end.x * start.z, start.x * end.x + start.z * end.z);

    /// <summary>The point at a distance from start toward end, but not beyond end.</summary>
    public static NavVec3 Border(NavVec3 start, NavVec3 end, Fix64 dist)
    {
        if (DistAZSquare(start, end) < dist * dist) return end;
        var normal = NormalAZ(start, end);
        return new(start.x + normal.x * dist, start.y, start.z + normal.z * dist);
    }

    /// <summary>The squared distance to the infinite line through two points, and the foot of the perpendicular on it.</summary>
    public static Fix64 SquareDistAZAndDropPointToLine(NavVec3 pos, NavVec3 pos0, NavVec3 pos1, out NavVec3 drop)
    {
        Fix64 lineX = pos1.x - pos0.x, lineZ = pos1.z - pos0.z;
        var square = DistAZSquare(pos0, pos1);
        // An edge without length is a point.
        var t = square == Fix64.Zero ? Fix64.Zero : ((pos.x - pos0.x) * lineX + (pos.z - pos0.z) * lineZ) / square;
        drop = new(pos0.x + t * lineX, Fix64.Zero, pos0.z + t * lineZ);
        return DistAZSquare(drop, pos);
    }

    internal static NavVec3 Deserialize(BinaryReader reader) =>
        new(Fix64.Deserialize(reader), Fix64.Deserialize(reader), Fix64.Deserialize(reader));

    internal readonly void Serialize(BinaryWriter writer)
    {
        writer.Write(x.RawValue);
        writer.Write(y.RawValue);
        writer.Write(z.RawValue);
    }
}
