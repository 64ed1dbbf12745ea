/*
 * Checks moves, headings, lengths and texts of Point and Point3, along with the Angle helpers.
 * Headings are whole degrees, with 0 along +z and 90 along +x; in the flat Point, y plays the part
 * of z. Coordinates are kept as Fix64 in members such as mx, while x, y and z give whole units,
 * which Whole collects for comparison.
 */
namespace Skarn.Foundation.Tests.Geometry;

public class PointTests
{
    static readonly Point3 Origin = Point3.Zero;

    /// <summary>
    /// Results run from 0 to 360, both included. The last but one is 0.00057 degrees short of a
    /// full turn and is cut to 359; the last is 0.00019 short, within the 2^-12 that the conversion
    /// to int rounds up. No direction at all gives 0.
    /// </summary>
    [Theory]
    [InlineData(0, 1, 0)]
    [InlineData(1, 1, 45)]
    [InlineData(1, 0, 90)]
    [InlineData(1, -1, 135)]
    [InlineData(0, -1, 180)]
    [InlineData(-1, -1, 225)]
    [InlineData(-1, 0, 270)]
    [InlineData(0, 0, 0)]
    [InlineData(-1, 100000, 359)]
    [InlineData(-1, 300000, 360)] // just short of a full turn
    public void Heading_of_a_direction(int x, int z, int expected)
    {
        Assert.Equal(expected, Point3.GetAngle(new(x, 0, z)));
        Assert.Equal(expected, Point.GetAngle(new(x, z)));
    }

    [Fact]
    public void Moves_along_a_heading()
    {
        var right = Point3.Translate(Origin, 90, 10);

        // The 90 degrees become an angle 38 raw units above pi / 2, so its cosine is -38 raw,
        // times 10. Exact comparisons after a turn would fail.
        Assert.Equal((10 * Fix64.ONE, -380), (right.mx.RawValue, right.mz.RawValue));
        Assert.Equal((500, 0, 866), Whole(Point3.Translate(Origin, 30, 1000)));
        Assert.Equal((500, 866), (Point.Translate(Point.Zero, 30, 1000).x, Point.Translate(Point.Zero, 30, 1000).y));
    }

    [Fact]
    public void Moves_toward_a_target_and_beyond_it()
    {
        var target = new Point3(3, 0, 4);

        // The target is 5 away, so 10 goes twice as far and does not stop there. A negative
        // distance moves away from it.
        Assert.Equal((6, 0, 8), Whole(Point3.Translate(Origin, target, 10)));
        Assert.Equal((-3, 0, -4), Whole(Point3.Translate(Origin, target, -5)));
        // Translate2D measures and moves on the ground only and keeps the height of the start.
        // With the target straight below there is no direction, and the point stays.
        Assert.Equal((6, 5, 8), Whole(Point3.Translate2D(new(0, 5, 0), target, 10)));
        Assert.Equal((0, 5, 0), Whole(Point3.Translate2D(new(0, 5, 0), Origin, 10)));
    }

    /// <summary>
    /// Heading 0 leaves the offset as it is, and a quarter turn takes +x to -z. The height is not
    /// turned.
    /// </summary>
    [Theory]
    [InlineData(0, 10, 2, 0)]
    [InlineData(90, 0, 2, -10)]
    [InlineData(180, -10, 2, 0)]
    public void Offset_turns_with_the_heading(int heading, int x, int y, int z) =>
        Assert.Equal((x, y, z), Whole(Point3.Translate(Origin, heading, new Point3(10, 2, 0))));

    [Fact]
    public void Lengths()
    {
        Assert.Equal(5, Point3.Distance(Origin, new(3, 0, 4)));
        // The length is 1.73, cut to 1.
        Assert.Equal(1, Point3.Distance(Origin, new(1, 1, 1)));
        Assert.Equal(5, Point3.Distance2D(new(0, 9, 0), new(3, 0, 4)));
        Assert.Equal(5, Point.Distance(3, 0, 0, 4));
        Assert.Equal((60, 0, 80), Whole(Point3.Normalized(new(3, 0, 4), 100)));
        // This is 3700 raw units above 1, so a normalized length must not be compared with exactly
        // 1.
        Assert.Equal(4294970996, Point3.Normalized(new(1, 0, 0), 1).mx.RawValue);
        Assert.Equal(Origin, Point3.Normalized(Origin, 1));
    }

    [Fact]
    public void Division_by_zero_leaves_the_point() => Assert.Equal(new Point3(1, 2, 3), new Point3(1, 2, 3) / 0);

    /// <summary>
    /// A point at a right angle to the heading still counts as in front.
    /// </summary>
    [Theory]
    [InlineData(0, 10, 0, true)] // beside
    [InlineData(0, 0, -10, false)]
    [InlineData(90, -10, 0, false)]
    [InlineData(90, 10, 0, true)]
    public void Front_includes_both_sides(int heading, int x, int z, bool expected) =>
        Assert.Equal(expected, Angle.isInMyFront(heading, 0, 0, x, z));

    [Fact]
    public void Degrees()
    {
        // Whole turns are added or removed until the angle lies in 0 to 359.
        Assert.Equal([330, 0, 0, 1], new[] { -30, 720, -360, 361 }.Select(Angle.normalizeAngle));
        Assert.Equal(13493037780, Angle.convertToRadian(180).RawValue); // not quite pi
    }

    [Fact]
    public void Texts()
    {
        Assert.Equal("1.5,-2,0", new Point3((Fix64)1.5m, (Fix64)(-2), Fix64.Zero).ToString());
        Assert.Equal("1,3,2,4", new Rect(1, 2, 3, 4).ToString()); // left, right, top, bottom
    }

    static (int, int, int) Whole(Point3 point) => (point.x, point.y, point.z);
}
