using Skarn.BattleRunner;
using Skarn.Net;
using Skarn.Sim;

namespace Skarn.Scenarios;

/// <summary>Whole programs on a real network: what one player sees, all see.</summary>
public sealed class OnlineBattleTests
{
    [Theory]
    [InlineData(BattleType.Vantri, NetType.Tcp)]
    [InlineData(BattleType.VantriCamp, NetType.Udp)]
    [InlineData(BattleType.VantriDouble, NetType.Tcp)]
    [InlineData(BattleType.VantriEscape, NetType.Udp)]
    public void Two_players_fight_the_same_battle(BattleType type, NetType netType)
    {
        using var game = new OnlineGame(type, netType, seconds: 20);
        game.UntilBattleIsOver();
        Compare(game);
    }

    [Theory]
    [InlineData(NetType.Tcp)]
    [InlineData(NetType.Udp)]
    public void Who_hears_nothing_for_a_while_catches_up(NetType netType)
    {
        using var game = new OnlineGame(BattleType.Vantri, netType, seconds: 60);
        game.UntilBothPlay();
        game.Bob.Wire.IsCut = true;
        game.Run(20_000);
        Assert.True(game.Ann.Game.FramesPlayed > game.Bob.Game.FramesPlayed + 300);
        game.Bob.Wire.IsCut = false;
        game.Until(() => game.Bob.Game.FramesPlayed >= game.Ann.Game.FramesPlayed - 1);
        game.UntilBothPlay();
        game.UntilBattleIsOver();
        Compare(game);
    }

    [Fact]
    public void Whose_connection_breaks_comes_back_into_the_battle()
    {
        using var game = new OnlineGame(BattleType.Vantri, NetType.Tcp, seconds: 60);
        game.UntilBothPlay();
        game.Run(5000);
        game.Bob.Wire.Break();
        game.Bob.Wire.IsCut = true;
        game.Until(() => game.Bob.Game.Status == "connecting");
        game.Run(20_000);
        game.Bob.Wire.IsCut = false;
        game.UntilBothPlay();
        game.UntilBattleIsOver();
        Compare(game);
    }

    [Fact]
    public void Who_starts_the_game_during_his_battle_is_taken_into_it()
    {
        using var game = new OnlineGame(BattleType.Vantri, NetType.Tcp, seconds: 60);
        game.UntilBothPlay();
        game.Run(5000);
        game.Restart(game.Bob);
        game.UntilBothPlay();
        game.UntilBattleIsOver();
        Compare(game);
    }

    /// <summary>Both players have computed the same frames and the same end, and so does a replay of what the server has kept.</summary>
    static void Compare(OnlineGame game)
    {
        var record = game.Record;
        using var content = new GameContent();
        var replay = new BattleRun(content, record);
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
