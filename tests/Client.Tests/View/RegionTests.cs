/*
 * Checks what a battle shows on the ground and who carries its flag. AddMap makes tile maps that
 * the floor manager and the marks find by key, and the tests then change battle records, nodes or
 * attributes and read the result back from the map or from FlagManager. The changes take effect
 * without a Step.
 */
using Skarn.Platform;
using Skarn.Sim;

namespace Skarn.Client.Tests;

public sealed class RegionTests : IDisposable
{
    readonly ShownBattle _battle = new();

    public void Dispose() => _battle.Dispose();

    /// <summary>
    /// Cells are 200 wide, so the point (300, 0, -100) used below lies in cell (1, -1). With a
    /// tile, the block fills cells -20 to 19 both ways; without one the map starts empty.
    /// </summary>
    static TileMap AddMap(string key, Sprite? tile = null)
    {
        var map = new Node().Add(new TileMap { CellSize = 200, Blocks = tile is null ? [] : [new() { X = -20, Y = -20, Width = 40, Height = 40, Sprite = tile }] });
        map.Node.Add(new TileMapComponent { key = key });
        return map;
    }

    /// <summary>
    /// A new object on each call: blue and red look the same and are told apart by reference with
    /// Assert.Same.
    /// </summary>
    static Sprite Tile() => new() { Texture = UiMesh.White, Source = new(0, 0, 1, 1), Size = new(1, 1) };

    [Fact]
    public void Floors_show_the_camp_that_holds_them()
    {
        var (blue, red) = (Tile(), Tile());
        var shown = AddMap("floor");
        AddMap("blue", blue);
        AddMap("red", red);
        MatchFightConfig.GetConfig("VantriCamp")!.GetSceneRegionConfig("Isle")!.floor = new() { items = [new() { x = 300, z = -100 }] };
        new Node().Add(new FloorManager { database = new() { tileMapKey = "floor", blueDataMapKey = "blue", redDataMapKey = "red" } });
        var scene = SimClient.Instance!.scene!;
        // The loop writes to row 0, so the row must exist first.
        if (scene.GetRecordRows(Rec.floorOccupyRec) == 0) scene.AddRecordRow(Rec.floorOccupyRec, -1, VarList.Of(0L));

        foreach (var holders in new[] { 0L, 1L, 0L })
        {
            // Writing the complement first makes the second write a real change in every round,
            // even in the first, where the grid may hold 0 already.
            scene.UpdateRecordGrid(Rec.floorOccupyRec, 0, 0, ~holders);
            scene.UpdateRecordGrid(Rec.floorOccupyRec, 0, 0, holders);
            Assert.Same(holders == 1 ? red : blue, shown.GetTile(shown.WorldToCell(new(300, 0, -100))));
        }
    }

    [Fact]
    public void A_mark_goes_from_the_cell_that_it_was_set_in()
    {
        var (map, tile) = (AddMap("marks"), Tile());
        var mark = new Node { Position = new(300, 0, -100) }.Add(new TileIconBehaviour { tileMapKey = "marks", tile = tile });
        Assert.Same(tile, map.GetTile((1, -1)));
        // At the origin the mark would compute cell (0, 0), so it has to remember (1, -1) to clear
        // the right tile when it is switched off.
        mark.Node.Position = default;
        mark.Node.Active = false;
        Assert.Null(map.GetTile((1, -1)));
    }

    [Fact]
    public void Only_who_carries_the_flag_is_said_to_have_it()
    {
        var flags = new Node().Add(new FlagManager { data = new() });
        // The players were there before the FlagManager; catching up makes the view show all anew
        // with the manager in place.
        _battle.CatchUp();
        var player = ShownBattle.Player;
        Assert.False(flags.QueryHasFlag(player.visualID));

        player.SetAttr(Attr.canOccupyFloor, 1);
        Assert.True(flags.QueryHasFlag(player.visualID));
        Assert.False(flags.QueryHasFlag(ShownBattle.Friend.visualID));

        player.SetAttr(Attr.canOccupyFloor, 0);
        Assert.False(flags.QueryHasFlag(player.visualID));
    }
}
