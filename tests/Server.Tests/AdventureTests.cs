using System.Text.RegularExpressions;
using Microsoft.Data.Sqlite;

namespace Skarn.Server.Tests;

/// <summary>The way of a season's adventure: what brings players forward, and the prizes on it.</summary>
public sealed class AdventureTests : IDisposable
{
    const int PlayTwoBattles = 1, BeatFive = 3, BeAmongTheBest = 7, WinThreeBattles = 25, BeTheBest = 28;
    const int Day = 1, Week = 2;
    const byte Accepted = 1, Finished = 2, Submitted = 3;

    // Columns of the tasks.
    const int Refresh = 4, State = 5, Progress = 6;

    TestGame _game = new(battleTime: 60);

    public void Dispose() => _game.Dispose();

    static int Value(TestPlayer player) => (int)player.Me!.QueryAttr(PlayerAttr.adventureValue);

    static long Has(TestPlayer player, CapitalType type) => (long)player.Me!.QueryAttr(CapitalName.Get(type));

    static int Task(TestPlayer player, int row, int column) => (int)player.Me!.QueryRecordGridValue(PlayerRec.task_rec, row, column);

    /// <summary>The days on which the tasks of a kind were given.</summary>
    static string DaysOf(TestPlayer player, int refresh) => string.Join(" ",
        from row in Enumerable.Range(0, player.Me!.GetRecordRows(PlayerRec.task_rec))
        where Task(player, row, Refresh) == refresh
        select DateTime.FromOADate((double)player.Me.QueryRecordGridValue(PlayerRec.task_rec, row, 2)).Day);

    TestPlayer EnterAgain(string uid)
    {
        _game.Restart();
        _game.Players.Clear();
        return _game.Enter(uid);
    }

    /// <summary>Changes what is stored of somebody.</summary>
    TestPlayer EnterWith(string uid, params (string Path, string Json)[] changes)
    {
        _game.Enter(uid);
        _game.Restart();
        using (var accounts = _game.OpenAccounts())
        {
            foreach (var (path, json) in changes)
            {
                using var change = accounts.CreateCommand();
                change.CommandText = "UPDATE accounts SET state = json_set(state, $path, json($json)) WHERE uid = $uid";
                change.Parameters.AddRange((SqliteParameter[])[new("$path", "$." + path), new("$json", json), new("$uid", uid)]);
                Assert.Equal(1, change.ExecuteNonQuery());
            }
        }
        return EnterAgain(uid);
    }

    string Ask(TestPlayer player, params VarData[] question)
    {
        var heard = player.Heard.Count;
        player.Rpc(ClientRpc.adventure, 5, question);
        _game.Until(() => player.Heard.Skip(heard).Any(static line => line.StartsWith("5 ")));
        return player.Heard.Last(static line => line.StartsWith("5 "))[2..];
    }

    /// <summary>Somebody's victory, and what the server tells of its reward.</summary>
    string[] Win(TestPlayer player, string uid, int seconds) =>
        Fight(player, seconds, new() { battleType = "Vantri", items = [new() { uid = uid }, new() { uid = "ai_1_2" }] });

    string[] Fight(TestPlayer player, int seconds, BattleResult result)
    {
        _game.Fight(player);
        _game.Play(seconds * 1000 / TestGame.FrameTime);
        var heard = player.Heard.Count;
        player.Net.Sender.frameResult(result.ToJson());
        _game.Until(() => player.Heard.Skip(heard).Any(static line => line.StartsWith("battleReward")));
        player.Net.Sender.leaveBattle();
        _game.Until(() => player.Room == null);
        return player.Heard.Last(static line => line.StartsWith("battleReward")).Split(',');
    }

    [Fact]
    public void Task_that_a_battle_completes_brings_its_sweets_once_and_by_itself()
    {
        var anna = EnterWith("anna", ("Records.task_rec", $"[[{PlayTwoBattles}, -1, 46000, 1, {Day}, {Accepted}, 1, 2, false, 0, 0, 0]]"));
        // Three for the victory, none for half a minute, four for the task.
        var reward = Win(anna, "anna", 31);
        Assert.Equal(["AdventureSweet", "7"], reward[10..12]);
        // The result shows all of this. What is noted beside it is only counted there.
        Assert.Equal(["Gold", "40", $"{(int)VisualType.none}", ""], reward[12..]);
        _game.Until(() => Value(anna) == 7);
        Assert.Equal((Finished, 2), (Task(anna, 0, State), Task(anna, 0, Progress)));

        anna = EnterAgain("anna");
        Assert.Equal((7, Finished), (Value(anna), Task(anna, 0, State)));
        Assert.Equal("3", Win(anna, "anna", 31)[11]);
        // Who was there for a moment gets none.
        anna = EnterAgain("anna");
        Assert.Equal("Gold", Win(anna, "anna", 15)[10]);

        anna.Custom(ClientCustom.task, "submit", PlayTwoBattles);
        _game.Until(() => Task(anna, 0, State) == Submitted);
        Assert.Equal(10, Value(anna));
    }

    [Theory]
    [InlineData(0, "ai_1_2 anna", 1)]
    [InlineData(1, "anna ai_1_2", 0)]      // the best player of all
    public void Battle_of_teams_is_won_by_the_whole_team(int team, string order, int won)
    {
        _game.Dispose();
        _game = new(kind: new(BattleType.VantriCamp, Groups: 2, GroupPlayers: 2) { Scene = "Island", BattleTime = 60, LeastTime = 1 });
        var anna = EnterWith("anna", ("Records.task_rec", $"[[{WinThreeBattles}, -1, 46000, 2, {Week}, {Accepted}, 0, 3, false, 0, 0, 0]]"));
        var items = order.Split(' ').Select(uid => new BattleResult.Item { uid = uid, group = team });
        Fight(anna, 31, new() { battleType = "VantriCamp", groups = [new(0, 9), new(1, 5)], items = [.. items] });
        Assert.Equal(won, Task(anna, 0, Progress));
    }

    [Theory]
    [InlineData(5, 3, 1)]
    [InlineData(1, 4, 0)]      // the best player of all
    public void Pairs_are_among_the_best_three_together(int place, int pairPlace, int done)
    {
        _game.Dispose();
        _game = new(kind: new(BattleType.VantriDouble, Groups: 5, GroupPlayers: 2) { Scene = "Island", BattleTime = 60, LeastTime = 1 });
        var anna = EnterWith("anna", ("Records.task_rec", $"[[{BeAmongTheBest}, -1, 46000, 1, {Day}, {Accepted}, 0, 2, false, 0, 0, 0]]"));
        BattleResult.Item[] items = [.. Enumerable.Range(1, 10).Select(rank => new BattleResult.Item { uid = rank == place ? "anna" : $"ai_{rank}", group = rank == place ? 0 : 1 })];
        BattleResult.Group[] pairs = [.. Enumerable.Range(1, 5).Select(rank => new BattleResult.Group(rank == pairPlace ? 0 : rank, 9 - rank))];
        Fight(anna, 31, new() { battleType = "VantriDouble", groups = [.. pairs], items = [.. items] });
        Assert.Equal(done, Task(anna, 0, Progress));
    }

    /// <summary>The others play on, and their result names her as the best of all.</summary>
    [Theory]
    [InlineData(15, true, "1 3 1")]
    [InlineData(5, true, "1 0 1")]      // before a battle could have ended
    [InlineData(15, false, "0 0 0")]    // only walks away
    public void Who_is_beaten_early_in_an_escape_gets_on_with_tasks_and_has_the_extra_prize(int seconds, bool isBeaten, string done)
    {
        _game.Dispose();
        _game = new(kind: new(BattleType.VantriEscape, Groups: 1, GroupPlayers: 4) { BattleTime = 60, LeastTime = 10, CanLeaveEarly = true, ExtraItem = "Gems", ExtraAmount = 7, ExtraInterval = 60 });
        var tasks = string.Join(", ", ((int[])[PlayTwoBattles, BeatFive, BeTheBest]).Select(static task => $"[{task}, -1, 46000, 1, {Day}, {Accepted}, 0, 5, false, 0, 0, 0]"));
        var anna = EnterWith("anna", ("Records.task_rec", $"[{tasks}]"));
        var ben = _game.Enter("ben");
        _game.Fight(anna, ben);
        _game.Play(seconds * 1000 / TestGame.FrameTime);
        BattleResult.Item own = new() { uid = "anna", rank = 4, kill = 3 };
        if (isBeaten) anna.Net.Sender.frameStepResult(0, new StepResult { battleType = "VantriEscape", playerInfo = own }.ToJson());
        anna.Net.Sender.leaveBattle();
        _game.Until(() => anna.Room == null);

        _game.Play(200);
        ben.Net.Sender.frameResult(new BattleResult { battleType = "VantriEscape", mvp = "anna", items = [new() { uid = "ben" }, own] }.ToJson());
        _game.Until(() => ben.State == BattleState.waitStop && anna.Me!.GetRecordRows(PlayerRec.battle_history_rec) == 1);
        _game.HearOut(anna);
        Assert.Equal(done, string.Join(' ', Enumerable.Range(0, 3).Select(row => Task(anna, row, Progress))));
        Assert.Equal(isBeaten ? 7 : 0, Has(anna, CapitalType.nobind));
        Assert.Single(anna.Heard, static line => line.StartsWith("battleReward"));
    }

    [Fact]
    public void Task_can_be_completed_for_its_price()
    {
        var anna = EnterWith("anna", ("Records.task_rec", $"[[{PlayTwoBattles}, -1, 46000, 1, {Day}, {Accepted}, 0, 2, false, 0, 0, 0]]"), ("Attributes.capital1", "8"));
        for (var i = 0; i < 2; i++) anna.Custom(ClientCustom.task, "payFinish", PlayTwoBattles);
        Ask(anna, "getFreeReward", 29);
        Assert.Equal((4, 3, Finished), (Value(anna), Has(anna, CapitalType.nobind), Task(anna, 0, State)));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]      // away when it begins
    public void Day_and_week_bring_new_tasks(bool isHere)
    {
        // A Wednesday.
        var anna = _game.Enter("anna");
        Assert.Equal(("3 3 3", "3 3 3"), (DaysOf(anna, Day), DaysOf(anna, Week)));

        GoTo(new(2026, 6, 4, 5, 59, 0));
        Assert.Equal("3 3 3", DaysOf(anna, Day));
        GoTo(new(2026, 6, 4, 6, 0, 0));
        _game.Until(() => DaysOf(anna, Day) == "4 4 4");
        Assert.Equal("3 3 3", DaysOf(anna, Week));
        GoTo(new(2026, 6, 8, 6, 0, 0));
        _game.Until(() => (DaysOf(anna, Day), DaysOf(anna, Week)) == ("8 8 8", "8 8 8"));

        void GoTo(DateTime time)
        {
            if (isHere)
            {
                _game.Date = time;
                _game.Advance(1);
                return;
            }
            _game.Restart();
            _game.Players.Clear();
            _game.Date = time;
            anna = _game.Enter("anna");
        }
    }

    [Fact]
    public void Experience_for_any_hero_asks_at_once_who_shall_learn()
    {
        var anna = EnterWith("anna", ("Attributes.adventureValue", "125"));
        Assert.Equal("True,", Ask(anna, "getFreeReward", 7));
        _game.Until(() => anna.Heard.Contains("selectHasHero HeroExperience,50"));
    }

    [Fact]
    public void Prizes_are_taken_once_and_golden_ones_only_by_who_has_paid()
    {
        var anna = EnterWith("anna", ("Attributes.adventureValue", "12"), ("Attributes.capital1", "205"));
        const string locked = "False,AdventureLockRewardTip", done = "True,";
        Assert.Equal([locked, locked, locked], [Ask(anna, "getFreeReward", 2), Ask(anna, "getVipReward", 1), Ask(anna, "getFreeReward", -1)]);

        // The second time as if the answer had been lost.
        Assert.Equal([done, done], [Ask(anna, "getFreeReward", 0), Ask(anna, "getFreeReward", 0)]);
        Assert.Equal(50, Has(anna, CapitalType.gold));

        Assert.Equal([done, done], [Ask(anna, "buyVip"), Ask(anna, "buyVip")]);
        Assert.Equal(25, Has(anna, CapitalType.nobind));
        Assert.Equal(done, Ask(anna, "getVipReward", 1));
        Assert.Equal(250, Has(anna, CapitalType.gold));

        Assert.Equal([done, "False,StoreTooExpensive"], [Ask(anna, "buyNextLevelValue"), Ask(anna, "buyNextLevelValue")]);
        Assert.Equal((25, 5), (Value(anna), Has(anna, CapitalType.nobind)));
        anna = EnterAgain("anna");
        Assert.Equal((25, true), (Value(anna), (bool)anna.Me!.QueryAttr(PlayerAttr.adventureVip)));
        Assert.Equal(done, Ask(anna, "getFreeReward", 2));
    }

    /// <summary>The store sells it too, and each season has the same.</summary>
    [Fact]
    public void Golden_skin_that_the_player_has_already_brings_what_it_costs()
    {
        const int SkinOfBao = 9;
        var anna = EnterWith("anna", ("Attributes.adventureValue", "175"), ("Attributes.adventureVip", "true"), ("Records.player_hero_rec", "[[1, 1, 3, 1, 1, 0, 0]]"));
        for (var i = 0; i < 2; i++) Assert.Equal("True,", Ask(anna, "getVipReward", SkinOfBao));
        _game.Until(() => anna.Heard.Contains($"ObtainItemNoyice Gems,80,{(int)VisualType.capital},SkinBao"));
        Assert.Equal(80, Has(anna, CapitalType.nobind));
    }

    [Fact]
    public void Season_ends_with_the_prizes_that_were_left()
    {
        var anna = EnterWith("anna", ("Attributes.adventureValue", "12"));
        Ask(anna, "getFreeReward", 0);
        _game.Date = new(2026, 7, 1, 6, 0, 0);
        _game.Until(() => (Value(anna), (int)anna.Me!.QueryAttr(PlayerAttr.adventureSeason)) == (0, 1));
        anna.Custom(ClientCustom.letter, "list", (byte)4, 0L, 9);
        _game.Until(() => anna.Heard.Exists(static line => line.StartsWith("letter list")));
        // Only what was won and not taken.
        var letter = anna.Heard.Find(static line => line.StartsWith("letter list"))!;
        Assert.Contains("JewelTicket", letter);
        Assert.DoesNotContain("Gold", letter);
        Assert.Equal(0, anna.Me!.GetRecordRows(PlayerRec.adventure_free_reward_rec));
        Assert.Equal("False,AdventureLockRewardTip", Ask(anna, "getFreeReward", 1));
    }

    [Fact]
    public void Who_has_paid_and_never_fought_gets_his_first_prizes_at_the_seasons_end()
    {
        var anna = EnterWith("anna", ("Attributes.adventureVip", "true"));
        _game.Date = new(2026, 7, 1, 6, 0, 0);
        _game.Until(() => (int)anna.Me!.QueryAttr(PlayerAttr.adventureSeason) == 1);
        anna.Custom(ClientCustom.letter, "list", (byte)4, 0L, 9);
        _game.Until(() => anna.Heard.Exists(static line => line.StartsWith("letter list") && line.Contains("Gems")));
    }

    [Theory]
    [InlineData("2026-06-01", "")]                      // the clock was behind
    [InlineData("2026-06-30", "")]                      // by little, over the season's first morning
    [InlineData("2026-10-01", "Gems JewelTicket")]      // and ahead: the season ends, and goes on
    public void Adventure_that_a_wrong_clock_has_ended_comes_back_with_its_golden_row(string wrong, string letter)
    {
        var right = _game.Date = new(2026, 7, 2, 12, 0, 0);
        var anna = EnterWith("anna", ("Attributes.adventureValue", "12"), ("Attributes.adventureVip", "true"));
        Ask(anna, "getFreeReward", 0);
        Ask(anna, "getVipReward", 1);

        GoTo(DateTime.Parse(wrong), afterwards: 0);
        GoTo(right, afterwards: 12);
        Assert.True((bool)anna.Me!.QueryAttr(PlayerAttr.adventureVip));
        Assert.Equal(letter, Letters());
        var gold = Has(anna, CapitalType.gold);
        Assert.Equal(["True,", "True,"], [Ask(anna, "getFreeReward", 0), Ask(anna, "getVipReward", 1)]);
        Assert.Equal(gold, Has(anna, CapitalType.gold));

        // Its prizes have come only once when it is really over.
        GoTo(new(2026, 9, 2), afterwards: 0);
        Assert.Equal("Gems JewelTicket", Letters());

        void GoTo(DateTime time, int afterwards)
        {
            _game.Date = time;
            anna = EnterAgain("anna");
            Assert.Equal(afterwards, Value(anna));
        }

        string Letters()
        {
            anna.Heard.Clear();
            anna.Custom(ClientCustom.letter, "list", (byte)4, 0L, 9);
            _game.Until(() => anna.Heard.Exists(static line => line.StartsWith("letter list")));
            return string.Join(' ', Regex.Matches(anna.Heard.Find(static line => line.StartsWith("letter list"))!, "Gems|JewelTicket|Gold").Select(static item => item.Value).Order());
        }
    }
}
