namespace Skarn.Sim.Tests;

public sealed class WalkTests : IDisposable
{
    readonly MotionStage _stage = new();

    ISimEngine Engine => _stage.Engine;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Walker_is_where_its_start_and_the_tick_have_it()
    {
        var npc = _stage.Add("npc");

        Assert.True(Engine.MoveTarget(npc, new(0, 0, 0), new(180, 0, 240), 600));
        Assert.Equal("[moveTarget], began moveTarget", _stage.TakeNotes());
        _stage.Run(1);
        Assert.Equal("18,24", _stage.Place(npc));
        _stage.Run(8);
        Assert.Equal("162,216", _stage.Place(npc));
        Assert.Equal("", _stage.TakeNotes());

        _stage.Run(1);
        Assert.Equal(new Point3(180, 0, 240), Engine.GetPosition(npc));
        Assert.Equal(MoveType.stop, Engine.GetMoveType(npc));
        Assert.Equal("moved succceed", _stage.TakeNotes());
    }

    [Fact]
    public void Walk_along_a_heading_ends_after_three_seconds_unless_renewed()
    {
        var npc = _stage.Add("npc");

        Engine.Move(npc, 90, 200);
        _stage.Run(20);
        Engine.Move(npc, Engine.GetMoveAngle(npc), 100);
        Assert.Equal("[moveTarget], began moveTarget, [moveTarget]", _stage.TakeNotes());

        _stage.Run(59);
        Assert.Equal("495,0", _stage.Place(npc));
        _stage.Run(1);
        Assert.Equal("500,0", _stage.Place(npc));
        Assert.Equal("moved succceed", _stage.TakeNotes());
    }

    [Fact]
    public void Walker_keeps_its_height_beyond_the_border()
    {
        var npc = _stage.Add("npc", 0, 1900);

        Engine.Move(npc, 0, 1000);
        _stage.Run(4);

        Assert.Equal("0,2100", _stage.Place(npc));
        Assert.Equal(0, Engine.GetPosition(npc).y);
    }

    [Fact]
    public void Motion_begun_in_the_last_step_of_a_walk_is_not_ended_by_it()
    {
        var npc = _stage.Add("npc", 150);
        Engine.RegEventCallback("npc", SimEventType.onGridChanged, (object? _, SimObjectGridChangedEventArgs e) => { Engine.Move(e.objId, 90, 100); });

        Engine.MoveTarget(npc, Engine.GetPosition(npc), new(210, 0, 0), 1200);
        _stage.Run(1);

        Assert.Equal("210,0", _stage.Place(npc));
        Assert.Equal(MoveType.moveTarget, Engine.GetMoveType(npc));
        _stage.Run(1);
        Assert.Equal("215,0", _stage.Place(npc));
    }

    // The wall begins at x = 1500; a body of radius 50 stands against it at 1447.
    [Theory]
    [InlineData("player", false, "[stopMove]")]
    [InlineData("npc", false, "")]
    [InlineData("npc", true, "[stopMove], moved cancel, hit nothing, moved collide")]
    public void Walk_into_a_wall_is_refused(string logicType, bool moves, string notes)
    {
        var walker = logicType == "player" ? _stage.AddMainPlayer(1447) : _stage.Add(logicType, 1447);
        if (moves) Engine.Move(walker, 0, 100);
        _stage.TakeNotes();

        Assert.False(Engine.MoveTarget(walker, new(1447, 0, 0), new(1700, 0, 0), 100));

        Assert.Equal(notes, _stage.TakeNotes());
        Assert.Equal(MoveType.stop, Engine.GetMoveType(walker));
    }

    // Objects stop 20 units before a circle.
    [Theory]
    [InlineData(60, true, false, "")]
    [InlineData(60, true, true, "[stopMove], moved cancel, hit nothing, moved collide")]
    [InlineData(80, true, false, "[moveTarget], began moveTarget, [stopMove], hit nothing, moved collide")]
    [InlineData(60, false, false, "[moveTarget], began moveTarget, moved succceed")]
    public void Obstacle_circle_refuses_or_shortens_a_walk(int distance, bool collides, bool moves, string notes)
    {
        var npc = _stage.Add("npc");
        Engine.AddObstacleCircle("rock", new Point3(distance + 100, 0, 0), (Fix64)100);
        Engine.SetCollideTerrain(npc, collides);
        Engine.SetCollideCircle(npc, collides);
        if (moves) Engine.Move(npc, 180, 100);
        _stage.TakeNotes();

        Engine.MoveTarget(npc, new(0, 0, 0), new(400, 0, 0), 1000);
        _stage.Run(10);

        Assert.Equal(notes, _stage.TakeNotes());
    }

    [Fact]
    public void Walker_stops_at_what_is_in_its_way()
    {
        var npc = _stage.Add("npc");
        _stage.Add("item", 300);

        Engine.MoveTarget(npc, new(0, 0, 0), new(600, 0, 0), 1000);
        _stage.Run(10);

        Assert.Equal("198,0", _stage.Place(npc));
        Assert.Equal("[moveTarget], began moveTarget, [stopMove], hit item, moved collide", _stage.TakeNotes());
    }

    [Fact]
    public void Object_destroyed_in_its_own_step_is_gone()
    {
        var npc = _stage.Add("npc");
        _stage.Add("item", 150);
        Engine.RegEventCallback("npc", SimEventType.onCheckCollide, (object? _, SimObjectCheckCollideEventArgs e) => { Engine.DeststroySimObject(e.objId); });

        Engine.Move(npc, 90, 1000);
        _stage.Run(2);

        Assert.Equal("[moveTarget], began moveTarget", _stage.TakeNotes());
        Assert.Empty(Engine.GetRangeObjectByPoint(0, 0, 1000, (int)SimObjectType.npc));
    }

    [Fact]
    public void Walked_distance_is_told_in_thresholds()
    {
        var npc = _stage.Add("npc");
        Engine.SetMoveDistanceThresholdValue(npc, 100);
        Engine.Move(npc, 90, 1200);
        _stage.TakeNotes();

        _stage.Run(1);
        Assert.Equal("", _stage.TakeNotes());
        _stage.Run(1);
        Assert.Equal("walked 1", _stage.TakeNotes());
        Engine.Move(npc, 90, 5000); // 250 units on top of the 20 that are left
        _stage.Run(1);
        Assert.Equal("[moveTarget], walked 2", _stage.TakeNotes());
        Engine.Move(npc, 90, 600); // exactly 100
        _stage.Run(1);
        Assert.Equal("[moveTarget]", _stage.TakeNotes());
    }

    [Fact]
    public void Threshold_may_be_taken_away_in_its_own_event()
    {
        var npc = _stage.Add("npc");
        Engine.SetMoveDistanceThresholdValue(npc, 10);
        Engine.RegEventCallback("npc", SimEventType.onMoveDistanceThresholdValue, (object? _, SimObjectMoveDistanceThresholdValueEventArgs e) =>
            Engine.SetMoveDistanceThresholdValue(e.objId, 0));

        Engine.Move(npc, 90, 1000);
        _stage.Run(2);

        Assert.Equal("100,0", _stage.Place(npc));
    }

    [Fact]
    public void Walker_that_may_not_stand_where_it_stops_walks_back()
    {
        var npc = _stage.Add("npc", 1400);
        Engine.Move(npc, 90, 1400); // Nothing is traced: the walk leads beside the wall.
        _stage.Run(1);
        _stage.TakeNotes();

        Assert.True(Engine.StopMove(npc));
        Assert.Equal("[moveTarget]", _stage.TakeNotes());
        _stage.Run(10);

        Assert.Equal("1370,0", _stage.Place(npc));
        Assert.Equal("moved succceed", _stage.TakeNotes());
    }

    [Fact]
    public void Stopped_main_player_hears_of_it_only_when_its_client_stands_elsewhere()
    {
        var player = _stage.AddMainPlayer();
        Engine.Move(player, 90, 200);
        _stage.Run(1);
        _stage.TakeNotes();

        Engine.StopMove(player, new(30, 0, 0));
        Assert.Equal("moved cancel", _stage.TakeNotes());
        Engine.StopMove(player, new(40, 0, 0), clientForceStop: true);
        Assert.Equal("[stopMove], moved cancel", _stage.TakeNotes());
        Assert.False(Engine.StopMove(player, new(40, 0, 0)));
        Assert.Equal("[stopMove]", _stage.TakeNotes());
        Engine.StopMove(player, new(-2500, 0, 0)); // Outside the scene: it stands at the border.
        Assert.Equal("[stopMove], moved cancel", _stage.TakeNotes());
    }

    [Fact]
    public void Placing_an_object_where_it_stands_only_ends_its_motion()
    {
        var player = _stage.AddMainPlayer();
        Engine.Move(player, 90, 200);
        _stage.TakeNotes();

        Engine.StopAt(player, new(0, 0, 0), 0, true, forceUpdate: true, samePosUpdate: true);
        Assert.Equal(MoveType.moveTarget, Engine.GetMoveType(player));
        Engine.StopAt(player, new(0, 0, 0), 0, true);
        Assert.Equal(MoveType.stop, Engine.GetMoveType(player));
        Assert.Equal("", _stage.TakeNotes());

        Engine.StopAt(player, new(100, 0, 0), 0, true);
        Engine.StopAt(player, new(200, 0, 0), 0, true, notMainPlayerSendClient: true);
        Assert.Equal("[stopAt], placed, placed", _stage.TakeNotes());
        Assert.Equal("200,0", _stage.Place(player));
    }

    [Fact]
    public void Object_without_a_place_does_not_move_until_it_is_given_one()
    {
        var npc = Engine.CreateSimObject("npc");
        Engine.Move(npc, 90, 100);
        _stage.Run(1);
        Assert.Equal("0,0", _stage.Place(npc));

        Engine.StopAt(npc, new(0, 0, 0), 0, true);
        Engine.Move(npc, 90, 100);
        _stage.Run(1);
        Assert.Equal("5,0", _stage.Place(npc));
    }
}
