/*
 * Checks the navigation mesh: its binary form, the lookup of the polygon under a position, and the
 * builder's refusals. Triangle is a blob written by hand through Bytes, so it fixes the layout
 * independently of the serializer. The other meshes come from Floor.Draw or NavMeshBuilder.Build.
 * The damage test also runs PathFinding, since a blob can be readable and still hold nonsense.
 */
namespace Skarn.Foundation.Tests.Paths;

public class NavMeshTests
{
    /// <summary>
    /// Raw value of the number 1; coordinates and lengths stand in the blob as raw 64-bit values,
    /// so 5 * One is 5 units.
    /// </summary>
    const long One = Fix64.ONE;

    /// <summary>One triangle whose neighbour is gone.</summary>
    static readonly byte[] Triangle = Bytes(
        3, 0L, 0L, 0L, /**/ 0L, 5 * One, 10 * One, /**/ 10 * One, 0L, 0L,     // vertices
        1, 0, 3, 0, 1, 2,                                                     // one polygon: id, vertices
        1, -1, 1, 2, 7 * One,                                                 // link: neighbour, border, length
        2, 0, 1, 1L, 2L, 3L,                                                  // way points: none, one
        3 * One, One, 3 * One, /**/ 0L, 0L, 0L, /**/ 10 * One, 5 * One, 10 * One,
        0L, 0L, 0L, /**/ 10 * One, 5 * One, 10 * One,                         // bounds of the mesh
        0L, 0L, 10 * One, 10 * One, false, 0, 1,                              // tree: left, top, right, bottom, leaf, polygons, children
        0L, 0L, 10 * One, 10 * One, true, 1, 0, 0);

    [Fact]
    public void Blob_holds_the_mesh()
    {
        var mesh = NavMeshInfo.DeserializeObject(Triangle)!;

        var node = Assert.Single(mesh.nodes);
        Assert.Equal([0, 1, 2], node.poly);
        Assert.Equal((-1, 1, 2, 7), (node.linkedNodes[0].nid, node.linkedNodes[0].pt1, node.linkedNodes[0].pt2, (int)node.linkedNodes[0].length));
        Assert.Null(node.wayPointsNodes![0]);
        // These were written without One, so they come back as the raw values 1, 2 and 3.
        Assert.Equal([new(new(1L), new(2L), new(3L))], node.wayPointsNodes[1]!.points);
        Assert.Equal(0, mesh.getNavNode(Floor.At(2, 2)));
        Assert.Equal(Triangle, mesh.SerializeObject());
    }

    /// <summary>
    /// Cuts the blob at each length from 0 to one byte short of the whole.
    /// </summary>
    [Fact]
    public void Truncated_blob_gives_no_mesh() =>
        Assert.All(Enumerable.Range(0, Triangle.Length), length => Assert.Null(NavMeshInfo.DeserializeObject(Triangle[..length])));

    /// <summary>
    /// Writes each value over four bytes at each offset in turn, so it hits counts, indexes and
    /// coordinates, also across two fields. Neither loading nor searching may throw or run on
    /// without end.
    /// </summary>
    [Theory]
    [InlineData(int.MaxValue)]
    [InlineData(int.MinValue)]
    [InlineData(-1)]
    [InlineData(0)]
    [InlineData(1)]
    public void Damaged_blob_costs_no_more_than_its_path(int damage)
    {
        var blob = Floor.Draw("...", ".#.", "...").SerializeObject();
        var finder = new PathFinding();
        var allocated = GC.GetAllocatedBytesForCurrentThread();

        for (var i = 0; i <= blob.Length - sizeof(int); i++)
        {
            var damaged = blob.ToArray();
            BitConverter.TryWriteBytes(damaged.AsSpan(i), damage);
            // Blobs that give no mesh are refused here; the others must stand two searches, the
            // second ending beside the floor.
            if (!finder.SetMeshInfo(NavMeshInfo.DeserializeObject(damaged))) continue;
            finder.FindPath(Floor.At(5, 5), Floor.At(25, 25), out _);
            finder.FindPath(Floor.At(25, 15), Floor.At(-5, 14), out _);
        }

        // There are about as many rounds as the blob has bytes, so this allows some 100 bytes per
        // blob byte and round. A damaged count that was believed when allocating would break the
        // limit.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - allocated, 0, 100L * blob.Length * blob.Length);
    }

    /// <summary>
    /// The three polygons tile a square of 30 x 30. Positions on a shared border must count for one
    /// side: (10, 10) touches all three polygons, yet exactly one may claim it.
    /// </summary>
    [Fact]
    public void Every_whole_position_of_the_floor_lies_in_one_polygon()
    {
        var mesh = NavMeshBuilder.Build([
            [Floor.At(0, 0), Floor.At(0, 30), Floor.At(30, 30)],
            [Floor.At(0, 0), Floor.At(10, 10), Floor.At(30, 10), Floor.At(30, 0)],
            [Floor.At(10, 10), Floor.At(30, 30), Floor.At(30, 10)],
        ]);

        var counts =
            from x in Enumerable.Range(1, 29)
            from z in Enumerable.Range(1, 29)
            select mesh.nodes.Count(node => mesh.inPoly(Floor.At(x, z), node.poly));

        Assert.All(counts, count => Assert.Equal(1, count));
    }

    [Fact]
    public void Position_beside_the_floor_finds_a_polygon_within_100_units()
    {
        var mesh = Floor.Draw(".");

        // The square ends at x = 10, so 109 lies 99 units away and 111 lies 101.
        Assert.Equal(-1, mesh.getNavNode(Floor.At(109, 5)));
        Assert.Equal(0, mesh.getNeareastNavNode(Floor.At(109, 5)));
        Assert.Equal(-1, mesh.getNeareastNavNode(Floor.At(111, 5)));
    }

    [Fact]
    public void Builder_refuses_what_the_search_cannot_walk()
    {
        NavVec3[] square = [Floor.At(0, 0), Floor.At(0, 10), Floor.At(10, 10), Floor.At(10, 0)];
        // The last point, (5, 5), dents the shape inwards.
        NavVec3[] arrow = [Floor.At(0, 0), Floor.At(5, 10), Floor.At(10, 0), Floor.At(5, 5)];

        Assert.Equal("Polygon 1 is not convex", Assert.Throws<InvalidDataException>(() => NavMeshBuilder.Build([square, arrow])).Message);
        Assert.Equal("Polygons 0 and 1 overlap", Assert.Throws<InvalidDataException>(() => NavMeshBuilder.Build([square, square])).Message);
    }

    /// <summary>
    /// The type of each value sets its width: int 4 bytes, long 8, bool 1. Writing 0 for 0L would
    /// therefore shift what follows.
    /// </summary>
    static byte[] Bytes(params object[] values)
    {
        var stream = new MemoryStream();
        foreach (var value in values)
        {
            stream.Write(value switch
            {
                int number => BitConverter.GetBytes(number),
                long number => BitConverter.GetBytes(number),
                bool flag => BitConverter.GetBytes(flag),
                _ => throw new ArgumentException(value.ToString()),
            });
        }
        return stream.ToArray();
    }
}
