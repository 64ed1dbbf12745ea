/*
 * Checks the paths PathFinding gives on small floors, most of them drawn with Floor.Draw. A finder
 * needs a mesh from SetMeshInfo before FindPath can answer; FindPath then returns the number of
 * points, start and end included, or 0 for no path. The Path helper wraps both calls with a fresh
 * finder. Tests about repeated use keep one finder instead, because there the state left by
 * earlier searches matters.
 */
namespace Skarn.Foundation.Tests.Paths;

public class PathFindingTests
{
    static NavVec3 At(int x, int z) => Floor.At(x, z);

    /// <summary>
    /// The way turns around one inner corner, at (30, 10).
    /// </summary>
    static readonly NavMeshInfo Corner = Floor.Draw(
        "....",
        "###.",
        "###.");

    [Fact]
    public void Straight_way_has_no_corners()
    {
        // This way crosses three borders without a bend; the next one stays inside a single
        // square.
        Assert.Equal([At(1, 5), At(39, 5)], Path(Corner, At(1, 5), At(39, 5)));
        Assert.Equal([At(1, 5), At(9, 5)], Path(Corner, At(1, 5), At(9, 5)));
    }

    [Fact]
    public void Path_keeps_half_a_unit_from_the_corner()
    {
        var path = Path(Corner, At(5, 5), At(35, 25)).Select(point => $"{(decimal)point.x:0.0} {(decimal)point.z:0.0}");

        // The corner at (30, 10) is rounded by two points, each half a unit away from it: one
        // before it in z, one beyond it in x.
        Assert.Equal(["5.0 5.0", "30.0 9.5", "30.5 10.0", "35.0 25.0"], path);
    }

    [Fact]
    public void Two_polygons_have_room_for_a_corner()
    {
        var mesh = NavMeshBuilder.Build([
            [At(0, 0), At(0, 10), At(10, 10), At(10, 0)],
            [At(10, 0), At(10, 10), At(30, 30), At(30, 20)],
        ]);

        // The straight line would pass x = 10 at about z = 14, above the shared border, which ends
        // at z = 10. So one bend is needed between start and end.
        Assert.Equal(3, Path(mesh, At(1, 9), At(29, 25)).Length);
    }

    [Fact]
    public void No_path()
    {
        var islands = Floor.Draw("..#..");
        var finder = new PathFinding();

        Assert.Equal(0, finder.FindPath(At(5, 5), At(45, 5), out _));
        Assert.False(finder.SetMeshInfo(null));
        Assert.True(finder.SetMeshInfo(islands));
        // Equal ends count as no path, and no array is handed out.
        Assert.Equal(0, finder.FindPath(At(5, 5), At(5, 5), out var none));
        Assert.Null(none);
        Assert.Equal(0, finder.FindPath(At(5, 5), At(45, 5), out _));
        // This end lies 450 units past the floor, too far to be moved to a near polygon.
        Assert.Equal(0, finder.FindPath(At(5, 5), At(500, 5), out _));
    }

    [Fact]
    public void Repeated_question_gets_the_same_answer()
    {
        var finder = new PathFinding();
        finder.SetMeshInfo(Floor.Draw("..#.."));

        // Each target is asked twice in a row on one finder: a neighbouring square, one beyond the
        // gap, and one in the starting square. A failed search must not spoil the next.
        Assert.Equal([2, 2, 0, 0, 2, 2], new[] { 15, 15, 45, 45, 6, 6 }.Select(x => finder.FindPath(At(5, 5), At(x, 5), out _)));
    }

    [Fact]
    public void Search_allocates_nothing()
    {
        var finder = new PathFinding();
        finder.SetMeshInfo(Corner);
        // The first search may allocate its working storage; the count starts after it.
        finder.FindPath(At(5, 5), At(35, 25), out _);
        var allocated = GC.GetAllocatedBytesForCurrentThread();

        finder.FindPath(At(35, 25), At(5, 5), out _);
        finder.FindPath(At(-5, 14), At(35, 15), out _);

        Assert.Equal(allocated, GC.GetAllocatedBytesForCurrentThread());
    }

    [Theory]
    [InlineData(11, true)]
    [InlineData(9, false)]
    public void Border_narrower_than_one_unit_is_a_wall(int tenths, bool open)
    {
        // The two triangles share the border from low to high, 1.1 or 0.9 units long. Start and
        // end lie inside the triangles in both cases, so the width of the border alone decides.
        var (low, high) = (At(10, 0), Tenths(100, tenths));
        var mesh = NavMeshBuilder.Build([[At(0, 0), high, low], [low, high, At(20, 0)]]);

        Assert.Equal(open, Path(mesh, Tenths(60, 3), Tenths(120, 3)).Length > 0);

        static NavVec3 Tenths(int x, int z) => new((Fix64)x / (Fix64)10, Fix64.Zero, (Fix64)z / (Fix64)10);
    }

    [Fact]
    public void Ends_more_than_1000_units_apart_use_the_stored_way_points()
    {
        var mesh = Floor.Draw(new string('.', 110));
        var stored = new NavVec3[] { At(300, 1), At(600, 2) };
        // One slot for each target polygon; a null slot means no stored way. Squares are 10 wide,
        // so x = 1005 lies in polygon 100.
        mesh.nodes[0].wayPointsNodes = new WayPoints?[110];
        mesh.nodes[0].wayPointsNodes![100] = mesh.nodes[0].wayPointsNodes![109] = new() { points = stored };

        // The ends are 1004 units apart here and 996 in the next check, which therefore ignores
        // the stored points.
        Assert.Equal([At(1, 5), .. stored, At(1005, 5)], Path(mesh, At(1, 5), At(1005, 5)));
        Assert.Equal([At(9, 5), At(1005, 5)], Path(mesh, At(9, 5), At(1005, 5)));
    }

    [Fact]
    public void Broken_links_end_the_search()
    {
        var oneWay = Floor.Draw("...");
        // The middle square keeps its link to square 2 but loses the one back to square 0, so a
        // link that exists in one direction gives no path.
        oneWay.nodes[1].linkedNodes = [oneWay.nodes[1].linkedNodes.Single(link => link.nid == 2)];
        var toNowhere = Floor.Draw("...");
        // The mesh has three polygons, so 99 points outside it; the search must give up instead of
        // indexing with it.
        toNowhere.nodes[1].linkedNodes[0].nid = 99;
        toNowhere.nodes[1].linkedNodes[1].nid = 99;

        Assert.Empty(Path(oneWay, At(5, 5), At(25, 5)));
        Assert.Empty(Path(toNowhere, At(25, 5), At(5, 5)));
    }

    [Fact]
    public void Path_takes_at_most_100_corners()
    {
        // A way that goes to and fro between 60 walls.
        var lines = Enumerable.Range(0, 121).Select(z => z % 2 == 0 ? "....." : z % 4 == 1 ? "####." : ".####");

        // 100 corners plus start and end; the way has 60 gaps to pass and would need more.
        Assert.Equal(102, Path(Floor.Draw([.. lines]), At(5, 5), At(5, 1205)).Length);
    }

    /// <summary>
    /// Peers that compute paths on their own must agree to the last bit, so this folds the raw
    /// coordinates of 1000 fixed questions into one number. A change in search order, rounding or
    /// corner placement alters the sum; replace the expected value only when paths are meant to
    /// change.
    /// </summary>
    [Fact]
    public void Every_peer_finds_the_same_paths()
    {
        string[] lines =
        [
            "...........#....",
            ".####.####.#.##.",
            ".#..#....#...#..",
            ".#.....#.#####..",
            "...##..#........",
            "##.##.####.##.#.",
            "...........##...",
        ];
        var finder = new PathFinding();
        finder.SetMeshInfo(Floor.Draw(lines));
        var sum = 0xCBF29CE484222325;

        for (var i = 0; i < 1000; i++)
        {
            // The remainders keep the points within the 160 x 70 units of the drawing, walls
            // included. Without a path points may be null, which AsSpan accepts when the count is
            // 0.
            var count = finder.FindPath(At(i * 37 % 160, i * 11 % 70), At(i * 53 % 160, i * 29 % 70), out var points);
            foreach (var point in points.AsSpan(0, count)) sum = (((sum ^ (ulong)point.x.RawValue) * 0x100000001B3) ^ (ulong)point.z.RawValue) * 0x100000001B3;
        }

        Assert.Equal(13803469524129034367, sum);
    }

    /// <summary>
    /// Cuts the array to the returned count, as only that many entries belong to the path; no path
    /// gives an empty array.
    /// </summary>
    static NavVec3[] Path(NavMeshInfo mesh, NavVec3 start, NavVec3 end)
    {
        var finder = new PathFinding();
        finder.SetMeshInfo(mesh);
        return finder.FindPath(start, end, out var points) is var count and > 0 ? points![..count] : [];
    }
}
