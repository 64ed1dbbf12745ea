/*
 * Checks how far a mover gets before bodies, walls and obstacle circles. A test places bodies
 * through _battle, then asks the engine, which answers whether the way is free, where the mover
 * arrives and who blocks it. xUnit makes a new instance for each case, so no bodies are left from
 * another, and Dispose ends the engine.
 */
namespace Skarn.Sim.Tests;

public sealed class CollisionTests : IDisposable
{
    readonly TestEngine _battle = new();

    ISimEngine Engine => _battle.Engine;

    public void Dispose() => _battle.Dispose();

    [Fact]
    public void Nearest_body_on_the_way_stops_the_mover_before_it()
    {
        var player = _battle.Add("player");
        _battle.Add("npc", 300, 20);
        var near = _battle.Add("npc", 250, 20);
        var equallyNear = _battle.Add("item", 250, 20);

        // The near npc and the item share one place, and the one added first is named. The mover
        // halts 102 units from it: two radii of 50 and a gap of 2.
        Assert.False(Engine.CheckCollide(player, new(400, 0, 0), out var arrive, out var blocker));
        Assert.Equal(near, blocker);
        Assert.Equal(50 + 50 + 2, Point3.Distance(arrive, Engine.GetPosition(near)));

        Engine.DeststroySimObject(near);
        Engine.CheckCollide(player, new(400, 0, 0), out _, out blocker);
        Assert.Equal(equallyNear, blocker);

        Assert.True(Engine.CheckCollide(player, new(-400, 0, 0), out arrive, out blocker));
        Assert.Equal((new(-400, 0, 0), ObjectID.Null), (arrive, blocker));
    }

    [Fact]
    public void Rules_let_the_mover_pass()
    {
        var player = _battle.Add("player");
        var friend = _battle.Add("player", 150);
        var foe = _battle.Add("player", 300);
        var npc = _battle.Add("npc", 300, 300);
        Engine.RegEventCallback("player", SimEventType.onCheckCollide, (object? sender, SimObjectCheckCollideEventArgs args) =>
        {
            // False lets the mover through, so it passes the friend at 150 and is stopped by the
            // foe at 300 - 102 = 198.
            args.result = args.collideObject != friend;
            Engine.CheckCollide(npc, Point3.Zero, out _, out _); // Rules may look at other ways meanwhile.
        });

        Assert.False(Engine.CheckCollide(player, new(400, 0, 0), out var arrive, out var blocker));
        Assert.Equal(foe, blocker);
        Assert.Equal(198, arrive.x);
    }

    /// <summary>Bullets without width were stopped by what they had left behind, and went through what they met.</summary>
    [Fact]
    public void Mover_without_width_is_stopped_by_what_lies_ahead()
    {
        var bullet = Engine.CreateSimObject("bullet", 0, 20, 0, 0, SimCollideFactory.get(SimCollideType.sphere), true);
        Engine.GetCollide(bullet)!.radius = 0;
        _battle.Add("npc", -60);
        Assert.True(Engine.CheckCollide(bullet, new(100, 20, 0), out _, out _));

        var target = _battle.Add("npc", 120);
        // The target begins at 120 - 50 = 70, so a way to 100 is stopped, while one to 60 ends
        // before it.
        Assert.False(Engine.CheckCollide(bullet, new(100, 20, 0), out _, out var blocker));
        Assert.Equal(target, blocker);
        Assert.True(Engine.CheckCollide(bullet, new(60, 20, 0), out _, out _));
    }

    [Fact]
    public void Mover_stays_where_there_is_no_room_before_its_blocker()
    {
        // Pushed away from the npc it would touch the wall at 1500.
        var player = _battle.Add("player", 1380);
        _battle.Add("npc", 1355);

        // Clear of the npc the player would stand at 1355 + 102 = 1457 and reach to 1507, so it
        // keeps its place.
        Assert.False(Engine.CheckCollide(player, new(1400, 0, 0), out var arrive, out _));
        Assert.Equal(Engine.GetPosition(player), arrive);
    }

    [Theory]
    [InlineData(-200, 200, -120)]     // from outside
    [InlineData(0, 300, 80)]          // from inside
    [InlineData(200, 150, 150)]       // does not reach it
    public void Obstacle_circle_keeps_movers_on_their_side(int from, int to, int end)
    {
        Engine.AddObstacleCircle("rock", Point3.Zero, (Fix64)100);
        var player = _battle.Add("player", from);

        // The mover's centre halts 20 units from the line, at -100 - 20 = -120 outside and 100 -
        // 20 = 80 inside. A circle is no object, so the blocker is null even when the way is
        // stopped.
        Assert.Equal(end == to, Engine.CheckCollide(player, new(to, 0, 0), out var arrive, out var blocker));
        Assert.Equal((new(end, 0, 0), ObjectID.Null), (arrive, blocker));
        Assert.Equal(end == to, Engine.TraceDynamicObstacle(from, 0, to, 0, true, out arrive));
        Assert.Equal(new(end, 0, 0), arrive);

        // The player ignores the circle from here on, yet the circle still exists: its name is
        // refused a second time.
        Engine.SetCollideCircle(player, false);
        Assert.True(Engine.CheckCollide(player, new(to, 0, 0), out _, out _));
        Assert.Throws<ArgumentException>(() => Engine.AddObstacleCircle("rock", player, Fix64.One));
        Engine.RemoveObstacleCircle("rock");
        Assert.True(Engine.TraceDynamicObstacle(from, 0, to, 0, true, out _));
    }
}
