/*
 * Checks the boss title: when it can be won, how it passes between players and camps, and how
 * holding it ends the battle. Begin sets up the rule, Score changes points and AssertBoss compares
 * the title on the scene with the buffer on the players. The title follows a change of score at
 * once, without Run, while its beginning, end and count-down need time to pass.
 */
namespace Skarn.Sim.Tests;

public sealed class BigBossTests
{
    /// <summary>From second 1 to second 20 the leader is the boss; whose camp keeps the title for 5 seconds wins.</summary>
    static TestBattle Begin(BattleType type) => new(type, config => config.AddBigBossDataDic(new()
    {
        battleType = type + "_fightConfig",
        bigBossBeginTime = 1000,
        bigBossEndTime = 20000,
        score = 10,
        bigBossBuffer = SampleContent.Embers,
        bigBossCountDown = 5000,
    }));

    static void Score(TestBattle battle, int player, int change) => Module<PlayerManage>().AddScore(battle.Player(player), change);

    /// <summary>Who has the title, and who has its buffer.</summary>
    static (int Boss, int[] Buffered) Boss(TestBattle battle) =>
    (
        Module<BattleManage>().mPlayerList.IndexOf(Engine.GetObject(battle.Scene, Attr.bigBoss)),
        [.. Enumerable.Range(0, 4).Where(i => BufferManage.Instance.ExistsBuffer(battle.Player(i), SampleContent.Embers))]
    );

    /// <summary>
    /// Title and buffer have to agree: exactly the boss carries the buffer, and nobody does while
    /// there is no boss.
    /// </summary>
    static void AssertBoss(TestBattle battle, int expected)
    {
        var (boss, buffered) = Boss(battle);
        Assert.Equal(expected, boss);
        Assert.Equal(expected < 0 ? [] : [expected], buffered);
    }

    [Fact]
    public void Title_goes_to_whoever_overtakes_and_another_camp_begins_anew()
    {
        using var battle = Begin(BattleType.VantriDouble);      // camps 0 0 1 1
        Score(battle, 0, 20);
        battle.Run(950);
        AssertBoss(battle, -1);
        // One step of 50 ms reaches second 1, when the title is given for the first time.
        battle.Run();
        AssertBoss(battle, 0);

        battle.Run(500);
        Score(battle, 1, 30);                                   // a friend
        AssertBoss(battle, 1);
        // Camps are compared by their sum: 40 is less than 20 + 30, so the title stays. The start
        // time is still 1000, as passing it to a friend does not restart the count-down.
        Score(battle, 2, 40);                                   // better, but not his camp
        AssertBoss(battle, 1);
        Assert.Equal(1000, Engine.GetInt(battle.Scene, Attr.bigBossStartTime));

        // Camp 1 now has 40 + 11 = 51 against 50. The title goes to its best player, not to the
        // one who scored, and the count-down starts again at 1500.
        Score(battle, 3, 11);
        AssertBoss(battle, 2);
        Assert.Equal(1500, Engine.GetInt(battle.Scene, Attr.bigBossStartTime));

        battle.Run();
        // Camp 1 falls to 16, so the title returns at 1550 and the count-down restarts once more.
        // It is over at 6550, the very step in which the result appears.
        Score(battle, 2, -35);                                  // the camp is behind again
        AssertBoss(battle, 1);
        battle.Run(4950);
        Assert.Null(battle.Result);
        battle.Run();
        Assert.NotNull(battle.Result);
    }

    [Fact]
    public void Title_waits_for_a_worthy_player_and_ends_with_its_time()
    {
        using var battle = Begin(BattleType.Vantri);
        battle.Run(3000);
        Assert.Equal(1, Engine.GetInt(battle.Scene, Attr.bigBossState));
        // One point below the 10 that are needed, so even the leader gets no title yet.
        Score(battle, 3, 9);
        AssertBoss(battle, -1);
        battle.Run(13000);
        // The title is won at 16000; its count-down would run until 21000, past the end at 20000.
        Score(battle, 3, 1);
        AssertBoss(battle, 3);

        battle.Run(4050);                                       // the time is over before the count-down
        Assert.Equal(2, Engine.GetInt(battle.Scene, Attr.bigBossState));
        Score(battle, 0, 100);
        battle.Run(3000);
        // After the end the scene still names the last boss, but the buffer is gone and a higher
        // score changes nothing. AssertBoss does not fit here, as it expects both to agree.
        Assert.Equal((3, 0), (Boss(battle).Boss, Boss(battle).Buffered.Length));
        Assert.Null(battle.Result);
    }

    [Fact]
    public void Fall_of_the_boss_is_announced()
    {
        using var battle = Begin(BattleType.Vantri);
        Score(battle, 0, 20);
        battle.Run(1000);
        battle.Kill(battle.Player(0), battle.Player(1));

        // The kill of a boss sends two notices, with endOff first. The kind is the first value
        // after the message's name, which splitting at blanks and commas puts at index 1.
        Assert.Equal([KillNoticeType.endOff, KillNoticeType.kill], battle.TakeSent(SimCustomID.sendKillInfo).Select(message => (KillNoticeType)int.Parse(message.Split(' ', ',')[1])));
    }
}
