/*
 * Checks PathFind against the navigation mesh of a running battle: rounding of the end points,
 * separate islands, and a scene that has no mesh at all.
 */
namespace Skarn.Sim.Tests;

public sealed class PathTests
{
    [Fact]
    public void Way_runs_between_whole_units_of_the_ground()
    {
        using var battle = new TestBattle();
        // Fractions are cut towards zero, so -200.2 becomes -200 and not -201, and the height is
        // dropped. The second call starts and ends on the same unit after that, which gives an
        // empty way.
        var start = new Point3((Fix64)100.7m, (Fix64)30, (Fix64)(-200.2m));
        Assert.Equal([new(100, 0, -200), new(900, 0, 700)], PathFind.FindPath(start, new(900, 50, 700)));
        Assert.Empty(PathFind.FindPath(start, new(100, 0, -200)));
    }

    [Fact]
    public void Ways_stay_on_their_island()
    {
        // The first two squares share the edge at x = -1000 and so form one island; the third
        // begins at 500, beyond a gap.
        using var battle = new TestBattle(setUp: info => info.navmeshInfo = NavMeshBuilder.Build([Square(-1500, -1000), Square(-1000, -500), Square(500, 1500)]));
        Point3 west = new(-1200, 0, 0), middle = new(-700, 0, 100), east = new(900, 0, 0);
        // A point is not joined to itself, as the last case shows, because there is no way of more
        // than one point.
        foreach (var (from, to, joined) in new[] { (west, middle, true), (middle, west, true), (west, east, false), (east, middle, false), (east, east, false) })
            Assert.Equal((joined, joined), (PathFind.IsJoined(from, to), PathFind.FindPath(from, to).Count > 1));

        static NavVec3[] Square(int left, int right) => [At(left, -500), At(left, 500), At(right, 500), At(right, -500)];
        static NavVec3 At(int x, int z) => new((Fix64)x, Fix64.Zero, (Fix64)z);
    }

    [Fact]
    public void Scene_without_mesh_has_no_ways()
    {
        using var battle = new TestBattle(setUp: info => info.navmeshInfo = null);
        Assert.Equal(["error 寻路数据字符串为空！！！！！！"], battle.TakeErrors());
        Assert.Empty(PathFind.FindPath(new(0, 0, 0), new(900, 0, 700)));
        Assert.False(PathFind.IsJoined(new(0, 0, 0), new(900, 0, 700)));
    }
}
