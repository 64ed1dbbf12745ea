/*
 * Checks what the ground does to those who stand on it or look for something there: grass patches,
 * lava and the search for the nearest sugar. Grass and lava are tested by placing objects in a
 * battle and reading attributes, buffers or the scene's record. Whether lava may take a square is
 * asked of SceneRegionManage on a drawn scene, without a battle. The search is asked of the same
 * class in a battle whose two sugars lie at known points.
 */
namespace Skarn.Sim.Tests;

public sealed class GroundTests
{
    [Fact]
    public void Grass_hides_by_patch()
    {
        using var battle = new TestBattle();
        var player = battle.Player(0);

        // Each place is read before the player moves on. Neighbouring points of one patch give the
        // same number, and -1 means no grass.
        int[] patches = [.. new[] { -700, -500, -300, 100, 300, 900 }.Select(x =>
        {
            battle.Place(player, x, 1900);
            return Engine.GetInt(player, Attr.grassId);
        })];

        Assert.Equal([-1, 1, 1, -1, 2, -1], patches);
    }

    /// <summary>The lava is a ring from (0, 0) to (800, 800), in cells of 200; it comes after 100 ms.</summary>
    [Fact]
    public void Lava_burns_who_enters_it_and_only_then()
    {
        using var battle = new TestBattle(content: config => config.SetBufferGroundConfig(new()
        {
            bufferItems = { [SceneRegionManage.BufferType.Lava] = new() { enterBuffer = SampleContent.Burning, leaveBuffer = SampleContent.Embers } },
            timeCreateEvents = { [100] = new() { type = SceneRegionManage.BufferType.Lava, min = new(0, 0), max = new(8, 8) } },
        }));
        var (inside, onBorder, dead, wolf) = (battle.Player(0), battle.Player(1), battle.Player(2), battle.Spawn(SampleContent.Wolf, -500, 0));
        battle.Place(inside, 500, 500);
        battle.Place(onBorder, 500, 100);
        battle.Place(dead, 900, 500);
        Engine.SetAttr(dead, Attr.alive, false);

        battle.Run();
        // The first frame ends before the 100 ms are over, and the second one brings the lava.
        Assert.False(Burns(onBorder));
        battle.Run();
        Assert.Equal(["0,0,8,8"], battle.Rows(battle.Scene, Rec.lavaRec));
        // The one inside stands in the hole of the ring and does not burn, and neither does the
        // dead one.
        Assert.Equal([false, true, false], new[] { inside, onBorder, dead }.Select(Burns));

        // With the buffer removed, a new one could come only from another entry. A step from lava
        // to lava is none, and the step out gives the leaving buffer.
        BufferManage.Instance.RemoveAllBuffer(onBorder);
        battle.Place(onBorder, 700, 100);
        Assert.False(Burns(onBorder));
        battle.Place(onBorder, 700, -300);
        Assert.True(BufferManage.Instance.ExistsBuffer(onBorder, SampleContent.Embers));

        // The wolf shows that entering burns others than players too.
        battle.Place(wolf, 100, 500);
        Assert.True(Burns(wolf));

        static bool Burns(ObjectID objId) => BufferManage.Instance.ExistsBuffer(objId, SampleContent.Burning);
    }

    /// <summary>Who stood beside a wall that the lava looked at won the escape.</summary>
    [Theory]
    [InlineData("..\n..", true)]
    [InlineData("##\n#.", true)]
    [InlineData(".#\n##", true)]
    [InlineData("##\n##", false)]
    public void Lava_takes_squares_that_are_walled_only_in_part(string picture, bool burns)
    {
        // The four characters are the quarters of one lava square of 200. One open quarter is
        // enough, and then all four points must give the same answer, whichever of them is asked
        // about.
        var scene = Ground.Draw(picture);
        foreach (var (x, z) in (ReadOnlySpan<(int, int)>)[(0, 0), (100, 0), (0, 100), (100, 100)])
            Assert.Equal(burns, SceneRegionManage.CanTakeGround(scene, x, z));
        // Points beside the drawing lie outside the scene and are refused.
        Assert.False(SceneRegionManage.CanTakeGround(scene, -100, 0));
        Assert.False(SceneRegionManage.CanTakeGround(scene, 200, 0));
    }

    /// <summary>Sugars lie at (-1300, 900) and, further round by one ring, at (-500, 900).</summary>
    [Theory]
    [InlineData(-1310, 910, true, -1310, 910)]
    [InlineData(-1310, -300, true, -1310, 900)]
    [InlineData(-1310, -500, false, -1310, -500)]
    [InlineData(-900, 700, true, -500, 900)]        // both in the second ring: east before west
    [InlineData(-700, 300, true, -500, 900)]        // a corner of the third ring before a side of the fourth
    [InlineData(1900, 900, false, 1900, 900)]       // a point without a sugar does not count
    public void Bots_look_for_sugar_ring_by_ring(int x, int z, bool found, int foundX, int foundZ)
    {
        using var battle = new TestBattle(content: config =>
        {
            config.SetSugarConfig(new() { propItemBeginCount = 2, propItemBeginRefreshTime = 100000, items = [new() { index = 0, x = -1300, z = 900 }, new() { index = 1, x = -500, z = 900 }] });
        });
        // A coordinate whose cell already fits is returned as it came, which is why x stays -1310
        // in the second row. That sugar is six cells away and is found; at seven the search gives
        // up and returns the starting point.
        Assert.Equal(found, Module<SceneRegionManage>().GetNearestRegionItem(new(x, 0, z), RegionItemType.sugar, out var nearX, out var nearZ));
        Assert.Equal((foundX, foundZ), (nearX, nearZ));
    }
}
