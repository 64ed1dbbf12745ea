namespace Skarn.Sim.Tests;

/// <summary>What a player loses by its death, and how it comes back.</summary>
public sealed class DeathTests
{
    static void Kill(TestBattle battle, int victim)
    {
        Engine.SetAttr(battle.Player(victim), Attr.alive, false);
        Engine.SetAttr(battle.Player(victim), Attr.hp, 0);
        Module<ReliveManage>().HandlePlayerBeKill(battle.Player(victim));
    }

    [Theory]
    [InlineData(ReliveType.born, "-1000,-300", 90)]
    [InlineData((ReliveType)2, "0,500", 45)]        // where it died
    [InlineData(ReliveType.turn, "0,0", 0)]         // there are no places to take turns at
    public void Killed_player_returns_whole_after_its_time(ReliveType type, string place, int angle)
    {
        using var battle = new TestBattle(content: config => config.SetRelive(1000, type), setUp: info =>
        {
            if (type == ReliveType.turn) info.bornPosition.Clear();
        });
        var player = battle.Player(0);
        for (var i = 1; i < 4; i++) battle.Place(battle.Player(i), 200 * i, 1500);
        battle.Place(player, 0, 500, 45);
        battle.Listen(player, SimCommandID.relive, SimCommandID.outFight);

        Kill(battle, 0);
        Assert.Equal(Engine.tick + 1000, Engine.GetInt(player, Attr.reliveTime));
        battle.Run(950);
        Assert.False(Engine.GetBool(player, Attr.alive));
        battle.Run();

        Assert.True(Engine.GetBool(player, Attr.alive));
        Assert.Equal(1000, Engine.GetInt(player, Attr.hp));
        Assert.Equal((place, angle), (battle.PlaceOf(player), Engine.GetAngle(player)));
        Assert.Equal([$"relive,{player}", $"outFight,{player}"], battle.TakeHeard());
    }

    [Fact]
    public void All_players_share_one_cycle_of_start_points()
    {
        using var battle = new TestBattle(content: config => config.SetRelive(0, ReliveType.turn));
        for (var i = 0; i < 4; i++) battle.Place(battle.Player(i), 200 * i, 1500);
        List<string> places = [];
        for (var i = 0; i < 8; i++)
        {
            var player = i % 3;
            Kill(battle, player);
            battle.Run();
            places.Add(battle.PlaceOf(battle.Player(player)));
            battle.Place(battle.Player(player), 200 * player, 1500);
        }
        Assert.Equal(4, places[..4].Distinct().Count());
        Assert.Equal(places[..4], places[4..]);
    }

    /// <summary>The victim carries 95. Balls are worth 1, 5 and 20.</summary>
    [Theory]
    [InlineData(0, 29, 47, new[] { 3, 1, 2 })]
    [InlineData(3, 0, 76, new[] { 4, 3, 0 })]       // by its own hand: nobody robs it
    public void Victim_loses_a_share_to_its_killer_and_a_share_in_balls(int killer, int robbed, int left, int[] balls)
    {
        using var battle = new TestBattle();
        var victim = battle.Player(3);
        Engine.SetAttr(victim, Attr.propItem, 95);
        Engine.SetAttr(victim, Attr.playerExp, 60);
        battle.TakeSent();

        Engine.CommandToObject(SimCommand.beKilled.Create(victim, battle.Player(killer)));

        Assert.Equal(left, Engine.GetInt(victim, Attr.propItem));
        Assert.Equal(60 - (95 - left), Engine.GetInt(victim, Attr.playerExp));
        Assert.Equal(robbed, Engine.GetInt(battle.Player(0), Attr.playerExp));
        Assert.Equal(balls.Sum(), battle.TakeSent(SimCustomID.propItemFlyEffect).Length);

        battle.Run(950);
        Assert.Equal([0, 0, 0], Balls());
        battle.Run();
        Assert.Equal(balls, Balls());

        static int[] Balls()
        {
            var names = (Engine.GetObjectsByLogicType(LogicType.bufferItem) ?? []).ConvertAll(item => Engine.GetText(item, Attr.configName));
            return [.. new[] { PropItemManager.PROP_ITEM_1, PropItemManager.PROP_ITEM_2, PropItemManager.PROP_ITEM_3 }.Select(ball => names.Count(name => name == ball))];
        }
    }

    [Fact]
    public void Balls_without_worth_are_not_dropped()
    {
        using var battle = new TestBattle(content: config => config.SetPropItemScores(0, 5, 0));
        Engine.SetAttr(battle.Player(3), Attr.propItem, 95);
        battle.TakeSent();
        Engine.CommandToObject(SimCommand.beKilled.Create(battle.Player(3), battle.Player(0)));
        Assert.Equal(9, battle.TakeSent(SimCustomID.propItemFlyEffect).Length);
    }
}
