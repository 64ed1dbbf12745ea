namespace Skarn.Foundation;

/// <summary>A segment in the plane. Its tests count in whole units.</summary>
public struct LineSegement(Point _p0, Point _p1)
{
    public Point mPoint0 = _p0, mPoint1 = _p1;

    public LineSegement(int x0, int y0, int x1, int y1) : this(new Point(x0, y0), new Point(x1, y1)) { }

    public readonly Point p0 => mPoint0;
    public readonly Point p1 => mPoint1;

    /// <summary>1 when the segments cross, 0 when an end of one lies on the other, -1 when they do not meet.</summary>
    public static int Intersect(LineSegement line0, LineSegement line1, out Point p)
    {
        Point a = line0.p0, b = line0.p1, c = line1.p0, d = line1.p1;
        long s1 = ab_cross_ac(a, b, c), s2 = ab_cross_ac(a, b, d);
        long s3 = ab_cross_ac(c, d, a), s4 = ab_cross_ac(c, d, b);

        if (Math.Sign(s1) * Math.Sign(s2) < 0 && Math.Sign(s3) * Math.Sign(s4) < 0)
        {
            p = new((int)((s2 * c.x - s1 * d.x) / (s2 - s1)), (int)((s2 * c.y - s1 * d.y) / (s2 - s1)));
            return 1;
        }

        Point? touch =
            s1 == 0 && point_on_line(c, a, b) <= 0 ? c :
            s2 == 0 && point_on_line(d, a, b) <= 0 ? d :
            s3 == 0 && point_on_line(a, c, d) <= 0 ? a :
            s4 == 0 && point_on_line(b, c, d) <= 0 ? b : null;
        p = touch ?? Point.Zero;
        return touch is null ? -1 : 0;
    }

    /// <summary>The cross product of the ways from a to b and from a to c.</summary>
    public static long ab_cross_ac(Point a, Point b, Point c) => cross(b.x - a.x, b.y - a.y, c.x - a.x, c.y - a.y);

    /// <summary>For a point on the line through b and c: at most 0 when it lies between them.</summary>
    public static int point_on_line(Point a, Point b, Point c) => (int)dblcmp(dot(b.x - a.x, b.y - a.y, c.x - a.x, c.y - a.y), 0);

    public static long cross(long x1, long y1, long x2, long y2) => x1 * y2 - x2 * y1;
    public static long dot(long x1, long y1, long x2, long y2) => x1 * x2 + y1 * y2;
    public static long dblcmp(long a, long b) => a.CompareTo(b);
}
