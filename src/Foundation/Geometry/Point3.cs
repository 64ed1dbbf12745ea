namespace Skarn.Foundation;

/// <summary>
/// A point or vector in space: x and z span the ground, y is the height.
/// The order of the operands is part of every formula, since each step rounds.
/// </summary>
public struct Point3(Fix64 _x, Fix64 _y, Fix64 _z) : IEquatable<Point3>
{
    public static readonly Point3 Zero;
    public static readonly Point3 MinusOne = new(-1, -1, -1);

    public Fix64 mx = _x, my = _y, mz = _z;

    public Point3(int _x, int _y, int _z) : this((Fix64)_x, (Fix64)_y, (Fix64)_z) { }

    // Whole units, as positions cross messages and configuration.
    public int x { readonly get => (int)mx; set => mx = (Fix64)value; }
    public int y { readonly get => (int)my; set => my = (Fix64)value; }
    public int z { readonly get => (int)mz; set => mz = (Fix64)value; }

    public static Point3 operator +(Point3 a, Point3 b) => new(a.mx + b.mx, a.my + b.my, a.mz + b.mz);
    public static Point3 operator -(Point3 a, Point3 b) => new(a.mx - b.mx, a.my - b.my, a.mz - b.mz);

    public static Point3 operator *(Point3 l, int i)
    {
        var factor = (Fix64)i;
        return new(l.mx * factor, l.my * factor, l.mz * factor);
    }

    public static Point3 operator /(Point3 l, int i)
    {
        if (i == 0) return l;
        var divisor = (Fix64)i;
        return new(l.mx / divisor, l.my / divisor, l.mz / divisor);
    }

    public static bool operator ==(Point3 a, Point3 b) => a.mx == b.mx && a.my == b.my && a.mz == b.mz;
    public static bool operator !=(Point3 a, Point3 b) => !(a == b);

    public readonly bool Equals(Point3 other) => this == other;
    public override readonly bool Equals(object? rhs) => rhs is Point3 other && this == other;
    public override readonly int GetHashCode() => (mx + my + mz).GetHashCode();
    public override readonly string ToString() => $"{mx},{my},{mz}";

    public static int Distance(Point3 lhs, Point3 rhs) => (rhs - lhs).Length();

    /// <summary>The distance along the ground.</summary>
    public static int Distance2D(Point3 lhs, Point3 rhs) => (int)GroundLength(rhs - lhs);

    public static int DistanceSquare(Point3 lhs, Point3 rhs) => (rhs - lhs).LengthSquare();

    public readonly Fix64 Fix64LengthSquare() => mx * mx + my * my + mz * mz;
    public readonly int LengthSquare() => (int)Fix64LengthSquare();
    public readonly int Length() => (int)Fix64.Sqrt(Fix64LengthSquare());

    static Fix64 GroundLength(Point3 vector) => Fix64.Sqrt(vector.mx * vector.mx + vector.mz * vector.mz);

    /// <summary>Moves toward the target, and beyond it when the distance is longer; backwards when it is negative.</summary>
    public static Point3 Translate(Point3 lhs, Point3 target, int _distance)
    {
        var way = target - lhs;
        var length = Fix64.Sqrt(way.Fix64LengthSquare());
        if (length == Fix64.Zero) return lhs;

        var k = (Fix64)_distance / length;
        return new(lhs.mx + k * way.mx, lhs.my + k * way.my, lhs.mz + k * way.mz);
    }

    /// <summary>Moves toward the target along the ground, keeping the height.</summary>
    public static Point3 Translate2D(Point3 lhs, Point3 target, int _distance)
    {
        var way = target - lhs;
        var length = GroundLength(way);
        if (length == Fix64.Zero) return lhs;

        var k = (Fix64)_distance / length;
        return new(lhs.mx + k * way.mx, lhs.my, lhs.mz + k * way.mz);
    }

    /// <summary>Moves along a heading.</summary>
    public static Point3 Translate(Point3 lhs, int _angle, int _distance)
    {
        var radian = Angle.convertToRadian(_angle);
        var distance = (Fix64)_distance;
        return new(lhs.mx + distance * Fix64.Sin(radian), lhs.my, lhs.mz + distance * Fix64.Cos(radian));
    }

    /// <summary>Adds an offset that is seen from the heading: z forward, x to the right. Its x and z count in whole units.</summary>
    public static Point3 Translate(Point3 lhs, int angle, Point3 offset)
    {
        var radian = Angle.convertToRadian(angle);
        var sin = Fix64.Sin(radian);
        var cos = Fix64.Cos(radian);
        var right = (Fix64)offset.x;
        var forward = (Fix64)offset.z;
        return new(
            lhs.mx + right * cos + forward * sin,
            lhs.my + offset.my,
            lhs.mz + (-right * sin + forward * cos));
    }

    /// <summary>The vector of the given length in the same direction; zero has none and stays zero.</summary>
    public static Point3 Normalized(Point3 lhs, int length)
    {
        var small = lhs / 100; // Keeps the squares in range.
        var own = Fix64.Sqrt(small.Fix64LengthSquare());
        if (own == Fix64.Zero) return Zero;

        var k = (Fix64)length / own;
        return new(small.mx * k, small.my * k, small.mz * k);
    }

    /// <summary>The cross product.</summary>
    public static Point3 CrossSquare(Point3 lhs, Point3 rhs) => new(
        lhs.my * rhs.mz - lhs.mz * rhs.my,
        lhs.mz * rhs.mx - lhs.mx * rhs.mz,
        lhs.mx * rhs.my - lhs.my * rhs.mx);

    /// <summary>The heading of a direction. Just short of a full turn it answers 360, not 0.</summary>
    public static int GetAngle(Point3 dir)
    {
        var unit = Normalized(dir, 1);
        return Angle.FromDirection(unit.mx, unit.mz);
    }
}
