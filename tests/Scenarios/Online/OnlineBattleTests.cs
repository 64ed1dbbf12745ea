using Skarn.BattleRunner;
using Skarn.Net;
using Skarn.Sim;

namespace Skarn.Scenarios;

/// <summary>Whole programs on a real network: what one player sees, all see. With ALL_BATTLES=1 in the environment every mode is played to its end on both transports.</summary>
public sealed class OnlineBattleTests
{
    static readonly bool PlaysAll = Environment.GetEnvironmentVariable("ALL_BATTLES") == "1";

    public static TheoryData<BattleType, NetType> Battles
    {
        get
        {
            if (!PlaysAll) return new() { { BattleType.VantriCamp, NetType.Udp } };
            var all = new TheoryData<BattleType, NetType>();
            foreach (var type in (BattleType[])[BattleType.Vantri, BattleType.VantriCamp, BattleType.VantriDouble, BattleType.VantriEscape])
                foreach (var netType in Enum.GetValues<NetType>()) all.Add(type, netType);
            return all;
        }
    }

    public static TheoryData<NetType> Transports => PlaysAll ? [NetType.Tcp, NetType.Udp] : [NetType.Tcp];

    [Theory]
    [MemberData(nameof(Battles))]
    public void Two_players_fight_the_same_battle(BattleType type, NetType netType)
    {
        using var game = new OnlineGame(type, netType, seconds: PlaysAll ? 180 : 20);
        game.UntilBattleIsOver();
        Compare(game);
        Assert.Empty(game.Errors);
    }

    [Theory]
    [MemberData(nameof(Transports))]
    public void Who_was_away_sees_the_same_battle_in_the_end(NetType netType)
    {
        using var game = new OnlineGame(BattleType.Vantri, netType, seconds: 100);
        game.UntilBothPlay();

        // A cable that is out for a while: the connection outlives it.
        game.Bob.Wire.IsCut = true;
        game.Run(20_000);
        Assert.True(game.Bob.Game.FramesPlayed < game.Ann.Game.FramesPlayed - 300);
        game.Bob.Wire.IsCut = false;
        game.Until(() => game.Bob.Game.FramesPlayed >= game.Ann.Game.FramesPlayed - 1);
        game.UntilBothPlay();

        // A connection that breaks, and cannot be made anew at first.
        game.Ann.Game.LoseConnection();
        game.Ann.Wire.IsCut = true;
        game.Run(20_000);
        Assert.NotEqual("ingame", game.Ann.Game.Status);
        game.Ann.Wire.IsCut = false;
        game.UntilBothPlay();

        // A program that ends, and is started again.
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
