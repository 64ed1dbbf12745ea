/*
 * Checks the hit tests for solids, rays and flat shapes, mainly at their borders, where touching
 * counts as meeting. Distances are built from 3-4-5 triangles so that a case lies exactly on the
 * border and its neighbour one unit beyond. Cylinders, capsules and boxes are given by their
 * centre, with heights and box sizes measured from there to one side.
 */
namespace Skarn.Foundation.Tests.Geometry;

public class IntersectTests
{
    static readonly Point3 Origin = Point3.Zero;

    [Fact]
    public void Shapes_that_touch_intersect()
    {
        Assert.True(Intersect.PointAndSphere(new(3, 4, 0), Origin, 5));
        Assert.False(Intersect.PointAndSphere(new(3, 4, 0), Origin, 4));
        Assert.True(Intersect.SphereAndSphere(Origin, 2, new(3, 4, 0), 3));
        // The distance 5 equals the sum of the radii, yet a sphere of radius 0 meets nothing.
        Assert.False(Intersect.SphereAndSphere(Origin, 0, new(3, 4, 0), 5));
        // Both limits are reached at once: 5 = 2 + 3 across and 10 = 5 + 5 in height.
        Assert.True(Intersect.CylinderAndCylinder(Origin, 2, 5, new(3, 10, 4), 3, 5));
        Assert.False(Intersect.CylinderAndCylinder(Origin, 2, 5, new(3, 11, 4), 3, 5));
        // The squared distance is 2197000000, more than an int holds; wrapped to a negative number
        // it would pass as near.
        Assert.False(Intersect.CapsuleAndCapsule(Origin, 5000, 0, new(46000, 9000, 0), 5000, 0)); // far away
    }

    /// <summary>
    /// The radius is 5 and the straight part reaches 10 up and down. Above that the capsule
    /// measures from the point at height 10: (3, 14) gives 9 + 16 = 25 and just touches, (4, 14)
    /// gives 32 and misses.
    /// </summary>
    [Theory]
    [InlineData(3, 10, 4, true, true)]
    [InlineData(3, -10, 4, true, true)]
    [InlineData(3, 11, 4, false, false)]
    [InlineData(0, 15, 0, false, true)]
    [InlineData(3, 14, 0, false, true)]
    [InlineData(3, -14, 0, false, true)]
    [InlineData(4, 14, 0, false, false)]
    public void Capsule_has_round_ends_where_the_cylinder_is_flat(int x, int y, int z, bool inCylinder, bool inCapsule)
    {
        Assert.Equal(inCylinder, Intersect.PointAndCylinder(new(x, y, z), Origin, 5, 10));
        Assert.Equal(inCapsule, Intersect.PointAndCapsule(new(x, y, z), Origin, 5, 10));
    }

    /// <summary>
    /// Above the flat top the sphere's cross-section at height 10 must reach the axis. At height 13
    /// it has the radius 4, since 25 - 9 = 16, so x = 4 meets and x = 6 does not. Beside the
    /// cylinder the sum of the radii decides, as in (8, 10).
    /// </summary>
    [Theory]
    [InlineData(0, 15, true, true)]
    [InlineData(4, 13, true, true)]
    [InlineData(6, 13, false, true)] // over the rim, but short of the axis
    [InlineData(8, 10, true, true)]
    [InlineData(8, 14, false, true)]
    [InlineData(8, 17, false, false)]
    [InlineData(11, 0, false, false)]
    public void Sphere_above_a_cylinder_must_reach_its_axis(int x, int y, bool meetsCylinder, bool meetsCapsule)
    {
        Assert.Equal(meetsCylinder, Intersect.SphereAndCylinder(new(x, y, 0), 5, Origin, 5, 10));
        Assert.Equal(meetsCapsule, Intersect.SphereAndCapsule(new(x, y, 0), 5, Origin, 5, 10));
    }

    [Fact]
    public void Boxes_and_rays()
    {
        var unit = new Point3(1, 1, 1);
        var box = new Point3(10, 10, 10);

        Assert.True(Intersect.AABBAndAABB(Origin, unit, new(2, 0, 0), unit));
        Assert.False(Intersect.AABBAndAABB(Origin, unit, new(3, 0, 0), unit));

        // The ray looks away from its second point.
        Assert.False(Intersect.RayAndAABB(new(20, 0, 0), Origin, Origin, box));
        // The direction is the first point minus the second, here toward -x and into the box. With
        // (40, 0, 30) the ray is already at z = -15 when it reaches x = 10, so it passes by.
        Assert.True(Intersect.RayAndAABB(new(20, 0, 0), new(40, 0, 0), Origin, box));
        Assert.True(Intersect.RayAndAABB(new(5, 0, 0), new(40, 0, 0), Origin, box));
        Assert.False(Intersect.RayAndAABB(new(20, 0, 0), new(40, 0, 30), Origin, box));

        // Here, unlike with the box, the second point lies on the sphere's side. The line passes
        // the centre at 299 or 310, against a radius of 300.
        Assert.True(Intersect.RayAndSphere(Origin, new(100, 0, 0), new(500, 0, 299), 300));
        Assert.False(Intersect.RayAndSphere(Origin, new(100, 0, 0), new(500, 0, 310), 300));
    }

    /// <summary>
    /// The result tells whether the endless line meets the circle, while the points are confined to
    /// the segment. A crossing that is not on it comes back as 3636: around (0, 0) the crossings
    /// are -100 and 100, and only the second is kept. Callers must therefore look at the points
    /// too.
    /// </summary>
    [Theory]
    [InlineData(500, 0, true, 400, 600)]
    [InlineData(0, 0, true, 3636, 100)]
    [InlineData(1500, 0, true, 3636, 3636)] // the line meets the circle beyond its end
    [InlineData(500, 300, false, 3636, 3636)]
    public void Line_crosses_a_circle(int x, int z, bool meets, int first, int second)
    {
        var result = Intersect2D.LineInterCircle(new(0, 0), new(1000, 0), new(x, z), (Fix64)100, out var inter1, out var inter2);

        Assert.Equal((meets, first, second), (result, (int)inter1.x, (int)inter2.x));
        // A segment without length has no direction and meets nothing.
        Assert.False(Intersect2D.LineInterCircle(new(0, 0), new(0, 0), new(x, z), (Fix64)100, out _, out _));
    }

    /// <summary>
    /// 1 is a true crossing, 0 a touch at an end of either segment, and -1 none, with the point
    /// left at (0, 0). Parallel segments give -1, also on the same line.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 10, 10, 0, 10, 10, 0, 1, 5, 5)]
    [InlineData(0, 0, 10, 0, 5, 0, 5, 10, 0, 5, 0)]
    [InlineData(5, 10, 5, 0, 0, 0, 10, 0, 0, 5, 0)]
    [InlineData(0, 0, 10, 0, 0, 5, 10, 5, -1, 0, 0)]
    [InlineData(0, 0, 10, 0, 20, 0, 30, 0, -1, 0, 0)]
    public void Segments_meet(int x0, int y0, int x1, int y1, int x2, int y2, int x3, int y3, int expected, int x, int y)
    {
        Assert.Equal(expected, LineSegement.Intersect(new(x0, y0, x1, y1), new(x2, y2, x3, y3), out var point));
        Assert.Equal(new Point(x, y), point);
    }

    /// <summary>
    /// The point is where the segment first enters. In the fifth case it crosses x = -10 at y =
    /// -16, outside the side, so the hit is on y = -10 at x = -7.
    /// </summary>
    [Theory]
    [InlineData(-20, 0, 0, 0, true, -10, 0)]
    [InlineData(20, 5, 0, 5, true, 10, 5)]
    [InlineData(3, -20, 3, 0, true, 3, -10)]
    [InlineData(3, 20, 3, 0, true, 3, 10)]
    [InlineData(-12, -20, 8, 20, true, -7, -10)] // passes the left side's line below it
    [InlineData(0, 0, -20, 0, false, 0, 0)] // on its way out
    public void Segment_enters_a_rectangle(int x0, int y0, int x1, int y1, bool expected, int x, int y)
    {
        Assert.Equal(expected, Intersect2D.RectIntersectLineSegment(new(-10, -10, 10, 10), new(x0, y0, x1, y1), out var point));
        Assert.Equal(new Point(x, y), point);
    }
}
