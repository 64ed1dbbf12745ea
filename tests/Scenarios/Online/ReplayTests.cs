/*
 * Lets two programs fight a 15-second battle, then has each load the server's record of it into a
 * replay window and compute it again. The helpers press a control and let OnlineGame pass steps
 * until the window shows the outcome, so nothing moves between two waits. Digests, results and the
 * server's verdicts are then compared. Answers to a request to replay come back only through the
 * logger, which is the test itself.
 */
using System.Collections.Concurrent;
using Skarn.Foundation;
using Skarn.Net;
using Skarn.Sim;

namespace Skarn.Scenarios;

/// <summary>A battle that is over, played again by those who fought in it.</summary>
public sealed class ReplayTests : ILogger, IDisposable
{
    /// <summary>The server's: players have logs of their own.</summary>
    readonly ConcurrentQueue<string> _warnings = [];
    /// <summary>
    /// Made before the constructor's body runs, so what the server logs while it starts does not
    /// reach the queue.
    /// </summary>
    readonly OnlineGame _game = new(BattleType.VantriCamp, NetType.Udp, seconds: 15);

    public ReplayTests() => Logger.SetLogger(this);

    public void Dispose()
    {
        // The game goes first, so that its end is still logged here. The logger is static: left in
        // place, it would keep this object for later tests.
        _game.Dispose();
        Logger.SetLogger(null);
    }

    void ILogger.Debug(object? message) { }
    void ILogger.Warning(object? message) => _warnings.Enqueue($"{message}");
    void ILogger.Error(object? message) => _warnings.Enqueue($"{message}");
    void ILogger.Exception(Exception e) => _warnings.Enqueue($"{e}");
    void ILogger.Assert(bool condition, string message) { }

    void OpenAndLoad(OnlineGame.Seat seat)
    {
        seat.Game.OpenReplay();
        // Replay counts on the window being there, so nothing may be pressed before.
        _game.Until(() => seat.Game.HasReplay);
        Load(seat);
    }

    void Load(OnlineGame.Seat seat)
    {
        seat.Game.PressLoad();
        _game.Until(() => seat.Game.ReplayInfo != "");
    }

    void PlayUntil(OnlineGame.Seat seat, string caption, string pauseAt = "")
    {
        seat.Game.PressPlay(pauseAt);
        // "Play" may be the caption before the press as well as at the end. Without the wait for
        // "Pause" the next one could be over before anything has played.
        _game.Until(() => seat.Game.PlayCaption == "Pause");
        _game.Until(() => seat.Game.PlayCaption == caption);
        _game.Run(100);
    }

    string Upload(OnlineGame.Seat seat)
    {
        seat.Game.PressUpload();
        var said = "";
        // TakeMessage closes the box it reads, so the text has to be kept in the same call that
        // finds it.
        _game.Until(() => (said = seat.Game.TakeMessage()) != "");
        return said;
    }

    [Fact]
    public void The_last_battle_comes_out_the_same_everywhere()
    {
        var (ann, bob) = (_game.Ann, _game.Bob);
        _game.UntilBattleIsOver();
        var record = _game.Record;
        foreach (var seat in (OnlineGame.Seat[])[ann, bob]) seat.Game.GoHome();
        _game.Until(() => ann.Game.GameState == "Lobby" && bob.Game.GameState == "Lobby");

        OpenAndLoad(ann);
        PlayUntil(ann, "Go on", pauseAt: "100");
        // Frames count from 0: a pause at 100 leaves 0 to 99 played, thus 99 on display and 100
        // lines of digests.
        Assert.Equal($"99/{record.frames.Count}", ann.Game.Frame);
        Assert.Equal(100, ((string)ann.Game.ReplayDigests).Count(static letter => letter == '\n'));
        Assert.NotEqual("", ann.Game.ChooseInfo(2));
        PlayUntil(ann, "Play");
        Assert.Equal("Result Match\n" + record.battleResult, ann.Game.CompareResults());
        Assert.Equal("The server has it", Upload(ann));

        OpenAndLoad(bob);
        PlayUntil(bob, "Play");
        Assert.Equal(ann.Game.ReplayDigests, bob.Game.ReplayDigests);
        Assert.Equal("The server has it", Upload(bob));

        // Whoever has another battle is told where it begins to be one.
        var frames = record.frames.Take(record.PlayedFrames).Select(record.BytesOf).ToArray();
        var writer = new FrameWriter();
        writer.Add(0, new SimOperationRotateTarget { targetAngle = 123 });
        // Frames 0 to 149 keep their bytes, so 150 is the first whose digest can differ.
        frames[150] = writer.TakeFrame();
        record.SetFrames(frames, record.battleResult);
        // This writes over the file in the server's folder. Bob has to load again to get it.
        _game.Record = record;
        Load(bob);
        PlayUntil(bob, "Play");
        Assert.EndsWith("The first frame that differs is 150", Upload(bob));

        string url = ann.Game.ReplayUrl;
        ann.Game.CloseReplay();
        bob.Game.CloseReplay();
        // Both engines must be gone here, or the wait for Bob's to vanish further down would prove
        // nothing about the replay he is asked for.
        Assert.False(ann.Game.HasEngine || bob.Game.HasEngine);
        ann.Game.AskToReplay("Bob", url, 50);
        _game.Until(() => _warnings.Any(static line => line.StartsWith("Bob answers True, 当前帧:50\n")));
        _game.Until(() => !bob.Game.HasEngine);
        ann.Game.AskToReplay("Bob", url.Replace(record.uid, new string('0', 32)), -1);
        _game.Until(() => _warnings.Any(static line => line.StartsWith("Bob answers False, ") && line.Contains("404")));
        Assert.Empty(_game.Errors);
    }
}
