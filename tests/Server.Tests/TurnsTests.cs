using System.Net;

namespace Skarn.Server.Tests;

/// <summary>Who wants much of the lobby waits for it himself.</summary>
public sealed class TurnsTests
{
    static readonly IPAddress Home = IPAddress.Parse("127.0.0.1"), Cafe = IPAddress.Parse("127.0.0.2");

    readonly Turns _turns = new(mostWaiting: 10_000);
    readonly List<string> _done = [];

    void Ask(Turns.Asker asker, params string[] things)
    {
        foreach (var thing in things) _turns.Add(asker, () => _done.Add(thing), size: 1000);
    }

    void DoAll(int count)
    {
        while (_done.Count < count) _turns.Update();
    }

    [Fact]
    public void Addresses_and_those_at_each_take_turns_and_everybody_keeps_his_order()
    {
        Ask(new(Cafe), "eve 1", "eve 2", "eve 3", "eve 4");
        Ask(new(Cafe), "ben");
        Ask(new(Home), "anna 1", "anna 2");
        DoAll(7);
        Assert.Equal(["eve 1", "anna 1", "ben", "anna 2", "eve 2", "eve 3", "eve 4"], _done);
    }

    [Fact]
    public void Who_lets_most_wait_is_sent_away_not_his_neighbour()
    {
        var sentAway = new List<string>();
        var eve = new Turns.Asker(Cafe, () => sentAway.Add("eve"));
        var ben = new Turns.Asker(Cafe, () => sentAway.Add("ben"));
        Ask(eve, "1", "2", "3", "4", "5", "6", "7");
        Assert.Empty(sentAway);
        Ask(ben, "ben 1", "ben 2");
        Assert.Equal(["eve"], sentAway);
        DoAll(2);
        _turns.Update();
        Assert.Equal(["ben 1", "ben 2"], _done);
    }
}
