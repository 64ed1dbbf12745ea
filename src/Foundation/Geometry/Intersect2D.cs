namespace Skarn.Foundation;

public static class Intersect2D
{
    public static readonly Fix64 EPS = (Fix64)0.001m;

    static readonly Fix64 Hundred = (Fix64)100;

    /// <summary>A position on the ground.</summary>
#pragma warning disable CS8981 // Lower case as its callers know it.
    public struct pointf(Fix64 x, Fix64 y) : IEquatable<pointf>
#pragma warning restore CS8981
    {
        /// <summary>Marks a crossing that does not exist.</summary>
        public static readonly pointf Default = new(3636, 3636);

        public Fix64 x = x, z = y;

        public pointf(int x, int y) : this((Fix64)x, (Fix64)y) { }

        public static bool operator ==(pointf a, pointf b) => a.x == b.x && a.z == b.z;
        public static bool operator !=(pointf a, pointf b) => !(a == b);

        public readonly bool Equals(pointf other) => this == other;
        public override readonly bool Equals(object? obj) => obj is pointf other && this == other;
        public override readonly int GetHashCode() => x.GetHashCode() ^ z.GetHashCode();

        public readonly Fix64 Distance(pointf b) => Distance(b.x, b.z);

        public readonly Fix64 Distance(Fix64 _x, Fix64 _y)
        {
            var dx = (_x - x) / Hundred;
            var dz = (_y - z) / Hundred;
            return Fix64.Sqrt(dx * dx + dz * dz) * Hundred;
        }
    }

    /// <summary>
    /// Whether the line through both points meets the circle. The crossings that lie between the points are set,
    /// the others are <see cref="pointf.Default"/>.
    /// </summary>
    public static bool LineInterCircle(pointf ptStart, pointf ptEnd, pointf ptCenter, Fix64 Radius, out pointf ptInter1, out pointf ptInter2)
    {
        ptInter1 = ptInter2 = pointf.Default;

        // A hundredth of every length keeps the squares in range.
        Fix64 startX = ptStart.x / Hundred, startZ = ptStart.z / Hundred;
        Fix64 wayX = ptEnd.x / Hundred - startX, wayZ = ptEnd.z / Hundred - startZ;
        var length = Fix64.Sqrt(wayX * wayX + wayZ * wayZ);
        if (length == Fix64.Zero) return false;

        Fix64 directionX = wayX / length, directionZ = wayZ / length;
        Fix64 centerX = ptCenter.x / Hundred - startX, centerZ = ptCenter.z / Hundred - startZ;
        var radius = Radius / Hundred;

        // The foot of the perpendicular from the centre, and how far the crossings lie from it.
        var foot = centerX * directionX + centerZ * directionZ;
        var halfChordSquare = radius * radius - (centerX * centerX + centerZ * centerZ) + foot * foot;
        if (halfChordSquare < Fix64.Zero) return false;
        var halfChord = Fix64.Sqrt(halfChordSquare);

        SetCrossing(foot - halfChord, ref ptInter1);
        SetCrossing(foot + halfChord, ref ptInter2);
        return true;

        void SetCrossing(Fix64 t, ref pointf crossing)
        {
            if (t > -EPS && t - length < EPS)
                crossing = new((startX + t * directionX) * Hundred, (startZ + t * directionZ) * Hundred);
        }
    }

    /// <summary>Finds where a segment enters the rectangle: only the sides that face its direction are looked at.</summary>
    public static bool RectIntersectLineSegment(Rect rect, LineSegement line_segment, out Point pt)
    {
        int x0 = line_segment.p0.x, y0 = line_segment.p0.y, x1 = line_segment.p1.x, y1 = line_segment.p1.y;

        // Two sides may face it. A test of the first alone lets it slip through the other.
        pt = Point.Zero;
        return (x0 <= rect.Left && rect.Left <= x1 && Crosses(new(rect.Left, rect.Top, rect.Left, rect.Bottom), out pt))
            || (x0 >= rect.Right && rect.Right >= x1 && Crosses(new(rect.Right, rect.Top, rect.Right, rect.Bottom), out pt))
            || (y0 <= rect.Top && rect.Top <= y1 && Crosses(new(rect.Left, rect.Top, rect.Right, rect.Top), out pt))
            || (y0 >= rect.Bottom && rect.Bottom >= y1 && Crosses(new(rect.Left, rect.Bottom, rect.Right, rect.Bottom), out pt));

        bool Crosses(LineSegement edge, out Point crossing) => LineSegement.Intersect(line_segment, edge, out crossing) >= 0;
    }
}
