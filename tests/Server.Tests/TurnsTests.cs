using System.Net;

namespace Skarn.Server.Tests;

/// <summary>Who wants much of the lobby waits for it himself.</summary>
public sealed class TurnsTests
{
    static readonly IPAddress Home = IPAddress.Parse("127.0.0.1"), Cafe = IPAddress.Parse("127.0.0.2");

    readonly SteppedClock _clock = new();
    readonly Turns _turns;
    readonly List<string> _done = [];

    public TurnsTests() => _turns = new(_clock, mostWaiting: 10_000);

    /// <summary>Each takes so many milliseconds.</summary>
    void Ask(Turns.Asker asker, int time, params string[] things)
    {
        foreach (var thing in things) _turns.Add(asker, () => Take(thing, time), size: 1000);
    }

    void Take(string thing, int time)
    {
        _done.Add(thing);
        _clock.Advance(time);
    }

    [Fact]
    public void Whoever_has_taken_least_time_is_next_and_battles_come_between()
    {
        Ask(new(Cafe), 5, "eve 1", "eve 2", "eve 3");
        var ben = new Turns.Asker(Cafe);
        Ask(ben, 1, "ben 1");
        Ask(new(Home), 1, "anna 1", "anna 2", "anna 3", "anna 4");
        _turns.Update();
        Assert.Equal(["eve 1"], _done);
        _turns.Update();
        Assert.Equal(["anna 1", "anna 2", "anna 3"], _done[1..]);
        Ask(ben, 1, "ben 2");
        for (var pass = 0; pass < 10; pass++) _turns.Update();
        Assert.Equal(["anna 4", "ben 1", "ben 2", "eve 2", "eve 3"], _done[4..]);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Who_always_comes_back_with_one_thing_more_keeps_nobody_waiting(bool isVisitor)
    {
        var (anna, eve) = (new Turns.Asker(Home), new Turns.Asker(Cafe));
        Ask(anna, 1, "anna 1", "anna 2", "anna 3");
        for (var pass = 0; pass < 10; pass++)
        {
            if (isVisitor) _turns.Add(Home, () => Take("visitor", 5));
            else Ask(eve, 5, "eve");
            _turns.Update();
        }
        Assert.InRange(_done.IndexOf("anna 3"), 2, 4);
    }

    /// <summary>A machine that was busy with something else has held it up.</summary>
    [Fact]
    public void Who_was_held_up_once_does_not_wait_for_it()
    {
        var (anna, eve) = (new Turns.Asker(Home), new Turns.Asker(Cafe));
        Ask(anna, 5000, "anna 1");
        _turns.Update();
        Ask(anna, 1, "anna 2");
        for (var pass = 0; pass < 10; pass++)
        {
            Ask(eve, 5, "eve");
            _turns.Update();
        }
        Assert.Contains("anna 2", _done);
    }

    [Fact]
    public void A_thing_that_fails_ends_nobodys_turn()
    {
        var anna = new Turns.Asker(Home);
        _turns.Add(anna, () => throw new InvalidOperationException("as this test wants it"), size: 0);
        Ask(anna, 1, "anna 1");
        _turns.Update();
        Ask(new(Home), 1, "ben 1");
        _turns.Update();
        Assert.Equal(["anna 1", "ben 1"], _done);
    }

    [Fact]
    public void What_takes_long_goes_on_when_others_have_had_their_turn()
    {
        _turns.Begin(new(Cafe), Read("eve"));
        Ask(new(Home), 1, "anna 1", "anna 2");
        for (var pass = 0; pass < 5; pass++) _turns.Update();
        Assert.Equal(["eve 1", "anna 1", "anna 2", "eve 2", "eve 3"], _done);

        System.Collections.IEnumerator Read(string who)
        {
            for (var step = 1; step <= 3; step++)
            {
                _done.Add($"{who} {step}");
                _clock.Advance(4);
                yield return null;
            }
        }
    }

    [Fact]
    public void Who_lets_most_wait_is_sent_away_not_his_neighbour()
    {
        var sentAway = new List<string>();
        var eve = new Turns.Asker(Cafe, () => sentAway.Add("eve"));
        var ben = new Turns.Asker(Cafe, () => sentAway.Add("ben"));
        Ask(eve, 0, "1", "2", "3", "4", "5", "6", "7");
        Assert.Empty(sentAway);
        Ask(ben, 0, "ben 1", "ben 2");
        _turns.Update();
        Assert.Equal(["eve"], sentAway);
        Assert.Equal(["ben 1", "ben 2"], _done);
    }

    [Fact]
    public void Not_even_many_addresses_let_wait_what_they_like()
    {
        var sentAway = 0;
        // Each of them keeps below its own limit.
        for (var address = 1; address <= 100; address++) Ask(new(new IPAddress([127, 0, 1, (byte)address]), () => sentAway++), 0, "1", "2", "3", "4", "5", "6", "7");
        Assert.InRange(sentAway, 30, 60);
        _turns.Update();
        Assert.Equal(7 * (100 - sentAway), _done.Count);
    }
}
