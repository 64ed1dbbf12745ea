/*
 * Checks who owns the floors of a scene and how they change hands. Players get their floors at the
 * start of a battle; later, battle.Place moves a player, who takes enemy floors there if it may,
 * and SceneRegionManage can also hand over floors at random. The results are read as counts for
 * each player from the players' attributes, as counts for each camp from the scene's, and as bits
 * of a record. MayOccupy has to come before Place, since the floors are taken on arrival.
 */
namespace Skarn.Sim.Tests;

/// <summary>In the sample battle each camp has 20 floors along the near edge, 10 for each player; the camps meet at x 0.</summary>
public sealed class FloorTests
{
    static int Floors(ObjectID player) => Engine.GetInt(player, Attr.floorOccupyCount);

    static int[] Floors(TestBattle battle) => [.. Enumerable.Range(0, 4).Select(i => Floors(battle.Player(i)))];

    static (int, int) Camps(TestBattle battle) =>
        (Engine.GetInt(battle.Scene, Attr.floorOccupyCountCamp_0), Engine.GetInt(battle.Scene, Attr.floorOccupyCountCamp_1));

    static ObjectID MayOccupy(ObjectID player)
    {
        Engine.SetAttr(player, Attr.canOccupyFloor, 1);
        return player;
    }

    [Fact]
    public void Last_player_of_a_camp_gets_the_remaining_floors()
    {
        var floors = new SimFloorConfig();
        // The points are 400 apart, which is two cells, so a player standing on one floor has no
        // other floor in the cells around it.
        for (var i = 0; i < 7; i++) floors.items.Add(new() { index = i, x = -1900 + 400 * i, z = -1900 });
        using var battle = new TestBattle(content: config => config.SetFloorConfig(floors), setUp: info =>
        {
            // Three players in the first camp need a third place to be born, and 6 is room for
            // three in each of two camps.
            info.playerCount = 6;
            info.bornPosition.Add(new(0, new(-1000, 0, 0), 90));
        }, begin: begin => begin.Players = [.. new[] { 0, 0, 0, 1 }.Select((group, i) => new BeginRecord.Entry(group, $"p{i}", SampleContent.Archer))]);

        // 7 floors for 3 players make 2 each, and the last one gets the odd floor as well.
        Assert.Equal([2, 2, 3, 0], Floors(battle));
        Assert.Equal((7, 0), Camps(battle));

        // Floor 3 was the second of player 1, who drops from 2 to 1.
        battle.Place(MayOccupy(battle.Player(3)), floors.items[3].x, -1900);
        Assert.Equal([2, 1, 3, 1], Floors(battle));
    }

    [Fact]
    public void Player_takes_the_enemy_floors_in_and_around_its_cell()
    {
        using var battle = new TestBattle(content: config => config.SetOccupyFloorAddBuffer(SampleContent.Strength));
        var player = MayOccupy(battle.Player(2));
        battle.Listen(player, SimCommandID.occupyFloor);
        // Bit i stands for floor i and is set when the second camp owns it: at the start these are
        // 20 to 39.
        Assert.Equal([$"{0xFFFFF00000}"], battle.Rows(battle.Scene, Rec.floorOccupyRec));

        battle.Place(player, -100, -1700);

        // The cells around reach two columns over the border, in both rows: floors 8, 9, 18 and
        // 19. Players 0 and 1 lose two each.
        Assert.Equal([8, 8, 14, 10], Floors(battle));
        Assert.Equal((16, 24), Camps(battle));
        Assert.Equal([$"{0xFFFFF00000 | 1 << 8 | 1 << 9 | 1 << 18 | 1 << 19}"], battle.Rows(battle.Scene, Rec.floorOccupyRec));
        Assert.Equal([$"occupyFloor,{player}"], battle.TakeHeard());
        Assert.True(BufferManage.Instance.ExistsBuffer(player, SampleContent.Strength));

        battle.Place(player, 100, -1700);       // all its own camp's by now
        battle.Place(player, 100, -1500);       // no floor, though enemy floors were near
        Assert.Equal((16, 24), Camps(battle));
        Assert.Empty(battle.TakeHeard());

        battle.Place(MayOccupy(battle.Player(0)), -100, -1900);
        // Six floors lie around this cell. Player 0 wins back the four and takes two beyond the
        // border, one from player 2 and one from player 3: 8 + 6 = 14, 14 - 5 = 9 and 10 - 1 = 9.
        Assert.Equal([14, 8, 9, 9], Floors(battle));
    }

    [Theory]
    [InlineData(BattleType.VantriCamp, Attr.alive, false)]
    [InlineData(BattleType.VantriCamp, Attr.canOccupyFloor, 0)]
    [InlineData(BattleType.VantriCamp, Attr.camp, 7)]       // a guest of no camp
    [InlineData(BattleType.VantriDouble, Attr.canOccupyFloor, 1)]
    public void Others_take_no_floor(BattleType type, string attrName, object value)
    {
        using var battle = new TestBattle(type);
        // Permission is given first, so that a row then takes away one condition alone. In the
        // last row it stays, and the mode itself is what forbids taking floors.
        var player = MayOccupy(battle.Player(2));
        Engine.SetAttr(player, attrName, value is int number ? number : (bool)value);
        var before = Camps(battle);

        battle.Place(player, -100, -1700);

        Assert.Equal(before, Camps(battle));
    }

    [Fact]
    public void Robbers_take_random_floors_until_none_is_left()
    {
        using var battle = new TestBattle();
        var regions = Module<SceneRegionManage>();
        int Rob(int count, int from = 0) => regions.RandomOccupyFloors(battle.Player(2), 1, from, count);

        // The result is the number of floors really taken: 0 for a count of 0 and for a camp that
        // does not exist, and 17 for 100 when no more are left.
        Assert.Equal(0, Rob(0));
        Assert.Equal(3, Rob(3));
        Assert.Equal((17, 23), Camps(battle));
        Assert.Equal(0, Rob(3, from: 2));
        Assert.True(regions.RandomGetEnemyFloorPos(1, out var x, out var z));
        Assert.True(x < 0 && z < -1600);

        Assert.Equal(17, Rob(100));
        Assert.Equal((0, 40), Camps(battle));
        // The robber gets all 20 floors itself, and its partner's 10 do not change.
        Assert.Equal([0, 0, 30, 10], Floors(battle));
        Assert.False(regions.RandomGetEnemyFloorPos(1, out _, out _));
    }

    /// <summary>Bots draw their goals from a camp's floors in an order that all machines must share: a new floor takes the place that became free last.</summary>
    [Fact]
    public void Floors_change_hands_in_the_same_order_everywhere()
    {
        var floors = new SimFloorConfig();
        for (var i = 0; i < 6; i++) floors.items.Add(new() { index = i, defaultCamp = i / 4, x = -1900 + 400 * i, z = -1900 });
        using var battle = new TestBattle(content: config => config.SetFloorConfig(floors));
        Assert.Equal([0, 1, 2, 3], Order());

        foreach (var (player, floor) in new[] { (2, 1), (2, 3), (0, 5), (0, 4), (0, 1) }) battle.Place(MayOccupy(battle.Player(player)), -1900 + 400 * floor, -1900);
        // Floors 1 and 3 leave the second and the fourth place. Floor 5 takes the fourth, which
        // became free last, floor 4 the second, and floor 1, coming back when no place is free,
        // goes to the end.
        Assert.Equal([0, 4, 2, 5, 1], Order());

        // By the same seed the draw is known before.
        static int[] Order()
        {
            var byDraw = new SortedDictionary<int, int>();
            for (var seed = 1; seed < 100; seed++)
            {
                // The seed is set twice: once for the draw inside the method and once to repeat it
                // here over the same range. This gives the place in the list that belongs to the
                // floor found, so the method must go on drawing once over the camp's count.
                Engine.SetSeed(seed);
                Module<SceneRegionManage>().RandomGetEnemyFloorPos(1, out var x, out _);
                Engine.SetSeed(seed);
                byDraw[Engine.Range(0, Engine.GetInt(Module<BattleManage>().SimScene, Attr.floorOccupyCountCamp_0))] = (x + 1900) / 400;
            }
            return [.. byDraw.Values];
        }
    }

    [Fact]
    public void Wrong_floors_are_left_out()
    {
        var floors = new SimFloorConfig { items = [new() { index = 0, x = 100 }, new() { index = 7, x = 300 }, new() { index = 2, defaultCamp = 2, x = 500 }, new() { index = 3, x = 9999 }] };
        using var battle = new TestBattle(content: config => config.SetFloorConfig(floors));
        // Just the first floor remains. The others have an index that does not fit, a camp that
        // does not exist, and a point outside the scene.
        Assert.Equal((1, 0), Camps(battle));
        Assert.Contains("error init floor failed, default camp is illegal.2", battle.TakeErrors());
    }
}
