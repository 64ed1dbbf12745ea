namespace Skarn.Sim.Tests;

public sealed class RushTests : IDisposable
{
    readonly MotionStage _stage = new();

    ISimEngine Engine => _stage.Engine;

    public void Dispose() => _stage.Dispose();

    // The wall begins at x = 1500; a rushing body of radius 50 comes as near as 1423.
    [Theory]
    [InlineData(1000, true, true, "[rushTarget], began rushTarget, [stopMove], moved succceed", "1421,0")]  // cut short, but arrived
    [InlineData(1422, false, true, "[rushTarget], began rushTarget, [stopMove], moved succceed", "1422,-900")]
    [InlineData(1422, true, false, "", "1422,0")]
    public void Rush_meets_a_wall(int x, bool isHitBack, bool rushes, string notes, string place)
    {
        var npc = _stage.Add("npc", x);

        Assert.Equal(rushes, Engine.RushTarget(npc, new(x, 0, 0), new(x + 600, 0, 0), 300, -1, isHitBack));
        Assert.Equal(90, (int)Engine.QueryAttr(npc, "rushAngle"));
        _stage.Run(60);

        Assert.Equal(notes, _stage.TakeNotes());
        Assert.Equal(place, _stage.Place(npc));
    }

    /// <summary>Nearer to the wall than a rush keeps, there was no way on but backwards.</summary>
    [Theory]
    [InlineData(1448, 0, false, 0, 400)]
    [InlineData(1448, 0, true, 0, 400)]
    [InlineData(1448, 270, true, -400, 0)]
    [InlineData(1440, 180, false, 0, -400)]
    [InlineData(1448, 45, false, 0, 900)]       // along the wall, for up to three seconds
    [InlineData(1448, 45, true, 0, 0)]
    public void Rush_beside_a_wall_gets_on(int x, int angle, bool isHitBack, int wayX, int wayZ)
    {
        var npc = _stage.Add("npc", x);

        Engine.RushTarget(npc, new(x, 0, 0), Point3.Translate(new(x, 0, 0), angle, 400), 300, -1, isHitBack);
        _stage.Run(60);

        var position = Engine.GetPosition(npc);
        Assert.InRange(position.x, x + wayX - 1, x + wayX + 1);
        Assert.InRange(position.z, wayZ - 1, wayZ + 1);
    }

    [Fact]
    public void Rush_is_ended_only_by_what_is_meant_for_it()
    {
        var npc = _stage.Add("npc");
        Engine.Move(npc, 0, 100);
        Engine.RushTarget(npc, new(0, 0, 0), new(600, 0, 0), 300, -1);
        _stage.TakeNotes();

        Assert.False(Engine.MoveTarget(npc, new(0, 0, 0), new(0, 0, 300), 100));
        Assert.True(Engine.StopMove(npc));
        Assert.Equal(MoveType.rushTarget, Engine.GetMoveType(npc));
        Assert.Equal("", _stage.TakeNotes());

        Assert.True(Engine.StopRush(npc));
        Assert.Equal("[stopMove], moved cancel", _stage.TakeNotes());
    }

    [Theory]
    [InlineData(60, false, "")]
    [InlineData(60, true, "[stopMove], moved cancel, hit nothing, moved collide")]
    [InlineData(100, false, "[rushTarget], began rushTarget, [stopMove], hit nothing, moved collide")]
    public void Obstacle_circle_refuses_or_stops_a_rush(int distance, bool moves, string notes)
    {
        var npc = _stage.Add("npc");
        Engine.AddObstacleCircle("rock", new Point3(distance + 100, 0, 0), (Fix64)100);
        if (moves) Engine.Move(npc, 180, 100);
        _stage.TakeNotes();

        Engine.RushTarget(npc, new(0, 0, 0), new(400, 0, 0), 1000, -1);
        _stage.Run(10);

        Assert.Equal(notes, _stage.TakeNotes());
    }

    [Fact]
    public void Flight_keeps_its_height_until_it_arrives()
    {
        var bullet = _stage.Add("bullet");

        Assert.False(Engine.FlyTarget(bullet, new(0, 0, 0), new(0, 500, 0), 1000));
        Assert.True(Engine.FlyTarget(bullet, new(0, 100, 0), new(250, 300, 0), 1000));
        _stage.Run(4);
        Assert.Equal(new Point3(200, 100, 0), Engine.GetPosition(bullet));
        _stage.Run(1);

        Assert.Equal(new Point3(250, 300, 0), Engine.GetPosition(bullet));
        Assert.Equal("[flyTarget], began flyTarget, moved succceed", _stage.TakeNotes());
    }

    [Theory]
    [InlineData(100, "hit nothing")]    // the wall is 200 high
    [InlineData(200, "moved succceed")]
    public void Flight_passes_over_lower_ground_only(int height, string note)
    {
        var bullet = _stage.Add("bullet", 1000);

        Engine.FlyTarget(bullet, new(1000, height, 0), new(1800, height, 0), 2000);
        _stage.Run(10);

        Assert.Contains(note, _stage.TakeNotes());
    }

    /// <summary>From a hero who leans on the wall it came out behind.</summary>
    [Theory]
    [InlineData(1448)]
    [InlineData(1449)]
    [InlineData(1450)]
    public void Flight_ends_at_the_wall_right_before_it(int x)
    {
        var bullet = _stage.Add("bullet", x);
        Assert.False(Engine.FlyTarget(bullet, new(x, 100, 0), new(x + 500, 100, 0), 1000));
        Assert.Equal("hit nothing, moved collide", _stage.TakeNotes());
    }

    [Theory]
    [InlineData(false, "hit nothing, moved collide")]
    [InlineData(true, "[stopMove], moved cancel, hit nothing, moved collide")]
    public void Flight_from_outside_the_scene_ends_at_once(bool moves, string notes)
    {
        var bullet = _stage.Add("bullet");
        if (moves) Engine.FlyTarget(bullet, new(0, 0, 0), new(500, 0, 0), 100);
        _stage.TakeNotes();

        Assert.False(Engine.FlyTarget(bullet, new(-3000, 0, 0), new(0, 0, 0), 100));

        Assert.Equal(notes, _stage.TakeNotes());
    }
}
