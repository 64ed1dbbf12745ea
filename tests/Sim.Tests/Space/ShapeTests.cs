/*
 * Checks the four collision shapes by themselves, without an engine: their text and bytes, whether
 * two of them meet, and whether a way crosses one. The Shape helper gives all tests the same
 * sizes, so the numbers in the cases follow from a radius of 10 and a height of 41, with the
 * position at the foot of the shape.
 */
namespace Skarn.Sim.Tests;

public sealed class ShapeTests
{
    static ISimCollide Shape(SimCollideType type, int x = 0, int y = 0, int z = 0)
    {
        var shape = SimCollideFactory.get(type);
        shape.position = new(x, y, z);
        shape.angle = 90;
        shape.radius = type == SimCollideType.point ? 0 : 10;
        // The odd height shows the rounding: half of 41 counts as 20. A capsule adds its radius to
        // that, which puts its centre at 30, so its height is that of the straight part alone.
        if (shape is SimTallCollide tall) tall.height = 41;
        return shape;
    }

    /// <summary>Digests and the mirror's messages are made of these.</summary>
    [Theory]
    [InlineData(SimCollideType.point, "0,0,0", "0,0,0", "")]
    [InlineData(SimCollideType.sphere, "0,10,0", "10,10,10", "")]
    [InlineData(SimCollideType.cylinder, "0,20,0", "10,20,10", "\theight:41\n")]
    [InlineData(SimCollideType.capsule, "0,30,0", "10,30,10", "\theight:41\n")]
    public void Shape_has_its_text_and_bytes(SimCollideType type, string center, string extends, string height)
    {
        var shape = Shape(type);
        var text = $"\ttype:{type}\n\tposition:0,0,0\n\tangle:90\n\tradius:{shape.radius}\n\tcenter:{center}\n\textends:{extends}\n{height}";
        Assert.Equal(text, shape.ToString());
        Assert.Equal(text, shape.Clone().ToString());

        var writer = new StoreArchive(64);
        shape.Serialize(writer);
        // The four bytes more hold the height of the tall shapes.
        Assert.Equal(height == "" ? 20 : 24, writer.GetLength());
        // Starts at another place, so the text can match only if reading overwrites the position.
        var copy = Shape(type, 5, 5, 5);
        copy.Deserialize(new LoadArchive(writer.GetData(), 0, writer.GetLength()));
        Assert.Equal(text, copy.ToString());
    }

    /// <summary>The second stands at the origin. The first touches it beside the end of its straight part, where a wrong height or radius would show.</summary>
    [Theory]
    [InlineData(SimCollideType.point, SimCollideType.point, 0, 0)]
    [InlineData(SimCollideType.point, SimCollideType.sphere, 10, 10)]
    [InlineData(SimCollideType.point, SimCollideType.cylinder, 10, 40)]
    [InlineData(SimCollideType.point, SimCollideType.capsule, 10, 50)]
    [InlineData(SimCollideType.sphere, SimCollideType.sphere, 20, 0)]
    [InlineData(SimCollideType.sphere, SimCollideType.cylinder, 20, 30)]
    [InlineData(SimCollideType.sphere, SimCollideType.capsule, 20, 40)]
    [InlineData(SimCollideType.cylinder, SimCollideType.cylinder, 20, 40)]
    [InlineData(SimCollideType.cylinder, SimCollideType.capsule, 20, 50)]
    [InlineData(SimCollideType.capsule, SimCollideType.capsule, 20, 40)]
    public void Shapes_meet_when_they_touch(SimCollideType first, SimCollideType second, int x, int y)
    {
        // One unit along x parts touching from apart. A point at height 50 is still beside a
        // capsule's straight part, which begins at 10 and is 41 high, so the full radius of 10
        // applies.
        ISimCollide standing = Shape(second), touching = Shape(first, x, y), apart = Shape(first, x + 1, y);

        Assert.True(touching.CollideCheck(standing));
        Assert.True(standing.CollideCheck(touching));
        Assert.False(apart.CollideCheck(standing));
        Assert.False(standing.CollideCheck(apart));
    }

    [Theory]
    [InlineData(-100, 100, true)]
    [InlineData(-100, -5, true)]
    [InlineData(0, 5, true)]
    [InlineData(-100, -20, false)]     // ends before it
    [InlineData(20, 100, false)]       // leaves it behind
    public void Way_meets_only_what_lies_on_it(int from, int to, bool meets)
    {
        // The way runs at height 10, through the sphere's centre, so each shape spans -10 to 10
        // there: ending at -5 meets it, ending at -20 does not.
        foreach (var type in (ReadOnlySpan<SimCollideType>)[SimCollideType.sphere, SimCollideType.cylinder, SimCollideType.capsule])
            Assert.Equal(meets, Shape(type).RayIntersect(new(from, 10, 0), new(to, 10, 0)));
        // A point is never met, even by the ways that pass right through it.
        Assert.False(Shape(SimCollideType.point).RayIntersect(new(from, 0, 0), new(to, 0, 0)));
    }
}
