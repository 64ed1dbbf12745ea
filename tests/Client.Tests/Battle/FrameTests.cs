/*
 * Tests the way of frames from a server message through FrameReceiver into FrameContainer, and
 * from there into the engine. The first tests drive the receiver by hand with a stepped clock and
 * a TestConnection that keeps what is sent: Receive builds a message, TakeRequests reads what the
 * receiver asked for, Frame looks into the store. The last one lets an engine play from the same
 * store and compares it with a direct run of the same battle.
 */
using System.Buffers.Binary;
using System.Runtime.CompilerServices;
using Skarn.BattleRunner;
using Skarn.Net;
using Skarn.Platform;
using Skarn.Sim;

namespace Skarn.Client.Tests;

/// <summary>How frames come from the server into a battle.</summary>
public sealed class FrameTests : IDisposable
{
    sealed class SteppedClock : TimeProvider
    {
        public long Milliseconds;

        /// <summary>
        /// With 1000 ticks a second a timestamp is a millisecond.
        /// </summary>
        public override long TimestampFrequency => 1000;
        public override long GetTimestamp() => Milliseconds;
    }

    readonly SteppedClock _clock = new();
    readonly FrameContainer _store = new();
    readonly FrameReceiver _receiver;
    /// <summary>
    /// Set by the factory passed to NetClient, so it is null until that has made its connection.
    /// </summary>
    TestConnection _server = null!;

    /// <summary>Of the other tests, which have only the content that they write.</summary>
    readonly string _written;

    public FrameTests()
    {
        // The static set-up of TestClient has to run first, so that the folder remembered next is
        // the one it leaves behind.
        RuntimeHelpers.RunClassConstructor(typeof(TestClient).TypeHandle);
        _written = AppFolders.Content;
        var net = new NetClient(_clock, (_, hooker) => _server = new(hooker));
        net.Connect("127.0.0.1", 1);
        _receiver = new(net, _store, _clock);
        _receiver.Start();
    }

    public void Dispose() => AppFolders.Content = _written;

    bool Receive(int first, params IEnumerable<byte[]> frames)
    {
        var message = new StoreArchive(64);
        message.WriteInt8((byte)ServerMessage.frame);
        message.WriteInt32(first);
        foreach (var frame in frames) message.WriteBinary(frame, 0, frame.Length);
        return _receiver.Input(message.GetData(), 0, message.GetLength());
    }

    /// <summary>
    /// Each frame holds its own number as its single byte: first 3 and count 2 give [3] and [4].
    /// </summary>
    bool Receive(int first, int count) => Receive(first, Enumerable.Range(first, count).Select(number => new[] { (byte)number }));

    /// <summary>The ranges that were asked for since the last look.</summary>
    string TakeRequests()
    {
        var ranges = _server.Sent.Select(message =>
        {
            Assert.Equal([(byte)ClientMessage.battle, (byte)BattleMessage.requestFrame], message[..2]);
            // After the two kind bytes come the first and the last missing frame, both included.
            return $"{BinaryPrimitives.ReadInt32LittleEndian(message.AsSpan(2))}-{BinaryPrimitives.ReadInt32LittleEndian(message.AsSpan(6))}";
        });
        // The ranges are computed here, so the list must not be cleared earlier.
        var text = string.Join(' ', ranges);
        _server.Sent.Clear();
        return text;
    }

    /// <summary>
    /// Null as long as the frame has not come.
    /// </summary>
    byte[]? Frame(int number) => _store.GetFrame(number, out var start, out var length)?[start..(start + length)];

    [Fact]
    public void Missing_frames_are_asked_for_until_they_come()
    {
        Receive(0, 3);
        Receive(3, 2);
        Assert.Equal("", TakeRequests());

        Receive(10, 1);     // 5 to 9 are missing
        Receive(20, 1);     // and 11 to 19: they wait for their turn
        // One gap is asked for at a time, the earliest first.
        Assert.Equal("5-9", TakeRequests());
        // The highest number plus one, with the holes counted in.
        Assert.Equal(21, _store.FrameCount);
        Assert.Equal([10], Frame(10));
        Assert.Null(Frame(9));

        Receive(6, 1);      // not what was asked for
        Assert.Equal("", TakeRequests());
        Receive(5, 3);
        // Frames 5 to 7 close the front of the gap, and the rest is asked for at once, without
        // waiting for the clock.
        Assert.Equal("8-9", TakeRequests());
        // The last request went out at 0. At 5000 milliseconds it is not repeated yet, at 5001 it
        // is.
        _clock.Milliseconds = 5000;
        Receive(21, 1);
        Assert.Equal("", TakeRequests());
        _clock.Milliseconds++;
        Receive(22, 1);
        Assert.Equal("8-9", TakeRequests());

        Receive(8, 2);
        // The first gap is closed, so the next one has its turn.
        Assert.Equal("11-19", TakeRequests());
        Receive(11, 9);
        Assert.Equal("", TakeRequests());
        // Frames 0 to 22 are there, each with its own bytes and none twice.
        Assert.Equal(Enumerable.Range(0, 23).Select(number => (byte)number), Enumerable.Range(0, 23).SelectMany(number => Frame(number)!));
    }

    [Theory]
    [InlineData("32")]                                      // no number
    [InlineData("32FFFFFFFF 00000000")]
    [InlineData("32FFFFFF7F")]                              // would ask for two thousand million frames
    [InlineData("3200000001 00000000")]                     // would fill the memory with holes
    [InlineData("3201000000 0100")]                         // half a length
    [InlineData("3201000000 05000000 01")]                  // longer than its message, though not than the buffer
    [InlineData("3201000000 FFFFFFFF")]
    public void Broken_messages_change_nothing(string message)
    {
        // One good frame first, so that a change to the store or a new request would show.
        Receive(0, 1);
        var bytes = Convert.FromHexString(message.Replace(" ", ""));
        // Eight more bytes lie in the buffer behind the message. A frame that claims 5 bytes and
        // has 1 would fit the buffer, so the receiver has to go by the length it is given.
        Assert.False(_receiver.Input([.. bytes, 1, 2, 3, 4, 5, 6, 7, 8], 0, bytes.Length));
        Assert.Equal((1, ""), (_store.FrameCount, TakeRequests()));
    }

    /// <summary>The engine reads on its own thread while the main thread ends the battle.</summary>
    [Fact]
    public void Who_reads_a_frame_keeps_its_bytes()
    {
        Receive(0, [1, 2, 3]);
        var data = _store.GetFrame(0, out var start, out _)!;
        _receiver.Stop();
        // A stopped receiver accepts the message but stores nothing, hence the count of 1 below.
        Assert.True(Receive(1, 1));
        Assert.Equal(1, _store.FrameCount);
        _store.Clear();
        _receiver.Start();
        Receive(0, [7, 8, 9]);
        // The array from before Clear still holds the old frame, though number 0 has been written
        // anew.
        Assert.Equal([1, 2, 3], data[start..(start + 3)]);
    }

    /// <summary>
    /// The recorded run is the measure: the same battle, sent as messages with a gap in the middle,
    /// must end in the same digests and result.
    /// </summary>
    [Theory]
    [InlineData(BattleType.VantriCamp)]
    [InlineData(BattleType.VantriEscape)]
    public void A_battle_that_comes_over_the_net_is_the_recorded_one(BattleType mode)
    {
        // Bots need the real content; Dispose puts the folder back.
        AppFolders.Content = Path.Combine(AppContext.BaseDirectory, "content");
        using var content = new GameContent();
        var battle = BotBattle.Create(mode, players: 6, seed: 5, content.Heroes, seconds: 30);
        var record = new BattleRun(content, battle);
        Assert.Empty(record.Errors);
        // Frames behind the end of the battle are left out.
        var frames = battle.frames.Take(battle.PlayedFrames).Select(battle.BytesOf).ToArray();

        var log = new BattleLog();
        // Engine, logic and mirror are static instances, so they are released at the end for the
        // tests that follow.
        ISimEngine.Create("1.0");
        ISimLogicManage.Create();
        SimClient.Create();
        var (engine, mirror) = (ISimEngine.Instance!, SimClient.Instance!);
        (engine.frameContainer, engine.genFrameMd5s, engine.logger, mirror.logger) = (_store, true, log, log);
        ISimLogicManage.Instance!.Init();
        var (scene, info) = GameContent.LoadBattle(battle);
        var result = "";
        var ended = false;
        mirror.RegEventCallback(SimClient.EventType.OnStopBattle, new SimClient.EventStopBattle((_, e) => result = e.battleResult));
        mirror.RegEventCallback(SimClient.EventType.OnEnd, new SimClient.EventHandle(_ => ended = true));
        // Started before any frame is there: the engine has to wait for them, at the start as well
        // as at the gap.
        engine.Start(scene, mirror, battle.frameTime, info);

        // Some come late, and all after them wait.
        Receive(0, frames[..100]);
        Receive(150, frames[150..]);
        Assert.Equal("100-149", TakeRequests());
        Receive(100, frames[100..150]);
        Assert.True(SpinWait.SpinUntil(() =>
        {
            // The callbacks run inside Update, so this thread has to keep calling it for the end
            // to be noticed.
            mirror.Update();
            return ended;
        }, TimeSpan.FromMinutes(1)));
        engine.Stop();

        Assert.Equal((record.Digests, record.Result), (engine.QueryInfo(SimEngineInfoType.allFrameMd5, ""), result));
        Assert.Empty(log.Errors);
        ISimLogicManage.Instance.Shut();
        ISimLogicManage.Release();
        SimClient.Release();
        ISimEngine.Release();
    }
}
