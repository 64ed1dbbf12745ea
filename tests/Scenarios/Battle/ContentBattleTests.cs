using Skarn.Sim;

namespace Skarn.Scenarios;

public sealed class ContentBattleTests
{
    [Fact]
    public void Authored_content_makes_a_lively_battle()
    {
        using var battle = new ContentBattle(BattleType.VantriCamp, "SugarIsland", 3, 3, 3, 3, 3, 3, 3, 3, 3, 3);
        battle.Run(1000);
        var engine = ISimEngine.Instance!;
        var players = engine.GetObjectsByLogicType(LogicType.player)!.ToDictionary(player => player, player => engine.GetPosition(player));
        var hits = 0;
        foreach (var player in players.Keys) engine.AddCommandCallback(player, SimCommandID.beDamage, _ => hits++);

        battle.Run(60000);

        Assert.Empty(battle.TakeErrors());
        Assert.Equal(10, players.Count);
        Assert.All(players, player => Assert.NotEqual(player.Value, engine.GetPosition(player.Key)));
        Assert.True(hits > 0, "nobody was hit");
    }

    [Fact]
    public void Names_in_the_battle_tables_mean_something()
    {
        using var battle = new ContentBattle(BattleType.VantriCamp, "SugarIsland", 3, 3);
        Assert.Empty(ContentNames.FindUnknown());
    }
}
