namespace Skarn.Server.Tests;

/// <summary>From the login into a battle and out of it again.</summary>
public sealed class BattleTests : IDisposable
{
    static readonly byte[] Stop = [(byte)SimOperationType.StopMove, 1, 0, 0, 0, 2, 0, 0, 0, 3, 0, 0, 0];

    readonly TestGame _game = new();

    public void Dispose() => _game.Dispose();

    static string Result(params (string Uid, int Score)[] scores)
    {
        var result = new BattleResult { battleType = "Vantri", gameTime = 20 };
        foreach (var (uid, score) in scores) result.AddItem(new() { uid = uid, name = uid, hero = 3, skin = 1, score = score, kill = score });
        result.mvp = result.GetMvpItem()?.uid;
        return result.ToJson();
    }

    [Theory]
    [InlineData(NetType.Tcp)]
    [InlineData(NetType.Udp)]
    public void Two_players_meet_fight_and_go_home(NetType type)
    {
        var anna = _game.Enter("anna", type);
        var ben = _game.Enter("ben", type);
        Assert.Equal(["new player"], anna.Heard);
        Assert.Equal("anna", (string)anna.Me!.QueryAttr(PlayerAttr.name));
        Assert.Equal(0, anna.Me.GetRecordRows(PlayerRec.player_guide_rec));

        anna.Rpc(ClientRpc.queue, 5, "query");
        _game.Until(() => anna.Heard.Count == 2);
        Assert.Equal("""5 [{"battleType":"Vantri","needLevel":0,"groups":2,"groupPlayers":2,"extraItemId":"","extraItemAmount":0,"extraInterval":0}]""", anna.Heard[1]);

        anna.Custom(ClientCustom.queue, "queue", "Vantri");
        _game.Until(() => anna.QueueState == QueueState.matching);
        ben.Custom(ClientCustom.queue, "queue", "Vantri");
        _game.Until(() => anna.QueueState == QueueState.matching && ben.QueueState == QueueState.matching);
        _game.Advance(10_000);
        _game.Until(() => anna.State == BattleState.selectHero && ben.State == BattleState.selectHero);
        Assert.Equal(QueueState.none, anna.QueueState);
        Assert.Equal(7, (int)anna.Room!.QueryAttr(RoomAttr.resVersion));
        Assert.Equal(2, anna.Room.GetRecordRows(RoomRec.battle_rec));
        Assert.Equal(["ai_0_2", "ai_1_3"], anna.Room.QueryRecordColValues(RoomRec.battle_ai_rec, (int)BattleRecColumn.uid)!.Select(uid => (string)uid));

        anna.Net.Sender.selectHero(3);
        anna.Net.Sender.selectReady(true);
        ben.Net.Sender.selectHero(99);
        ben.Net.Sender.selectReady(true);
        _game.Until(() => (bool)ben.Cell("anna", BattleRecColumn.ready));
        Assert.Equal(3, (int)ben.Cell("anna", BattleRecColumn.hero));
        Assert.Equal(-1, (int)ben.Cell(BattleRecColumn.hero));
        _game.Advance(30_000);
        _game.Advance(5_000);
        _game.Until(() => anna.State == BattleState.loading);
        Assert.InRange((int)anna.Cell("ben", BattleRecColumn.hero), 1, 99);

        anna.Net.Sender.loadProgess(250);
        anna.Net.Sender.loadFinish(true);
        _game.Until(() => (bool)ben.Cell("anna", BattleRecColumn.finish));
        Assert.Equal(100, (int)ben.Cell("anna", BattleRecColumn.progress));
        Assert.Equal(BattleState.loading, ben.State);
        ben.Net.Sender.loadFinish(true);
        _game.Until(() => ben.State == BattleState.waitStart);
        _game.Advance(1000);
        _game.Until(() => anna.State == BattleState.running && ben.State == BattleState.running);

        anna.Operate(Stop);
        _game.PlayUntil(() => ben.Frames.Skip(1).Any(frame => frame.Length > 0));
        var played = ben.Frames;
        Assert.Equal(played, anna.Frames);
        Assert.Equal(FrameWriter.BattleBeginRecord, played[0][0]);
        Assert.Equal((byte[])[FrameWriter.OperationsRecord, 1, 0, 0, .. Stop], played[^1]);

        _game.Play(20);
        var result = Result(("anna", 5), ("ben", 3));
        anna.Net.Sender.frameResult(result);
        ben.Net.Sender.frameResult(result);
        _game.Until(() => anna.State == BattleState.waitStop);
        Assert.Equal(result, (string)anna.Room.QueryAttr(RoomAttr.battleResult));
        _game.Until(() => anna.Me.GetRecordRows(PlayerRec.battle_history_rec) == 1);
        Assert.True((bool)anna.Me.QueryRecordGridValue(PlayerRec.battle_history_rec, 0, (int)PlayerBattleHistoryRecColumn.isMvp));
        Assert.Equal(1, (int)anna.Me.QueryRecordGridValue(PlayerRec.player_battle_count_rec, anna.Me.FindRecordRow(PlayerRec.player_battle_count_rec, 0, "Vantri"), 1));

        anna.Net.Sender.leaveBattle();
        _game.Until(() => anna.Room == null);
        Assert.NotNull(ben.Room);
        anna.Custom(ClientCustom.queue, "queue", "Vantri");
        ben.Custom(ClientCustom.queue, "queue", "Vantri");
        _game.Until(() => anna.QueueState == QueueState.matching && ben.QueueState == QueueState.matching);
        Assert.Null(ben.Room);

        _game.Restart();
        var stored = BattleData.Load(File.ReadAllBytes(Directory.GetFiles(_game.Folder, "*.battle").Single()));
        Assert.Equal(result, stored.battleResult);
        Assert.Equal(played, stored.frames.Take(played.Count).Select(stored.BytesOf));
    }

    /// <summary>As many places as computer players have names, and one more: each name would be seen.</summary>
    [Fact]
    public void Computer_players_are_not_called_like_a_player()
    {
        using var game = new TestGame(kind: new(BattleType.Vantri, Groups: 1, GroupPlayers: 25) { Scene = "Island" });
        var player = game.Enter("toffee");
        player.Custom(ClientCustom.queue, "queue", "Vantri");
        game.Until(() => player.QueueState == QueueState.matching);
        game.Advance(10_000);
        game.Until(() => player.State == BattleState.selectHero);
        var names = player.Room!.QueryRecordColValues(RoomRec.battle_ai_rec, (int)BattleRecColumn.name)!.Select(static name => (string)name).ToList();
        Assert.Equal(24, names.Count);
        Assert.DoesNotContain("toffee", names, StringComparer.OrdinalIgnoreCase);
    }

    [Fact]
    public void Who_comes_back_to_the_choice_of_heroes_sees_the_time_that_is_left()
    {
        using var game = new TestGame();
        var anna = game.Enter("anna");
        anna.Custom(ClientCustom.queue, "queue", game.Kind.Name);
        game.Until(() => anna.QueueState == QueueState.matching);
        game.Advance(10_000);
        game.Until(() => anna.State == BattleState.selectHero);
        game.Advance(12_000);
        anna.Net.Disconnect();
        game.Until(() => anna.Heard.Contains("disconnected"));
        anna = game.Enter("anna");
        game.Until(() => anna.Room != null);
        Assert.Equal(game.Kind.SelectHeroTime - 12, (int)anna.Room!.QueryAttr(RoomAttr.selectHeroTime));
    }

    [Fact]
    public void Who_was_away_during_the_choice_finds_it_still_open()
    {
        var anna = _game.Enter("anna");
        anna.Custom(ClientCustom.queue, "queue", "Vantri");
        _game.Until(() => anna.QueueState == QueueState.matching);
        _game.Advance(10_000);
        _game.Until(() => anna.State == BattleState.selectHero);

        anna.Net.Disconnect();
        _game.Until(() => anna.Heard[^1] == "disconnected");
        _game.Advance(10_000);
        var again = _game.Enter("anna");
        _game.Until(() => again.Room != null);
        Assert.Equal(BattleState.selectHero, again.State);
    }

    [Fact]
    public void What_no_player_may_do_or_nobody_could_read_reaches_no_battle()
    {
        var (anna, ben) = (_game.Enter("anna"), _game.Enter("ben"));
        _game.Fight(anna, ben);

        anna.Operate((byte)SimOperationType.ChangeSkill, 1, 0, 0, 0, 1, 0, 0, 0);
        anna.Operate((byte)SimOperationType.GMCommand, 0);
        anna.Operate((byte)SimOperationType.Count, 0, 0, 0, 0);
        anna.Operate(Stop[..^1]);
        anna.Operate([.. Stop, 0]);
        anna.Operate();
        anna.Operate(Stop);
        _game.PlayUntil(() => ben.Frames.Skip(1).Any(frame => frame.Length > 0));

        Assert.Equal((byte[])[FrameWriter.OperationsRecord, 1, 0, 0, .. Stop], ben.Frames.Skip(1).Single(frame => frame.Length > 0));
    }

    [Fact]
    public void Whoever_floods_a_battle_is_not_heard_for_a_moment()
    {
        var (anna, ben) = (_game.Enter("anna"), _game.Enter("ben"));
        _game.Fight(anna, ben);
        _game.Play(1);

        for (var count = 1; count <= 1000; count++) anna.Net.Sender.loadProgess(count / 10);
        anna.Rpc(ClientRpc.queue, 5, "query");
        _game.Until(() => anna.Heard[^1].StartsWith("5 "));
        Assert.Equal(20, (int)anna.Cell("anna", BattleRecColumn.progress));

        _game.Play(1);
        anna.Net.Sender.loadProgess(99);
        _game.Until(() => (int)ben.Cell("anna", BattleRecColumn.progress) == 99);
    }

    [Fact]
    public void Game_masters_may_do_more()
    {
        var gina = _game.Enter("gina");
        _game.Fight(gina);

        gina.Operate((byte)SimOperationType.GMCommand, 0, 0, 0, 0);
        _game.PlayUntil(() => gina.OperationsOf(0) == 1);
        gina.Custom(ClientCustom.GMInput, "player", "record", "clear", PlayerRec.player_guide_rec);
        _game.Until(() => gina.Me!.GetRecordRows(PlayerRec.player_guide_rec) == 0);
    }

    [Fact]
    public void Most_players_and_not_one_decide_how_a_battle_ended()
    {
        var (anna, ben, carl) = (_game.Enter("anna"), _game.Enter("ben"), _game.Enter("carl"));
        _game.Fight(anna, ben, carl);
        _game.Play(20);

        var honest = Result(("anna", 1), ("ben", 2), ("carl", 3));
        anna.Net.Sender.frameResult(Result(("anna", 999)));
        anna.Net.Sender.frameResult(honest);
        anna.Net.Sender.frameResult("no result");
        _game.Play(20);
        Assert.Equal(BattleState.running, anna.State);
        ben.Net.Sender.frameResult(honest);
        carl.Net.Sender.frameResult(honest);
        _game.PlayToEnd(anna);

        Assert.Equal(honest, (string)anna.Room!.QueryAttr(RoomAttr.battleResult));
        _game.Until(() => ben.Me!.GetRecordRows(PlayerRec.battle_history_rec) == 1);
        Assert.Equal(2, (int)ben.Me!.QueryRecordGridValue(PlayerRec.battle_history_rec, 0, (int)PlayerBattleHistoryRecColumn.rank));
    }

    /// <summary>Also when the honest one has gone home: the liar must not decide for him.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Two_different_results_count_for_nobody(bool leaves)
    {
        var (anna, ben) = (_game.Enter("anna"), _game.Enter("ben"));
        _game.Fight(anna, ben);
        _game.Play(20);

        ben.Net.Sender.frameResult(Result(("anna", 1), ("ben", 2)));
        if (leaves)
        {
            ben.Net.Sender.leaveBattle();
            _game.Until(() => ben.Room == null);
        }
        anna.Net.Sender.frameResult(Result(("anna", 999), ("ben", 2)));
        _game.PlayToEnd(anna);

        Assert.Equal("", (string)anna.Room!.QueryAttr(RoomAttr.battleResult));
        Assert.Equal([0, 0], new[] { anna, ben }.Select(player => player.Me!.GetRecordRows(PlayerRec.battle_history_rec)));
    }

    /// <summary>It is as if its sender had said nothing, and the other's word is taken.</summary>
    [Fact]
    public void Results_with_holes_harm_nobody()
    {
        var (anna, ben) = (_game.Enter("anna"), _game.Enter("ben"));
        _game.Fight(anna, ben);
        foreach (var holes in new[] { """ "items":[null] """, """ "items":[["ben"],[]] """, """ "items":[["ben"],5] """, """ "groups":[null] """ })
            anna.Net.Sender.frameResult($$"""{"battleType":"Vantri",{{holes}}}""");
        anna.Net.Sender.frameResult("null");
        ben.Net.Sender.frameResult(Result(("anna", 1), ("ben", 2)));
        _game.PlayToEnd(anna);
        _game.Until(() => new[] { anna, ben }.All(player => player.Me!.GetRecordRows(PlayerRec.battle_history_rec) == 1));
    }

    [Theory]
    [InlineData(64, true)]
    [InlineData(1000, false)]       // Nobody has such a name.
    public void Results_are_as_long_as_ten_names_can_make_them(int length, bool isTaken)
    {
        var anna = _game.Enter("anna");
        _game.Fight(anna);
        _game.Play(20);
        var name = string.Concat(Enumerable.Repeat("\\\"", length));
        var item = $"""["{name}","{name[..28]}",{string.Join(',', Enumerable.Repeat(int.MinValue, 12))},{long.MinValue},{int.MinValue}]""";
        var result = $$"""{"version":"1.0.0","battleType":"Vantri","mvp":"{{name}}","items":[{{string.Join(',', Enumerable.Repeat(item, 10))}}]}""";
        anna.Net.Sender.frameResult(result);
        // Only the first word of a player counts, if it can be one at all.
        anna.Net.Sender.frameResult(Result(("anna", 1)));
        _game.PlayToEnd(anna);
        Assert.Equal(isTaken ? result : Result(("anna", 1)), (string)anna.Room!.QueryAttr(RoomAttr.battleResult));
    }

    /// <summary>Nobody is left who could tell the battle's result.</summary>
    [Fact]
    public void Who_leaves_after_his_own_end_is_rewarded_once()
    {
        using var game = new TestGame(canLeaveEarly: true);
        var (anna, ben) = (game.Enter("anna"), game.Enter("ben"));
        game.Fight(anna, ben);
        game.Play(40);
        var step = new StepResult { battleType = "Vantri", playerInfo = new() { uid = "anna", rank = 3 } }.ToJson();
        for (var i = 0; i < 2; i++) anna.Net.Sender.frameStepResult(0, step);
        game.Until(() => anna.Heard.Count(static heard => heard.StartsWith("battleStepResult")) == 2);
        anna.Net.Sender.leaveBattle();
        ben.Net.Sender.leaveBattle();
        game.Until(() => anna.Me!.GetRecordRows(PlayerRec.battle_history_rec) == 1);
        game.Until(() => ben.Room == null);
        game.HearOut(anna);

        Assert.Single(anna.Heard, static heard => heard.StartsWith("battleReward"));
        Assert.Equal(0, ben.Me!.GetRecordRows(PlayerRec.battle_history_rec));
    }

    [Fact]
    public void Whose_line_breaks_until_the_battle_is_over_still_has_what_his_time_in_it_is_worth()
    {
        var anna = _game.Enter("anna");
        _game.Fight(anna);
        _game.Play(300);
        anna.Net.Disconnect();
        _game.Until(() => anna.Heard.Contains("disconnected"));
        for (var second = 0; second < 90; second++) _game.Advance(1000);

        _game.Players.Clear();
        anna = _game.Enter("anna");
        Assert.Null(anna.Room);
        Assert.Equal(15 / 3, (long)anna.Me!.QueryAttr(CapitalName.gold));
    }

    static string Step(string uid, int rank) => new StepResult { battleType = "VantriEscape", playerInfo = new() { uid = uid, rank = rank, score = 999 } }.ToJson();

    static int[] Changes(TestPlayer player) => [.. player.Heard.Where(static heard => heard.StartsWith("battleReward ")).Select(static heard => int.Parse(heard.Split(',')[7]))];

    static readonly BattleKind Escape = new(BattleType.VantriEscape, Groups: 1, GroupPlayers: 4) { BattleTime = 180, LeastTime = 1, CanLeaveEarly = true };

    static (TestPlayer Anna, TestPlayer Ben) FightUntilAnnaIsOut(TestGame game, int frame, int place)
    {
        var (anna, ben) = (game.Enter("anna"), game.Enter("ben"));
        game.Fight(anna, ben);
        game.Play(frame);
        anna.Net.Sender.frameStepResult(0, Step("anna", place));
        game.Until(() => anna.Heard.Exists(static heard => heard.StartsWith("battleStepResult")));
        return (anna, ben);
    }

    [Fact]
    public void Who_comes_back_after_his_own_end_hears_again_what_it_brought()
    {
        using var game = new TestGame(kind: Escape);
        var (anna, _) = FightUntilAnnaIsOut(game, frame: 40, place: 4);
        game.Until(() => Outcome(anna).Length == 2);
        game.Leave(anna);
        var again = game.Enter("anna");
        game.Until(() => Outcome(again).Length == 2);
        Assert.Equal(Outcome(anna), Outcome(again));

        static string[] Outcome(TestPlayer player) => [.. player.Heard.Where(static heard => heard.StartsWith("battleStepResult ") || heard.StartsWith("battleReward "))];
    }

    /// <summary>Four fight for the places, two of them people. The first is worth 30 points, the second 15, and a place that cannot be none.</summary>
    [Theory]
    [InlineData(1, 700, 720, 30)]       // The word of the last loser comes a second later.
    [InlineData(1, 700, 1000, 0)]       // The other went on for a long time.
    [InlineData(2, 700, 1000, 15)]
    [InlineData(1, 620, 630, 0)]        // Nobody wins so soon.
    public void A_place_must_fit_who_is_still_in_the_battle_and_how_long_it_has_lasted(int place, int frame, int otherFrame, int change)
    {
        using var game = new TestGame(kind: Escape with { SecondsForPlace = 11 });
        var (anna, ben) = FightUntilAnnaIsOut(game, frame, place);
        game.Play(otherFrame - frame);
        ben.Net.Sender.frameStepResult(0, Step("ben", 4));
        game.Until(() => Changes(ben).Length == 1);
        anna.Net.Sender.leaveBattle();
        ben.Net.Sender.leaveBattle();
        game.Until(() => Changes(anna).Length == 1);
        Assert.Equal(change, Changes(anna)[0]);
    }

    /// <summary>His own word never comes, and he cannot confirm how the battle has ended.</summary>
    [Fact]
    public void A_loser_whose_line_breaks_takes_no_place_from_the_winner()
    {
        using var game = new TestGame(kind: Escape);
        var (anna, ben) = FightUntilAnnaIsOut(game, frame: 700, place: 1);
        ben.Net.Disconnect();
        game.Until(() => ben.Heard.Contains("disconnected"));
        game.Until(() => Changes(anna).Length == 1);
        Assert.Equal(30, Changes(anna)[0]);
    }

    /// <summary>Who were still in the battle would say how it has ended.</summary>
    [Fact]
    public void A_loser_who_stays_and_says_nothing_takes_no_place_from_the_winner()
    {
        using var game = new TestGame(kind: new(BattleType.VantriEscape, Groups: 1, GroupPlayers: 4) { BattleTime = 40, LeastTime = 1, CanLeaveEarly = true });
        var (anna, ben) = (game.Enter("anna"), game.Enter("ben"));
        game.Fight(anna, ben);
        game.Play(600);
        anna.Net.Sender.frameStepResult(0, Step("anna", 1));
        anna.Net.Sender.frameResult(new BattleResult { battleType = "VantriEscape", items = [new() { uid = "anna", rank = 1 }] }.ToJson());
        game.Play(190);
        ben.Custom(ClientCustom.guide, "still here", 1);
        game.Until(() => ben.Me!.FindRecordRow(PlayerRec.player_guide_rec, 0, "still here") >= 0);
        game.PlayToEnd(anna);
        game.Until(() => Changes(anna).Length == 1);
        Assert.Equal(30, Changes(anna)[0]);
        Assert.Equal(BattleState.waitStop, ben.State);
    }

    /// <summary>The other was still there when he said that he had won.</summary>
    [Fact]
    public void Who_stays_until_he_is_alone_does_not_win_by_his_own_word()
    {
        using var game = new TestGame(kind: Escape);
        var (anna, ben) = FightUntilAnnaIsOut(game, frame: 700, place: 1);
        game.Play(200);
        ben.Net.Sender.leaveBattle();
        game.Until(() => ben.Room == null);
        anna.Net.Sender.frameResult(new BattleResult { battleType = "VantriEscape", items = [new() { uid = "anna", rank = 1 }] }.ToJson());
        game.Until(() => anna.State == BattleState.waitStop && Changes(anna).Length == 1);
        Assert.Equal(0, Changes(anna)[0]);
    }

    [Fact]
    public void Who_is_out_early_hears_how_and_may_go()
    {
        var (anna, ben) = (_game.Enter("anna"), _game.Enter("ben"));
        _game.Fight(anna, ben);
        var step = new StepResult { battleType = "Vantri", playerInfo = new() { uid = "anna", rank = 4 } }.ToJson();

        ben.Net.Sender.frameStepResult(0, step);
        anna.Net.Sender.frameStepResult(0, step);
        _game.Until(() => anna.Heard[^1] == "battleStepResult " + step);
        anna.Net.Sender.leaveBattle();
        _game.Until(() => anna.Heard[^1] == "removed room");

        Assert.Equal("added room", ben.Heard[^1]);
        _game.Play(20);
        ben.Net.Sender.frameResult(Result(("ben", 1)));
        _game.Until(() => ben.State == BattleState.waitStop);
        var last = new StepResult { battleType = "Vantri", playerInfo = new() { uid = "ben", rank = 1 } }.ToJson();
        ben.Net.Sender.frameStepResult(1, last);
        _game.Until(() => ben.Heard.Contains("battleStepResult " + last));
    }
}
