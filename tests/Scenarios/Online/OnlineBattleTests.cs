using Skarn.BattleRunner;
using Skarn.Net;
using Skarn.Sim;

namespace Skarn.Scenarios;

/// <summary>Whole programs on a real network: what one player sees, all see.</summary>
public sealed class OnlineBattleTests
{
    [Theory]
    [InlineData(BattleType.Vantri, NetType.Tcp)]
    public void Two_players_fight_the_same_battle(BattleType type, NetType netType)
    {
        var t = System.Diagnostics.Stopwatch.StartNew();
        using var game = new OnlineGame(type, netType, seconds: 20);
        Console.WriteLine($"created {t.Elapsed}");
        game.Until(() => game.Ann.Game.Status == "ingame" && game.Bob.Game.Status == "ingame");
        Console.WriteLine($"ingame {t.Elapsed}");
        game.Until(() => game.Ann.Game.IsPlaying && game.Bob.Game.IsPlaying);
        Console.WriteLine($"playing {t.Elapsed}");
        game.Until(() => game.Ann.Game.BattleState == "waitStop" && game.Bob.Game.BattleState == "waitStop");
        Console.WriteLine($"over {t.Elapsed}");
        Compare(game);
        Console.WriteLine($"compared {t.Elapsed}");
    }

    /// <summary>Both players have computed the same frames and the same end, and so does a replay of what the server has kept.</summary>
    static void Compare(OnlineGame game)
    {
        var record = game.Record;
        using var content = new GameContent();
        var replay = new BattleRun(content, record);
        Assert.Empty(replay.Errors);
        var digests = replay.Digests.Split('\n');
        foreach (var seat in (OnlineGame.Seat[])[game.Ann, game.Bob])
        {
            string[] own = seat.Game.Digests.Split('\n');
            Assert.InRange(own.Length, digests.Length - 5, digests.Length + 5);
            Assert.Equal(-1, digests.Zip(own).Index().FirstOrDefault(static frame => frame.Item.First != frame.Item.Second, (-1, default)).Index);
            Assert.Equal(record.battleResult, seat.Game.Result);
        }
        Assert.Equal(record.battleResult, replay.Result);
    }
}
