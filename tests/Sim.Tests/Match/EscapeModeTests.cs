namespace Skarn.Sim.Tests;

public sealed class EscapeModeTests
{
    [Fact]
    public void Last_one_standing_wins()
    {
        using var battle = new TestBattle(BattleType.VantriEscape);
        battle.Run(2000);
        battle.Kill(battle.Player(1), battle.Player(0));
        battle.Run(3000);           // nobody returns
        battle.Kill(battle.Player(0), battle.Player(3));
        battle.Kill(battle.Player(3), battle.Player(2));
        Assert.Equal(["0 p1 4", "1 p0 3", "2 p3 2", "3 p2 1"], battle.Steps);

        battle.Run();
        Assert.Equal([("p2", 5), ("p3", 5), ("p0", 5), ("p1", 2)], battle.Result!.items!.Select(item => (item.uid!, item.score)));
    }

    [Fact]
    public void Step_result_has_its_own_cells()
    {
        var json = new StepResult { version = "1.0", battleType = "VantriEscape", playerInfo = new() { uid = "p1", name = "妖", hero = 1, skin = 2, kill = 3, score = 4, triple = 5, quadra = 6, penta = 7, god = 8, rank = 9 } }.ToJson();
        Assert.Equal("""{"version":"1.0","battleType":"VantriEscape","playerInfo":["p1","妖",null,1,2,3,0,4,5,6,7,8,9]}""", json);
        Assert.Equal(json, StepResult.Parse(json).ToJson());
    }

    [Theory]
    [InlineData(60)]
    [InlineData(9999)]      // a game master ends the battle
    public void Whom_the_time_saves_is_ranked_by_score(int totalFrame)
    {
        using var battle = new TestBattle(BattleType.VantriEscape, begin: begin => begin.TotalFrame = totalFrame);
        battle.Run(1000);
        battle.Kill(battle.Player(2), battle.Player(1));
        Engine.SetAttr(battle.Player(3), Attr.score, 50);
        Engine.SetAttr(battle.Player(1), Attr.score, 90);
        if (totalFrame > 60) battle.Do(0, new SimOperationGMCommand { commands = { new(GMCommandType.finishBattle) } });
        battle.Run(3000);
        Assert.Equal(["0 p2 4", "1 p0 3", "2 p3 2", "3 p1 1"], battle.Steps);
        Assert.Equal(["p1", "p3", "p0", "p2"], battle.Result!.items!.Select(item => item.uid!));
    }
}
