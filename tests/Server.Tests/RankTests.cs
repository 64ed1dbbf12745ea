/*
 * Checks ranking scores, their prizes and the change of seasons on a test server whose date can be
 * set. GiveScore writes a score straight into the account table while nobody is logged in, so
 * tests need not win it in battles. Rank reads season, level and score from the player's client,
 * Take asks for a prize, and Letters and ListBest show the prizes sent by letter and the public
 * list. Most tests set the date and then wait until the client has heard of the change.
 */
using Microsoft.Data.Sqlite;

namespace Skarn.Server.Tests;

public sealed class RankTests : IDisposable
{
    const int Summer = 1, Autumn = 2;

    readonly TestGame _game = new(battleTime: 60);

    public void Dispose() => _game.Dispose();

    static int Number(TestPlayer player, string attribute) => (int)player.Me!.QueryAttr(attribute);

    static (int Season, int Level, int Score) Rank(TestPlayer player) => (Number(player, PlayerAttr.rankSeason), Number(player, PlayerAttr.rankLevel), Number(player, PlayerAttr.rankScore));

    /// <summary>Lets somebody who is away have won that much before. A server that kept no seasons has stored it.</summary>
    void GiveScore(string uid, int score, int level, string history = "[]")
    {
        // The restart before the change brings the account to rest in the database, and the one
        // after it makes the server read the new score. Players is cleared as well, so callers
        // must let their players enter again.
        _game.Restart();
        using (var accounts = _game.OpenAccounts())
        {
            using var change = accounts.CreateCommand();
            // The score stands in a column of its own and inside the JSON state, and both must
            // agree. The two names removed belong to the keeping of seasons, which the former
            // server did not know.
            change.CommandText = """
                UPDATE accounts SET rank_score = $score, state = json_remove(json_set(state,
                    '$.Attributes.rankScore', $score, '$.Attributes.rankLevel', $level, '$.Records.player_rank_history', json($history)),
                    '$.Attributes.rankScoreFromLater', '$.Records.rank_left_rec') WHERE uid = $uid
                """;
            foreach (var (name, value) in ((string, object)[])[("$score", score), ("$level", level), ("$history", history), ("$uid", uid)]) change.Parameters.Add(new SqliteParameter(name, value));
            // A wrong uid would change no row and let the test go on with the old score.
            Assert.Equal(1, change.ExecuteNonQuery());
        }
        _game.Restart();
        _game.Players.Clear();
    }

    /// <summary>
    /// The number of the question is 7 each time, so lines heard before are skipped, or an earlier
    /// answer would end the wait. True also comes for a prize that was taken before.
    /// </summary>
    bool Take(TestPlayer player, int prize)
    {
        var heard = player.Heard.Count;
        player.Rpc(ClientRpc.ranking, 7, "getScoreReward", prize);
        _game.Until(() => player.Heard.Skip(heard).Any(static line => line.StartsWith("7 ")));
        return player.Heard.Last(static line => line.StartsWith("7 ")).StartsWith("7 True");
    }

    /// <summary>
    /// Returns the first list it finds in Heard. Whoever calls it twice has to clear Heard in
    /// between, as CountLetters does.
    /// </summary>
    string Letters(TestPlayer player)
    {
        player.Custom(ClientCustom.letter, "list", (byte)4, 0L, 9);
        _game.Until(() => player.Heard.Exists(static line => line.StartsWith("letter list")));
        return player.Heard.Find(static line => line.StartsWith("letter list"))!;
    }

    /// <summary>
    /// Each entry becomes "account level score", such as "anna 0 30".
    /// </summary>
    string[] ListBest(int season) =>
        [.. new TestDevice(_game, "phone").Ask("QueryWorldRanking", ("district", "1"), ("season", $"{season}")).GetProperty("items").EnumerateArray()
            .Select(static item => $"{item.GetProperty("accUid")} {item.GetProperty("rank")} {item.GetProperty("score")}")];

    [Fact]
    public void Place_in_a_battle_moves_the_score_for_good()
    {
        var (anna, ben) = (_game.Enter("anna"), _game.Enter("ben"));
        _game.Fight(anna, ben);
        _game.Play(30_000 / TestGame.FrameTime);
        // The first and the third of four.
        var result = new BattleResult { battleType = "Vantri", items = [new() { uid = "anna" }, new() { uid = "ai_1_2" }, new() { uid = "ben" }] }.ToJson();
        foreach (var player in (TestPlayer[])[anna, ben]) player.Net.Sender.frameResult(result);
        _game.Until(() => anna.State == BattleState.waitStop);
        _game.Until(() => anna.Heard.Exists(static line => line.StartsWith("battleReward")));
        var reward = anna.Heard.Find(static line => line.StartsWith("battleReward"))!.Split(',');
        // Values 7 to 9 of the reward belong to the ranking: here 30 points won, from 0 to 30.
        Assert.Equal(["30", "0", "30"], reward[7..10]);
        _game.Until(() => Number(anna, PlayerAttr.rankScore) == 30);
        Assert.Equal((Summer, 0, 0), Rank(ben));
        Assert.Contains("anna 0 30", ListBest(Summer));

        _game.Restart();
        _game.Players.Clear();
        anna = _game.Enter("anna");
        Assert.Equal((Summer, 0, 30), Rank(anna));
        // The best score is kept twice, as an attribute and in the row of the season.
        Assert.Equal((30, 30), (Number(anna, PlayerAttr.rankMaxScore), (int)anna.Me!.QueryRecordGridValue(PlayerRec.player_rank_rec, 0, 3)));
    }

    [Fact]
    public void Prize_is_taken_once_and_only_with_its_score()
    {
        var anna = _game.Enter("anna");
        // Prize 1 needs more than her score of 0, and prize -1 does not exist.
        Assert.Equal([false, false], new[] { 1, -1 }.Select(prize => Take(anna, prize)));

        Assert.True(Take(anna, 0));
        _game.Until(() => (long)anna.Me!.QueryAttr(CapitalName.gold) == 100);
        // As if the answer had been lost.
        Assert.True(Take(anna, 0));
        // The second request is answered like the first, but brings no second notice and no more
        // gold.
        Assert.Single(anna.Heard, static line => line.StartsWith("ObtainItemNoyice"));
        Assert.Equal(100, (long)anna.Me!.QueryAttr(CapitalName.gold));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]      // away when it ends
    public void Season_ends_with_the_prizes_that_were_left(bool isHere)
    {
        _game.Enter("anna");
        GiveScore("anna", 1240, 8);
        var anna = isHere ? _game.Enter("anna") : null;
        if (anna != null) Assert.Equal((Summer, 8, 1240), Rank(anna));

        // One second into the next season. Who is here sees it change while playing; who is away
        // finds it changed at the login below.
        _game.Date = new(2026, 9, 1, 0, 0, 1);
        anna ??= _game.Enter("anna");
        // A new season does not start from nothing: 1240 points at level 8 become 1000 at level 6.
        _game.Until(() => Rank(anna) == (Autumn, 6, 1000));
        Assert.Equal("1,1240,8", $"{anna.Me!.QueryRecordRowValues(PlayerRec.player_rank_history, 0)}");
        // The list of prizes taken starts empty, so prize 6 can be taken again in the new season,
        // as the last line checks.
        Assert.Equal(0, anna.Me.GetRecordRows(PlayerRec.rank_score_reward_rec));
        Assert.Contains("SeasonPrizeTitle", Letters(anna));

        Assert.Empty(ListBest(Summer));
        Assert.Contains("anna 6 1000", ListBest(Autumn));
        Assert.True(Take(anna, 6));
    }

    /// <summary>
    /// The stored history says that Autumn is already over with 1500 points at level 11. As the
    /// date lies in Autumn, that entry becomes the current rank again and replaces the 300 points.
    /// </summary>
    [Fact]
    public void Season_that_a_former_server_has_ended_too_early_goes_on_with_its_score()
    {
        _game.Enter("anna");
        GiveScore("anna", 300, 2, $"[[{Autumn}, 1500, 11]]");
        _game.Date = new(2026, 9, 2);
        var anna = _game.Enter("anna");
        Assert.Equal((Autumn, 11, 1500), Rank(anna));
        // It has sent the prizes for it.
        var gems = (long)anna.Me!.QueryAttr(CapitalName.nobind);
        // The request is accepted, but the gems stay as they were, since the prize counts as
        // taken.
        Assert.True(Take(anna, 5));
        Assert.Equal(gems, (long)anna.Me.QueryAttr(CapitalName.nobind));
    }

    [Theory]
    [InlineData("2026-04-01", 0)]       // the clock was behind
    [InlineData("2026-10-01", 1)]       // and ahead: the season ends, and goes on
    [InlineData("2027-10-01", 1)]
    public void Season_that_a_wrong_clock_has_ended_comes_back(string wrong, int letters)
    {
        _game.Enter("anna");
        GiveScore("anna", 1240, 8);
        var anna = _game.Enter("anna");
        Assert.True(Take(anna, 5));
        var (right, gems) = (_game.Date, (long)anna.Me!.QueryAttr(CapitalName.nobind));

        // The wrong dates lead to different seasons, so it only waits for one that is not Summer
        // with the starting score of 1000.
        GoTo(DateTime.Parse(wrong), static rank => rank is { Season: not Summer, Score: 1000 });
        GoTo(right, static rank => rank == (Summer, 8, 1240));
        // The season goes on, so its entry must leave the history; score, level and prizes taken
        // come back with it, and prize 5 brings no more gems.
        Assert.Equal(0, anna.Me.GetRecordRows(PlayerRec.player_rank_history));
        Assert.Equal(letters, CountLetters());
        Assert.True(Take(anna, 5));
        Assert.Equal(gems, (long)anna.Me.QueryAttr(CapitalName.nobind));

        // Its prizes have come only once when it is really over.
        GoTo(new(2026, 9, 2), static rank => rank == (Autumn, 6, 1000));
        // One letter in all three cases: it is sent now if the clock had been behind, and not sent
        // again if it had been ahead.
        Assert.Equal(1, CountLetters());
        Assert.Equal("1,1240,8", $"{anna.Me.QueryRecordRowValues(PlayerRec.player_rank_history, 0)}");

        void GoTo(DateTime time, Predicate<(int Season, int Level, int Score)> isThere)
        {
            _game.Date = time;
            _game.Until(() => isThere(Rank(anna)));
        }

        int CountLetters()
        {
            // Letters would otherwise return the list from an earlier call.
            anna.Heard.Clear();
            return Letters(anna).Split("SeasonPrizeTitle").Length - 1;
        }
    }
}
