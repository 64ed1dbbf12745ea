namespace Skarn.Foundation;

/// <summary>A rectangle on the floor: left to right along x, top to bottom along z.</summary>
public struct NavRect : IEquatable<NavRect>
{
    public Fix64 left, right, top, bottom;

    public readonly Fix64 Width => right - left;
    public readonly Fix64 Height => bottom - top;

    public readonly NavVec3[] GetVertex() =>
    [
        new(left, Fix64.Zero, top), new(right, Fix64.Zero, top),
        new(right, Fix64.Zero, bottom), new(left, Fix64.Zero, bottom),
    ];

    public readonly NavLine[] GetBorders()
    {
        var corners = GetVertex();
        return [new(corners[0], corners[1]), new(corners[1], corners[2]), new(corners[2], corners[3]), new(corners[3], corners[0])];
    }

    /// <summary>Whether the point lies inside or at most the range away from a side.</summary>
    internal readonly bool Contains(Fix64 x, Fix64 z, Fix64 range) =>
        x >= left - range && x <= right + range && z >= top - range && z <= bottom + range;

    public static bool operator ==(NavRect a, NavRect b) =>
        a.left == b.left && a.right == b.right && a.top == b.top && a.bottom == b.bottom;
    public static bool operator !=(NavRect a, NavRect b) => !(a == b);

    public readonly bool Equals(NavRect other) => this == other;
    public override readonly bool Equals(object? obj) => obj is NavRect other && this == other;
    public override readonly int GetHashCode() => (left + top + right + bottom).GetHashCode();
}

public struct NavLine(NavVec3 _pt0, NavVec3 _pt1)
{
    public NavVec3 pt0 = _pt0, pt1 = _pt1;
}
