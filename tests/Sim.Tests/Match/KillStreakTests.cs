namespace Skarn.Sim.Tests;

public sealed class KillStreakTests
{
    static int[] Counts(ObjectID player) =>
        [.. new[] { Attr.multikill, Attr.tripleKill, Attr.quadraKill, Attr.pentaKill, Attr.godKill }.Select(attr => Engine.GetInt(player, attr))];

    /// <summary>Kills so often, with the victims back at once.</summary>
    static void KillMany(TestBattle battle, int killer, int victim, int kills, int pause = 0)
    {
        for (var i = 0; i < kills; i++)
        {
            Engine.SetAttr(battle.Player(victim), Attr.alive, true);
            battle.Kill(battle.Player(victim), battle.Player(killer));
            if (pause > 0) battle.Run(pause);
        }
    }

    /// <summary>A streak counts once, as the longest that it became. Kills follow within 3 seconds.</summary>
    [Theory]
    [InlineData(2, 2000, new[] { 2, 0, 0, 0, 0 }, "")]
    [InlineData(3, 2000, new[] { 3, 1, 0, 0, 0 }, "")]
    [InlineData(4, 2000, new[] { 4, 0, 1, 0, 0 }, "multikill")]
    [InlineData(7, 0, new[] { 1, 0, 0, 1, 1 }, "multikill multikill god multikill")]
    [InlineData(4, 3000, new[] { 0, 0, 0, 0, 0 }, "")]
    public void Kills_in_quick_succession_make_a_streak(int kills, int pause, int[] counts, string notices)
    {
        using var battle = new TestBattle(BattleType.Vantri, config => config.SetRelive(1_000_000, ReliveType.born));
        KillMany(battle, 0, 2, kills, pause);

        Assert.Equal(counts, Counts(battle.Player(0)));
        Assert.Equal(kills, Engine.GetInt(battle.Player(0), Attr.killCount));
        Assert.Equal(notices, string.Join(' ', battle.TakeSent(SimCustomID.sendKillInfo).Select(KindOf).Where(kind => kind != KillNoticeType.kill)));
    }

    static KillNoticeType KindOf(string message) => (KillNoticeType)int.Parse(message.Split(' ', ',')[1]);

    [Fact]
    public void God_kills_count_once_a_life_and_death_ends_a_streak()
    {
        using var battle = new TestBattle(BattleType.Vantri);
        KillMany(battle, 0, 2, 10);
        Assert.Equal(2, battle.TakeSent(SimCustomID.sendKillInfo).Count(message => KindOf(message) == KillNoticeType.god));
        Assert.Equal(1, Engine.GetInt(battle.Player(0), Attr.godKill));

        KillMany(battle, 1, 0, 1);
        Assert.Equal(0, Engine.GetInt(battle.Player(0), Attr.multikill));
        KillMany(battle, 0, 2, 5);
        Assert.Equal((2, 15), (Engine.GetInt(battle.Player(0), Attr.godKill), Engine.GetInt(battle.Player(0), Attr.killCount)));
    }

    [Fact]
    public void Only_kills_of_other_players_count()
    {
        using var battle = new TestBattle(BattleType.Vantri, config => config.SetKills(3000, godCount: 0));
        KillMany(battle, 0, 0, 1);
        battle.Kill(battle.Spawn(SampleContent.Wolf, 0, 0), battle.Player(1));
        battle.Kill(battle.Player(2), battle.Spawn(SampleContent.Wolf, 0, 0));

        Assert.All(Module<BattleManage>().mPlayerList, player => Assert.Equal(0, Engine.GetInt(player, Attr.killCount)));
        Assert.Empty(battle.TakeErrors());
    }
}
