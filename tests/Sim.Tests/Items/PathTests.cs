namespace Skarn.Sim.Tests;

public sealed class PathTests
{
    [Fact]
    public void Way_runs_between_whole_units_of_the_ground()
    {
        using var battle = new TestBattle();
        var start = new Point3((Fix64)100.7m, (Fix64)30, (Fix64)(-200.2m));
        Assert.Equal([new(100, 0, -200), new(900, 0, 700)], PathFind.FindPath(start, new(900, 50, 700)));
        Assert.Empty(PathFind.FindPath(start, new(100, 0, -200)));
    }

    [Fact]
    public void Scene_without_mesh_has_no_ways()
    {
        using var battle = new TestBattle(setUp: info => info.navmeshInfo = null);
        Assert.Equal(["error 寻路数据字符串为空！！！！！！"], battle.TakeErrors());
        Assert.Empty(PathFind.FindPath(new(0, 0, 0), new(900, 0, 700)));
    }
}
