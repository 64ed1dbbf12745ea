/*
 * Checks the titles, the outcome and the experience drawn from a battle's result. Results and
 * rewards are made by hand, so no battle runs. The titles also depend on the mode, which Titles
 * sets on the client's game before it asks for them.
 */
using Skarn.Sim;

namespace Skarn.Client.Tests;

/// <summary>What a result says. Nobody has logged in here: the local player's uid is empty.</summary>
public sealed class ResultTests : IDisposable
{
    readonly TestClient _client = new();

    public void Dispose() => _client.Dispose();

    static BattleResult.Item Player(string uid, int group, long kdi = 0, int kill = 0, int prop = 0, int assist = 0, int triple = 0, int penta = 0, int god = 0) =>
        new() { uid = uid, group = group, kdi = kdi, kill = kill, prop = prop, assist = assist, triple = triple, penta = penta, god = god };

    string Titles(BattleType mode, params List<BattleResult.Item> items)
    {
        _client.Game.matchType = mode;
        return string.Join("; ", BattleResultTitle.GenTitle(new() { items = items }).Select(static titles => $"{titles.Key}: {string.Join(' ', titles.Value)}"));
    }

    [Fact]
    public void The_best_have_titles()
    {
        // In camps each group has its own Mvp. Players a and b tie, and the one listed first gets
        // the titles. Of a's penta and god kills only the higher is named.
        Assert.Equal("a: Mvp killMax propSocreMax assistMax godKillTitle; b: tripleKillTitle; c: Mvp", Titles(BattleType.VantriCamp,
            Player("a", 0, kdi: 9, kill: 5, prop: 3, assist: 1, penta: 2, god: 1), Player("b", 0, kdi: 9, kill: 5, prop: 3, assist: 1, triple: 3), Player("c", 1)));
        // Here one Mvp is chosen among all groups, b before c at equal kdi. Players without a
        // title are still listed.
        Assert.Equal("a: ; b: Mvp; c: ", Titles(BattleType.VantriDouble, Player("a", 0, kdi: 120), Player("b", 1, kdi: 300), Player("c", 2, kdi: 300)));
    }

    /// <summary>
    /// Equal scores alone are no draw: 0 to 0 without the flag has no outcome.
    /// </summary>
    [Theory]
    [InlineData(0, 14, 9, 0, "win")]
    [InlineData(1, 14, 9, 0, "defeat")]
    [InlineData(0, 9, 9, 1, "draw")]
    [InlineData(0, 0, 0, 0, "")]
    public void Camps_win_by_their_score(int own, int blue, int red, int isDraw, string outcome)
    {
        var result = new BattleResult { isDraw = isDraw, items = [Player("", own)] };
        result.AddGroup(0, blue);
        result.AddGroup(1, red);
        // All three answers are joined, so two true at once would show.
        Assert.Equal(outcome, (result.GetIsWin() ? "win" : "") + (result.GetIsDefeat() ? "defeat" : "") + (result.GetIsDraw() ? "draw" : ""));
    }

    [Theory]
    [InlineData(0, "3: 40/100")]
    [InlineData(0.5f, "3: 100/100")]
    [InlineData(0.75f, "4: 15/120")]
    [InlineData(1, "4: 30/120")]
    public void Experience_counts_up_through_a_new_level(float t, string shown)
    {
        // From 40 of 100 on level 3 to 30 of 120 on level 4, a gain of 60 + 30 = 90. The first
        // half of t fills the old level and the second the new one, so 0.75 gives half of 30,
        // which is 15.
        var reward = new SimClientManager.RewardValue(90, 40, 3, 100, 30, 4, 120, 0, 0, 0, "Gold", 5);
        Assert.Equal(shown, $"{reward.GetLevel(t)}: {reward.GetExp(t)}/{reward.GetMaxExp(t)}");
    }
}
