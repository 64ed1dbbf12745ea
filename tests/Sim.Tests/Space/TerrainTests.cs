namespace Skarn.Sim.Tests;

public sealed class TerrainTests
{
    const string Open = "......\n......\n......";

    /// <summary>The same along z, so that nothing but the drawn line is near.</summary>
    static SimSceneInfo Lane(string line) => Ground.Draw($"{line}\n{line}\n{line}");

    [Theory]
    [InlineData("......", 60, 540, true, 540)]
    [InlineData("..1234", 60, 540, true, 540)]       // steps
    [InlineData(".1..9.", 440, 60, true, 60)]        // down from a cliff
    [InlineData("...2..", 60, 540, true, 246)]       // a step too high: 2 + 2 units and the radius before it
    [InlineData("...#..", 60, 540, true, 246)]
    [InlineData("...#..", 540, 60, true, 454)]       // from the other side
    [InlineData("...#..", 246, 540, false, 540)]     // already before it
    [InlineData("......", 60, 60, false, 60)]        // no way at all
    [InlineData("......", 60, 900, true, 546)]       // the border of the scene is a wall
    [InlineData("......", -150, 60, false, -150)]    // from outside
    public void Walker_gets_as_far_as_the_ground_lets_it(string line, int from, int to, bool moves, int end)
    {
        Assert.Equal(moves, Lane(line).TraceMove(50, new(from, 0, 150), new(to, 0, 150), out var arrive));
        Assert.Equal(end, arrive.x);
    }

    [Theory]
    [InlineData(740, 486, 3 * Ground.Step)]          // stopped before a wall: stands on the ground there
    [InlineData(80, 80, 0)]
    [InlineData(240, 240, 777)]                      // reached another cell: the height stays the caller's
    public void Trace_gives_a_height(int to, int x, int y)
    {
        Assert.True(Lane(".1123#..").TraceMove(10, new(60, 0, 150), new(to, 777, 150), out var arrive));
        Assert.Equal((x, y), (arrive.x, arrive.y));
    }

    [Theory]
    [InlineData(30, 150, 540)]
    [InlineData(50, 190, 246)]
    [InlineData(5, 190, 540)]
    [InlineData(1000, 150, 196)]                     // a body counts as no wider than a cell
    public void Walls_beside_the_way_stop_those_wide_enough_to_touch(int radius, int z, int end)
    {
        var ground = Ground.Draw("...#..\n......\n......");

        ground.TraceMove(radius, new(110, 0, z), new(540, 0, z), out var arrive);

        Assert.Equal(end, arrive.x);
    }

    /// <summary>The wall begins at z 200. Whoever stands or is pressed against it gets as far as its middle lets a body of his width.</summary>
    [Theory]
    [InlineData(148, 90, 800)]
    [InlineData(150, 270, 800)]
    [InlineData(155, 90, 800)]      // already a little into it
    [InlineData(148, 180, 94)]
    [InlineData(148, 120, 188)]
    [InlineData(148, 0, 0)]
    [InlineData(148, 45, 0)]
    public void Who_touches_a_wall_goes_along_it_or_away(int z, int angle, int way)
    {
        var ground = Ground.Draw("....................\n####################\n....................\n....................");
        var from = new Point3(1000, 0, z);

        Assert.Equal(way > 0, ground.TraceMove(50, from, Point3.Translate(from, angle, Math.Max(way, 500)), out var arrive));
        if (way > 0) Assert.InRange(Point3.Distance2D(from, arrive), way - 2, way + 2);
    }

    /// <summary>The first wall on the list of cells is not always the one that is met first.</summary>
    [Fact]
    public void Ways_along_a_stepped_border_end_before_it()
    {
        var ground = Ground.Draw(string.Join('\n', Enumerable.Range(0, 12).Select(static row => new string('.', 12 - row).PadRight(12, '#'))));
        for (var x = 150; x < 700; x += 13)
        {
            for (var angle = 0; angle < 360; angle += 5)
            {
                var from = new Point3(x, 0, 900 - x + x % 7 * 20);
                var to = Point3.Translate(from, angle, 800);
                if (ground.IsLocationValid(from.x, from.z, 80, out _) && ground.TraceMove(75, from, to, out var arrive) && arrive != to)
                    Assert.True(ground.IsLocationValid(arrive.x, arrive.z, 50, out _), $"{from} {angle} {arrive}");
            }
        }
    }

    /// <summary>Some slanting ways led through: they passed the line of the wall cell's one side and entered by the other.</summary>
    [Fact]
    public void No_way_leads_through_a_wall()
    {
        var ground = Ground.Draw("............\n############\n............\n............\n............\n............");
        foreach (var radius in (ReadOnlySpan<int>)[0, 20, 50])
        {
            for (var x = 500; x < 600; x += 7)
            {
                for (var angle = -60; angle <= 60; angle++)
                {
                    var from = new Point3(x, 0, 150);
                    ground.TraceMove(radius, from, Point3.Translate(from, angle, 800), out var arrive);
                    Assert.InRange(arrive.z, 150, 400 - radius);
                }
            }
        }
    }

    [Theory]
    [InlineData("...2..", 100, 540)]                 // over the hill at its own height
    [InlineData("...2..", 99, 248)]                  // counts as 50 wide
    [InlineData("...#..", 2500, 248)]                // nobody flies over a wall
    public void Flyer_passes_what_is_not_above_it(string line, int height, int end)
    {
        Assert.True(Lane(line).TraceFly(10, new(60, height, 150), new(540, 7, 150), out var arrive));
        Assert.Equal((end, 7), (arrive.x, arrive.y));
    }

    [Theory]
    [InlineData(100, true, 540)]
    [InlineData(99, false, 298)]
    public void Hill_hides_what_is_behind_it_from_low_eyes(int height, bool seen, int end)
    {
        Assert.Equal(seen, Lane("...2..").TraceLine(new(60, height, 150), new(540, 0, 150), out var arrive));
        Assert.Equal(end, arrive.x);
    }

    [Theory]
    [InlineData("...\n.2.\n...", 51, true)]          // all around lies lower
    [InlineData("...\n..2\n...", 51, false)]
    [InlineData("...\n..2\n...", 50, true)]          // touching is allowed
    [InlineData("...\n..1\n...", 51, true)]
    [InlineData("..#\n...\n...", 70, true)]          // the corner is 70.7 away
    [InlineData("..#\n...\n...", 71, false)]
    [InlineData("...\n.#.\n...", 0, false)]
    [InlineData("...\n...\n...", 500, true)]         // the border is no hindrance
    public void Body_stands_where_it_touches_no_high_step(string picture, int radius, bool valid)
    {
        Assert.Equal(valid, Ground.Draw(picture).IsLocationValid(150, 150, radius, out _));
    }

    [Fact]
    public void Outside_has_no_ground()
    {
        var ground = Ground.Draw(Open);
        Assert.Equal(new Rect(0, 0, 600, 300), ground.sceneRange);
        Assert.Equal(0, ground.GetHeight(0, 0));
        Assert.Equal(0, ground.GetHeight(599, 299));
        foreach (var (x, z) in (ReadOnlySpan<(int, int)>)[(-1, 0), (600, 0), (0, -1), (0, 300)])
        {
            Assert.Equal(SimSceneInfo.ILLEGAM_HEIGHT, ground.GetHeight(x, z));
            Assert.False(ground.IsLocationValid(x, z, 0, out _));
        }
    }

    /// <summary>These fill the list of cells to its last places, and the step there would add more.</summary>
    [Theory]
    [InlineData(98, 236, 142, 33324, 1334, 498)]
    [InlineData(95, 269, 129, 34182, 1136, 501)]
    public void Endless_way_stops_at_the_border(int radius, int x, int z, int toX, int toZ, int end)
    {
        Assert.True(Ground.Draw(Open).TraceMove(radius, new(x, 0, z), new(toX, 0, toZ), out var arrive));
        Assert.Equal(end, arrive.x);
    }
}
