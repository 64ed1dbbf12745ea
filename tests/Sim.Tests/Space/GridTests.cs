/*
 * Checks how the engine sorts bodies into cells and finds them again by circle, sector and box.
 * Tests place bodies through _battle and compare the ids the engine returns, some of them turned
 * into short names through a dictionary so that a failure can be read. The circle search goes cell
 * by cell, so the order of its results is tested too, while the sector test sorts both sides
 * first.
 */
namespace Skarn.Sim.Tests;

/// <summary>Cells of 200 units, the first at (-2000, -2000): the origin lies in cell (10, 10).</summary>
public sealed class GridTests : IDisposable
{
    readonly TestEngine _battle = new();

    ISimEngine Engine => _battle.Engine;

    public void Dispose() => _battle.Dispose();

    [Theory]
    [InlineData(-2000, -2000, true, 0, 0, 0)]
    [InlineData(0, -1, true, 10, 9, 190)]
    [InlineData(1999, 1999, true, 19, 19, 399)]
    [InlineData(2000, 0, true, 20, 10, -1)]      // the far edge belongs to the scene but to no cell
    [InlineData(2001, 0, false, -1, -1, -1)]
    public void Place_has_a_cell(int x, int z, bool inside, int col, int row, int index)
    {
        // Columns and rows count from -2000, so z -1 lies in row 1999 / 200 = 9. The index is row
        // * 20 + column, here 9 * 20 + 10 = 190.
        Assert.Equal(inside, Engine.GetGrid(x, z, out var grid));
        Assert.Equal(new(col, row), grid);
        Assert.Equal(index, Engine.GetGridIndex(grid));
    }

    [Fact]
    public void Cells_know_their_players_and_tag()
    {
        var changes = new List<string>();
        // Records each change of cell; -1,-1 is the cell before creation and after destruction.
        Engine.RegEventCallback("player", SimEventType.onGridChanged, (object? _, SimObjectGridChangedEventArgs args) => changes.Add($"{args.oldGrid} > {args.newGrid}"));
        var first = _battle.Add("player");
        var second = _battle.Add("player", 10);
        _battle.Add("npc", 20);
        Engine.GetGrid(0, 0, out var home);
        Engine.GetGrid(200, 0, out var next);
        Assert.Null(Engine.GetGridPlayers(next));

        // 150 is still in the cell from 0 to 200, so this raises no event and keeps the order.
        Engine.StopAt(first, new(150, 0, 0), 0, true);
        Assert.Equal([first, second], Engine.GetGridPlayers(home)!);
        Engine.StopAt(first, new(250, 0, 0), 0, true);
        Assert.Equal([second], Engine.GetGridPlayers(home)!);
        Assert.Equal([first], Engine.GetGridPlayers(next)!);
        // Coming back puts the player at the end of the list, behind the one who stayed.
        Engine.StopAt(first, new(20, 0, 0), 0, true);
        Assert.Equal([second, first], Engine.GetGridPlayers(home)!);
        Engine.DeststroySimObject(first);
        Assert.Equal([second], Engine.GetGridPlayers(home)!);
        Assert.Equal(["-1,-1 > 10,10", "-1,-1 > 10,10", "10,10 > 11,10", "11,10 > 10,10", "10,10 > -1,-1"], changes);

        Assert.Null(Engine.GetGridTag(home));
        Assert.True(Engine.SetGridTag(home, "grass"));
        Assert.Equal("grass", Engine.GetGridTag(home));
        // Outside the grid nothing is stored, and the tag reads as false, where a cell without a
        // tag gives null.
        Assert.False(Engine.SetGridTag(Point.MinusOne, "grass"));
        Assert.Equal(false, Engine.GetGridTag(Point.MinusOne));
        Assert.Null(Engine.GetGridPlayers(Point.MinusOne));
    }

    /// <summary>Cells in order of distance, equally far ones in an order of their own, and in each cell who came first.</summary>
    [Fact]
    public void Range_lists_near_cells_first()
    {
        var places = new Dictionary<ObjectID, string>();
        for (var z = -400; z <= 400; z += 200)
        {
            // One item stands in the middle of each of 25 cells, named by its cell's offset from
            // the one at the origin.
            for (var x = -400; x <= 400; x += 200) places.Add(_battle.Add("item", x + 100, z + 100), $"{x / 200},{z / 200}");
        }
        places.Add(_battle.Add("item", 150, 150), "again");

        var found = Engine.GetRangeObjectByPoint(100, 100, 400, 0).Select(id => places[id]);

        // A body counts when its edge is in reach: 400 + 50 = 450 takes offsets such as 1,2 at a
        // distance of 447, but not the corners at 565.
        Assert.Equal("0,0 again 1,0 0,1 0,-1 -1,0 1,1 1,-1 -1,1 -1,-1 2,0 0,2 -2,0 0,-2 -1,2 -1,-2 1,-2 1,2 2,1 -2,-1 2,-1 -2,1", string.Join(' ', found));
    }

    [Fact]
    public void Range_finds_who_touches_the_circle()
    {
        var player = _battle.Add("player");
        var item = _battle.Add("item", 150);
        var bullet = _battle.Add("bullet", 0, 151);

        // The item's edge is at 150 - 50 = 100 and the bullet's at 101. The asking player is left
        // out, while the search by point below finds it.
        Assert.Equal([item], Engine.GetRangeObject(player, 100, 0)!);
        Assert.Equal([item, bullet], Engine.GetRangeObject(player, 101, 0)!);
        Assert.Equal([item], Engine.GetRangeObject(player, 101, 14)!);
        Assert.Equal([player, item], Engine.GetRangeObjectByPoint(0, 0, 100, 0));
        Assert.Empty(Engine.GetRangeObjectByPoint(5000, 0, 9000, 0));
        Assert.Null(Engine.GetRangeObject(ObjectID.Null, 100, 0));
    }

    [Theory]
    [InlineData(0, 45, "n ne")]
    [InlineData(350, 45, "n")]
    [InlineData(350, 55, "n ne")]
    [InlineData(10, 100, "n e w ne")]
    [InlineData(180, 180, "n s e w ne")]
    [InlineData(0, -1, "")]
    public void Sector_takes_those_whose_centre_it_holds(int angle, int half, string expected)
    {
        var player = _battle.Add("player");
        var names = new Dictionary<ObjectID, string>
        {
            [_battle.Add("npc", 0, 150)] = "n",
            [_battle.Add("npc", 0, -150)] = "s",
            [_battle.Add("npc", 150, 0)] = "e",
            [_battle.Add("npc", -150, 0)] = "w",
            [_battle.Add("npc", 140, 140)] = "ne",
        };

        // Angle 0 points along +z and 90 along +x, and half opens to either side: 350 with 55
        // reaches from 295 to 45, ends included, so ne at 45 is taken and w at 270 is not.
        var found = Engine.GetSectorObject(player, angle, 200, half, 0)!.Select(id => names[id]);

        Assert.Equal(expected.Split(' ', StringSplitOptions.RemoveEmptyEntries).Order(), found.Order());
    }

    /// <summary>A box of 100 by 300 units ahead of the player, who heads along +x. Other bodies have a radius of 50.</summary>
    [Theory]
    [InlineData(200, 0, true)]
    [InlineData(200, 100, true)]
    [InlineData(200, 101, false)]
    [InlineData(-50, 0, true)]        // it begins behind the player
    [InlineData(-101, 0, false)]
    [InlineData(300, 0, true)]
    [InlineData(301, 0, false)]       // though its body reaches in: its centre is too far from the middle
    [InlineData(0, 200, false)]
    public void Rectangle_takes_whose_box_meets_it(int x, int z, bool taken)
    {
        var player = _battle.Add("player");
        var item = _battle.Add("item", x, z);

        // Sideways, half the width and the body's radius make 50 + 50 = 100, so z 100 is taken and
        // 101 is not.
        var found = Engine.GetRectangleObject(player, 90, 200, 0, 300, 100, (int)SimObjectType.item);

        Assert.Equal(taken ? [item] : [], found);
    }
}
