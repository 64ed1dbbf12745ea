/*
 * Checks how PlayerUpgradeManager turns experience into levels and a carried score. Each test
 * builds its own TestBattle and compares what State reads back from the attributes. Most of the
 * cases write level and experience straight into the attributes and then call AddExp or DecExp
 * once, while the last test lets the running battle hand out the experience.
 */
namespace Skarn.Sim.Tests;

/// <summary>Each level needs 100 experience more than the one before, from 100 on; the fifth is the last.</summary>
public sealed class LevelTests
{
    static ObjectID Player(TestBattle battle, int level, int exp)
    {
        Engine.SetAttr(battle.Player(0), Attr.playerLevel, level);
        Engine.SetAttr(battle.Player(0), Attr.playerExp, exp);
        return battle.Player(0);
    }

    static (int level, int exp, int carried) State(ObjectID player) =>
        (Engine.GetInt(player, Attr.playerLevel), Engine.GetInt(player, Attr.playerExp), Engine.GetInt(player, Attr.propItem));

    /// <summary>
    /// From level 1 with 40, a gain of 300 makes 340: 100 pays for level 2 and 200 for level 3,
    /// which leaves 40. On the last level a gain changes nothing, not even the carried score.
    /// </summary>
    [Theory]
    [InlineData(1, 40, 50, 1, 90, 50)]
    [InlineData(1, 40, 60, 2, 0, 60)]
    [InlineData(1, 40, 300, 3, 40, 300)]
    [InlineData(4, 0, 1000, 5, 0, 1000)]    // the rest is lost, but is carried
    [InlineData(5, 0, 10, 5, 0, 0)]
    [InlineData(1, 40, 0, 1, 40, 0)]
    public void Experience_raises_the_level_and_the_carried_score(int level, int exp, int gain, int newLevel, int newExp, int carried)
    {
        using var battle = new TestBattle();
        var player = Player(battle, level, exp);
        Module<PlayerUpgradeManager>().AddExp(player, gain);
        Assert.Equal((newLevel, newExp, carried), State(player));
    }

    /// <summary>
    /// Level 3 with 10 that loses 50 is 40 short; these come off the 200 of level 2 and leave 160.
    /// Level 1 with 0 is the bottom, and the carried score is not touched.
    /// </summary>
    [Theory]
    [InlineData(3, 10, 50, 2, 160)]
    [InlineData(3, 10, 10, 3, 0)]
    [InlineData(3, 10, 1000, 1, 0)]
    [InlineData(1, 10, 50, 1, 0)]
    public void Lost_experience_takes_levels(int level, int exp, int loss, int newLevel, int newExp)
    {
        using var battle = new TestBattle();
        var player = Player(battle, level, exp);
        Module<PlayerUpgradeManager>().DecExp(player, loss);
        Assert.Equal((newLevel, newExp, 0), State(player));
    }

    /// <summary>Players of the sixth level catch up with the eighth by 250 %, which counts twice.</summary>
    [Theory]
    [InlineData(0, 90)]
    [InlineData(1000, 30)]
    public void Who_is_behind_gains_more_for_a_time(int time, int gain)
    {
        using var battle = new TestBattle(content: config => config.AddPlayerUpgradeConfig(
        [
            new() { Level = 6, NeedExp = 1000, PercentGetExp = 250 },
            new() { Level = 7, NeedExp = 1000 },
            new() { Level = 8, PursueEndTime = 1000 },
        ]));
        var player = Player(battle, 6, 0);
        if (time > 0) battle.Run(time);
        // The 250 % is cut to a whole 2 and added to the gain itself: 30 + 2 * 30 = 90.
        Module<PlayerUpgradeManager>().AddExp(player, 30);
        Assert.Equal((6, gain, gain), State(player));
    }

    [Fact]
    public void Stages_give_everybody_experience_in_the_first_ones_rhythm()
    {
        using var battle = new TestBattle(content: config => config.AddPlayerLevelBalance(
        [
            new() { startTime = 0, endTime = 1000, Exp = 5, RateTime = 200 },
            new() { startTime = 1000, endTime = 1200, Exp = 50, RateTime = 1 },
        ]));
        battle.Run(2000);
        // Four gains of 5 and a single one of 50 make 70, which stays below the 100 that a new
        // level would use up.
        Assert.All(Enumerable.Range(0, 4), i => Assert.Equal(70, State(battle.Player(i)).exp));
    }
}
