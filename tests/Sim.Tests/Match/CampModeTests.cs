/*
 * Checks the camp mode: winning by share of floors, the result built from floors, drops from
 * killed players and the scene's list of flags. Floor counts are written straight to attributes,
 * so no player has to conquer anything. The rest comes from running the battle, killing or calling
 * BattleEnd, and is read from the scene, the killer or the result.
 */
namespace Skarn.Sim.Tests;

public sealed class CampModeTests
{
    /// <summary>
    /// Sets the totals that the rule reads from the scene; the players' own counts are not touched.
    /// </summary>
    static void SetFloors(TestBattle battle, int blue, int red) =>
        Engine.SetAttrs(battle.Scene, (Attr.floorOccupyCountCamp_0, blue), (Attr.floorOccupyCountCamp_1, red));

    [Fact]
    public void Camp_wins_that_holds_its_share_long_enough_in_all()
    {
        using var battle = new TestBattle(content: config =>
            config.AddFloorMatchRuleDataDic(new() { battleType = "VantriCamp_fightConfig", startTime = 200, floorRatio = 80, floorWinTime = 1000 }));
        // 4 of 5 floors are exactly 80 %, which is enough.
        SetFloors(battle, 1, 4);
        battle.Run(800);            // the rule holds from 200 ms on
        // redWinTime is what remains. The steps from 200 to 800 ms, both included, are 13 * 50 =
        // 650, which leaves 350 of 1000.
        Assert.Equal((350, true), (Engine.GetInt(battle.Scene, Attr.redWinTime), Engine.GetBool(battle.Scene, Attr.redWillWin)));

        SetFloors(battle, 21, 79);  // a share of 79.0 %
        battle.Run(1000);
        // Below the share the remaining time stands still and is not reset, so earlier holding
        // still counts.
        Assert.Equal((350, false), (Engine.GetInt(battle.Scene, Attr.redWinTime), Engine.GetBool(battle.Scene, Attr.redWillWin)));

        SetFloors(battle, 0, 1);
        // 300 of the remaining 350 ms pass without a result, and the next step uses up the last
        // 50.
        battle.Run(300);
        Assert.Null(battle.Result);
        battle.Run();
        Assert.Equal([new(1, 1), new(0, 0)], battle.Result!.groups);
    }

    [Fact]
    public void Floors_are_the_score_of_the_result()
    {
        using var battle = new TestBattle();
        // Gives floors 0, 1, 2, 0, so that p0 and p3 tie; the different assist values show that
        // each row kept its own player's data.
        for (var i = 0; i < 4; i++) Engine.SetAttrs(battle.Player(i), (Attr.floorOccupyCount, i % 3), (Attr.assist, i));
        SetFloors(battle, 3, 3);
        Module<BattleManage>().BattleEnd();

        var result = battle.Result!;
        Assert.Equal([("p2", 2, 2), ("p1", 1, 1), ("p0", 0, 0), ("p3", 0, 3)], result.items!.Select(item => (item.uid!, item.score, item.assist)));
        // With 3 floors each the battle is a draw, and group 0 stays in front.
        Assert.Equal((1, 0), (result.isDraw, result.groups![0].group));
    }

    [Theory]
    [InlineData(1, true, 0)]        // certain
    [InlineData(-1, false, 0)]      // impossible, but more likely next time
    public void Killed_player_may_drop_something(int level, bool drops, int nextLevel)
    {
        using var battle = new TestBattle(content: config => config.AddKillRatioLevel(100));
        var (killer, victim) = (battle.Player(0), battle.Player(2));
        Engine.SetAttr(killer, Attr.killRatioLevel, level);
        // Killing an NPC must not touch the level, so a wolf dies first.
        battle.Kill(battle.Spawn(SampleContent.Wolf, 0, 0), killer);
        Assert.Equal(level, Engine.GetInt(killer, Attr.killRatioLevel));

        battle.Kill(victim, killer);
        // A drop sets the level back from 1 to 0, a miss raises it from -1 to 0. The item lies
        // where the victim fell and has the victim's camp.
        Assert.Equal(nextLevel, Engine.GetInt(killer, Attr.killRatioLevel));
        Assert.Equal(drops ? [$"{battle.PlaceOf(victim)} 1"] : [], (Engine.GetObjectsByLogicType(LogicType.campDropItem) ?? []).Select(item => $"{battle.PlaceOf(item)} {Engine.GetInt(item, Attr.camp)}"));
    }

    [Fact]
    public void Scene_lists_the_flags_with_their_camps()
    {
        using var battle = new TestBattle();
        var flag = battle.Spawn(SampleContent.Flag, 0, 0);
        // The camp is changed after spawning, and the scene's row has to show the new one.
        Engine.SetAttr(flag, Attr.camp, 1);
        battle.Run(100);
        Assert.Equal([$"1,{flag}"], battle.Rows(battle.Scene, Rec.CampFlagRec));

        Engine.DeststroySimObject(flag);
        // No time passes here: destroying the flag has to remove its row at once.
        Assert.Empty(battle.Rows(battle.Scene, Rec.CampFlagRec));
    }
}
