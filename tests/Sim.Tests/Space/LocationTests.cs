/*
 * Checks where bodies may stand: free places, the search for the nearest one, random places and
 * lines of sight. Tests fill the scene through _battle, then ask the engine for a place near a
 * taken or invalid one. The expected positions follow from radii of 50, a search that tries places
 * 150 units apart, and walls at x 1500.
 */
namespace Skarn.Sim.Tests;

public sealed class LocationTests : IDisposable
{
    /// <summary>
    /// The registered check answers true for every pair it is asked about, so it exempts nobody
    /// from taking room.
    /// </summary>
    readonly TestEngine _battle = new(engine => engine.RegCollideCheck((_, _) => true));

    ISimEngine Engine => _battle.Engine;

    public void Dispose() => _battle.Dispose();

    [Fact]
    public void Newcomers_line_up_around_a_taken_place()
    {
        var places = new List<string>();
        for (var i = 0; i < 10; i++)
        {
            var body = SimCollideFactory.get(SimCollideType.capsule);
            body.radius = 50;
            var position = Engine.GetPosition(Engine.CreateSimObject("player", 0, 0, 0, 0, body, false));
            places.Add($"{position.x},{position.z}");
        }

        // The place asked for comes first, then its four neighbours at 150 with z before x, then
        // the diagonals, and only then the next ring at 300.
        Assert.Equal("0,0 0,150 0,-150 150,0 -150,0 150,150 -150,150 150,-150 -150,-150 0,300", string.Join(' ', places));
    }

    [Fact]
    public void Place_is_free_for_those_who_need_no_room()
    {
        var npc = _battle.Add("npc");
        var player = _battle.Add("player", 500);
        var item = _battle.Add("item", 700);

        // Touching counts as taken: at 100 the two radii of 50 just meet, and one unit more is
        // free.
        Assert.False(Engine.IsEmptyLocation(player, 100, 0));
        Assert.True(Engine.IsEmptyLocation(player, 101, 0));
        Assert.True(Engine.IsEmptyLocation(player, 700, 0));     // Items take no room.
        // A body does not stand in its own way.
        Assert.True(Engine.IsEmptyLocation(npc, 0, 0));
        Assert.True(Engine.SearchLocation(item, Point3.Zero, out var location));
        Assert.Equal(Point3.Zero, location);
        // The attribute lifts the npc's claim to the origin but not the wall's: 1480 + 50 goes
        // past 1500.
        Engine.SetAttr(player, "cantCollide", 1);
        Assert.True(Engine.IsEmptyLocation(player, 0, 0));
        Assert.False(Engine.IsEmptyLocation(player, 1480, 0));   // touches the wall
    }

    [Fact]
    public void Search_begins_in_the_scene()
    {
        var player = _battle.Add("player");

        // The near edge has ground, the far one none.
        Assert.True(Engine.SearchLocation(player, new(0, 0, -2500), out var location));
        Assert.Equal(new(0, 0, -2000), location);
        // The start is drawn in to z 2000, which has no ground, and one step of 150 back gives
        // 1850.
        Assert.True(Engine.SearchLocation(player, new(0, 0, 2500), out location));
        Assert.Equal(new(0, 0, 1850), location);
        Assert.False(Engine.SearchLocation(ObjectID.Null, new(0, 0, 2500), out location));
        Assert.Equal(new(0, 0, 2500), location);
    }

    [Fact]
    public void Big_search_goes_farther()
    {
        for (var x = -450; x <= 450; x += 150)
        {
            for (var z = -450; z <= 450; z += 150) _battle.Add("npc", x, z);
        }
        var player = _battle.Add("player", 1000);

        // The npcs hold each place out to 450, where the plain search gives up; the big one finds
        // 600, the next step.
        Assert.False(Engine.SearchLocation(player, Point3.Zero, out _));
        Assert.True(Engine.SearchLocationBig(player, Point3.Zero, out var location));
        Assert.Equal(new(0, 0, 600), location);
    }

    [Fact]
    public void Walker_stops_beside_a_taken_place()
    {
        var player = _battle.Add("player");
        _battle.Add("npc", 500, 100);

        Engine.StopMove(player, new(500, 0, 100));

        // 200 is just the two radii away from the npc, closer than the 150 units between
        // newcomers.
        Assert.Equal(new(500, 0, 200), Engine.GetPosition(player));
    }

    [Fact]
    public void Random_places_lie_on_valid_ground()
    {
        for (var i = 0; i < 200; i++)
        {
            Engine.GetRandomLocation(1900, 7, 0, 100, 600, out var x, out var y, out var z);
            Assert.True(Engine.sceneInfo.IsLocationValid(x, z, 0, out var height));
            Assert.Equal(height, y);

            Engine.GetRandomMoveTarget(1300, 0, 0, 200, 600, out x, out _, out _);
            Assert.InRange(x, 700, 1500 - 50);

            // Who touches the wall: most ways are blocked at once.
            Engine.GetRandomMoveTarget(1460, 0, 0, 20, 600, out x, out _, out _);
            // 1460 + 50 is already past the wall, so the start itself is the highest x allowed,
            // and 1460 - 600 = 860 the lowest.
            Assert.InRange(x, 860, 1460);
        }

        Engine.GetRandomLocation(9000, 7, 0, 100, 600, out var sx, out var sy, out var sz);
        Assert.Equal((9000, 7, 0), (sx, sy, sz));
    }

    [Fact]
    public void Sight_is_level_and_ends_at_walls()
    {
        Assert.True(Engine.TraceFly(0, 10, 0, 1400, 900, 0));
        // Only the starting height counts: from 10 the wall blocks the view although the target is
        // at 900, and from 200 it does not although the target is at 0.
        Assert.False(Engine.TraceFly(0, 10, 0, 1700, 900, 0));
        Assert.True(Engine.TraceFly(0, 200, 0, 1700, 0, 0));
        Assert.True(Engine.TraceMove(50, 0, 0, 0, 1700, 0, 0)); // gets to the wall
    }
}
