namespace Skarn.Server.Tests;

/// <summary>In the game's own tree 1 is the first talent, 3 and 4 are open from level 3 and 6 on, and 21 comes after all others.</summary>
public sealed class TalentTests : IDisposable
{
    readonly TestGame _game = new();
    readonly TestPlayer _gina;

    public TalentTests() => _gina = _game.Enter("gina");

    public void Dispose() => _game.Dispose();

    int Points => (int)_gina.Me!.QueryAttr(PlayerAttr.remainTalentPoint);

    (int Id, int Level)[] Raised =>
        [.. from row in Enumerable.Range(0, _gina.Me!.GetRecordRows(PlayerRec.player_talent_rec)) select (Cell(row, 0), Cell(row, 1))];

    int Cell(int row, int column) => (int)_gina.Me!.QueryRecordGridValue(PlayerRec.player_talent_rec, row, column);

    void Learn(int experience, int points)
    {
        _gina.Custom(ClientCustom.GMInput, "player", "give", "Experience", experience);
        _game.Until(() => Points == points);
    }

    void Raise(params IEnumerable<int> talents)
    {
        foreach (var id in talents) _gina.Custom(ClientCustom.upgradePlayerTalent, id);
    }

    [Fact]
    public void Players_fight_with_what_they_spend_points_on_and_can_take_all_back()
    {
        Raise(1);
        Learn(experience: 700, points: 4);

        // Not linked yet; three times what has two levels; above the player's level; unknown.
        Raise(3, 1, 1, 1, 2, 4, 99, 3);
        _game.Until(() => Points == 0 && Raised.Length == 3);
        Assert.Equal([(1, 2), (2, 1), (3, 1)], Raised);

        _game.Fight(_gina);
        _game.Play(1);
        // How many there are, each with its level, and no jewels.
        Assert.True(_gina.Frames[0].AsSpan().IndexOf((byte[])[3, 1, 2, 2, 1, 3, 1, 0]) > 0);

        _gina.Custom(ClientCustom.clearTalent);
        _gina.Custom(ClientCustom.clearTalent);
        Raise(2, 1);
        _game.Until(() => Points == 3 && Raised.Length == 1);
        Assert.Equal([(1, 1)], Raised);
    }

    /// <summary>Level 60 brings no more points than there is to learn: clients remind their players of any that is left.</summary>
    [Fact]
    public void Last_talent_needs_all_others_and_takes_the_last_point()
    {
        const int Last = 21;
        Learn(experience: 100_000, points: 37);
        int[] others = [.. Enumerable.Range(1, 23).Where(static id => id != Last)];
        Raise(others[..^1].SelectMany(static id => Enumerable.Repeat(id, 5)));
        Raise(Last, others[^1], Last);
        _game.Until(() => Raised.Length == 23);
        Assert.Equal([.. others, Last], Raised.Select(static talent => talent.Id));
        Assert.Equal(0, Points);
    }
}
