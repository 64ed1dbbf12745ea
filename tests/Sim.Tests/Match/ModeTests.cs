namespace Skarn.Sim.Tests;

public sealed class ModeTests
{
    [Fact]
    public void Battle_ends_with_its_last_frame_and_one_result()
    {
        using var battle = new TestBattle(BattleType.VantriDouble, begin: begin => begin.TotalFrame = 20);
        Score(battle, 10, 30, 25, 5);

        battle.Run(950);
        Assert.Null(battle.Result);
        battle.Run();

        var result = battle.Result!;
        Assert.Equal(["p1", "p2", "p0", "p3"], result.items!.Select(item => item.uid));
        Assert.Equal([new(0, 40), new(1, 30)], result.groups);
        Assert.Equal(("VantriDouble", 120, 0), (result.battleType, result.gameTime, result.isDraw));
        Assert.True(Module<BattleManage>().GameEnded);
    }

    static void Score(TestBattle battle, params int[] scores)
    {
        for (var i = 0; i < scores.Length; i++) Engine.SetAttr(battle.Player(i), Attr.score, scores[i]);
    }

    [Theory]
    [InlineData(BattleType.Vantri, 1)]          // the best score
    [InlineData(BattleType.VantriDouble, 2)]    // the best of the better group
    public void Big_boss_is_the_leader(BattleType type, int leader)
    {
        using var battle = new TestBattle(type, config => config.AddBigBossDataDic(new() { battleType = "Vantri_fightConfig", score = 40 }));
        Score(battle, 0, 39, 30, 30);
        if (type == BattleType.Vantri) Assert.Equal(ObjectID.Null, Module<BattleManage>().GetBigBoss());

        Score(battle, 0, 40, 30, 30);
        Assert.Equal(battle.Player(leader), Module<BattleManage>().GetBigBoss());
    }

    [Fact]
    public void Camp_that_kept_the_big_boss_wins_at_once()
    {
        using var battle = new TestBattle();
        Engine.SetAttr(battle.Scene, Attr.bigBossWin, true);
        battle.Run();
        Assert.Null(battle.Result);

        Engine.SetAttr(battle.Scene, Attr.bigBoss, battle.Player(0));
        battle.Run();
        Assert.NotNull(battle.Result);
    }

    [Fact]
    public void Unknown_mode_runs_on_without_rules()
    {
        using var battle = new TestBattle(setUp: info => info.battleType = "Chess");
        battle.Run(200);
        Assert.Equal(["error mBattleInfo.battleType failed, Chess"], battle.TakeErrors());
    }

    [Fact]
    public void Effect_that_fails_is_not_tried_again()
    {
        using var battle = new TestBattle();
        Module<BattleManage>().effectQueue.Add((EffectDefineSkill)null!, default);
        battle.Run(500);
        Assert.Single(battle.TakeErrors());
    }
}
