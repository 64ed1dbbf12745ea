namespace Skarn.Foundation;

/// <summary>A point or vector in the plane. Where it stands for a place on the ground, y is the ground's z.</summary>
public struct Point(Fix64 _x, Fix64 _y) : IEquatable<Point>
{
    public static readonly Point Zero;
    public static readonly Point MinusOne = new(-1, -1);

    public Fix64 mx = _x, my = _y;

    public Point(int _x, int _y) : this((Fix64)_x, (Fix64)_y) { }

    public int x { readonly get => (int)mx; set => mx = (Fix64)value; }
    public int y { readonly get => (int)my; set => my = (Fix64)value; }

    public static Point operator +(Point a, Point b) => new(a.mx + b.mx, a.my + b.my);
    public static Point operator -(Point a, Point b) => new(a.mx - b.mx, a.my - b.my);
    public static bool operator ==(Point a, Point b) => a.mx == b.mx && a.my == b.my;
    public static bool operator !=(Point a, Point b) => !(a == b);

    public readonly bool Equals(Point other) => this == other;
    public override readonly bool Equals(object? rhs) => rhs is Point other && this == other;
    public override readonly int GetHashCode() => (mx + my).GetHashCode();
    public override readonly string ToString() => $"{mx},{my}";

    public static int Distance(Point lhs, Point rhs) => (int)Length(rhs - lhs);

    /// <summary>For distances below 46341: the squares are 32-bit.</summary>
    public static int Distance(int x1, int y1, int x2, int y2)
    {
        int dx = x2 - x1, dy = y2 - y1;
        return (int)Fix64.Sqrt((Fix64)(dx * dx + dy * dy));
    }

    static Fix64 Length(Point vector) => Fix64.Sqrt(vector.mx * vector.mx + vector.my * vector.my);

    /// <summary>Moves along a heading.</summary>
    public static Point Translate(Point lhs, int _angle, int _distance)
    {
        var radian = Angle.convertToRadian(_angle);
        var distance = (Fix64)_distance;
        return new(lhs.mx + distance * Fix64.Sin(radian), lhs.my + distance * Fix64.Cos(radian));
    }

    /// <summary>The vector of the given length in the same direction; zero has none and stays zero.</summary>
    public static Point Normalized(Point lhs, int length)
    {
        var hundred = (Fix64)100; // Keeps the squares in range.
        var small = new Point(lhs.mx / hundred, lhs.my / hundred);
        var own = Length(small);
        if (own == Fix64.Zero) return Zero;

        var k = (Fix64)length / own;
        return new(small.mx * k, small.my * k);
    }

    /// <summary>The heading of a direction. Just short of a full turn it answers 360, not 0.</summary>
    public static int GetAngle(Point dir)
    {
        var unit = Normalized(dir, 1);
        return Angle.FromDirection(unit.mx, unit.my);
    }
}
