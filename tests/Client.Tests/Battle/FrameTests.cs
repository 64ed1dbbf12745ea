using System.Buffers.Binary;
using Skarn.Net;

namespace Skarn.Client.Tests;

/// <summary>How frames come from the server into a battle.</summary>
public sealed class FrameTests
{
    sealed class SteppedClock : TimeProvider
    {
        public long Milliseconds;

        public override long TimestampFrequency => 1000;
        public override long GetTimestamp() => Milliseconds;
    }

    readonly SteppedClock _clock = new();
    readonly FrameContainer _store = new();
    readonly FrameReceiver _receiver;
    TestConnection _server = null!;

    public FrameTests()
    {
        var net = new NetClient(_clock, (_, hooker) => _server = new(hooker));
        net.Connect("127.0.0.1", 1);
        _receiver = new(net, _store, _clock);
        _receiver.Start();
    }

    bool Receive(int first, params IEnumerable<byte[]> frames)
    {
        var message = new StoreArchive(64);
        message.WriteInt8((byte)ServerMessage.frame);
        message.WriteInt32(first);
        foreach (var frame in frames) message.WriteBinary(frame, 0, frame.Length);
        return _receiver.Input(message.GetData(), 0, message.GetLength());
    }

    bool Receive(int first, int count) => Receive(first, Enumerable.Range(first, count).Select(number => new[] { (byte)number }));

    /// <summary>The ranges that were asked for since the last look.</summary>
    string TakeRequests()
    {
        var ranges = _server.Sent.Select(message =>
        {
            Assert.Equal([(byte)ClientMessage.battle, (byte)BattleMessage.requestFrame], message[..2]);
            return $"{BinaryPrimitives.ReadInt32LittleEndian(message.AsSpan(2))}-{BinaryPrimitives.ReadInt32LittleEndian(message.AsSpan(6))}";
        });
        var text = string.Join(' ', ranges);
        _server.Sent.Clear();
        return text;
    }

    byte[]? Frame(int number) => _store.GetFrame(number, out var start, out var length)?[start..(start + length)];

    [Fact]
    public void Missing_frames_are_asked_for_until_they_come()
    {
        Receive(0, 3);
        Receive(3, 2);
        Assert.Equal("", TakeRequests());

        Receive(10, 1);     // 5 to 9 are missing
        Receive(20, 1);     // and 11 to 19: they wait for their turn
        Assert.Equal("5-9", TakeRequests());
        Assert.Equal(21, _store.FrameCount);
        Assert.Equal([10], Frame(10));
        Assert.Null(Frame(9));

        Receive(6, 1);      // not what was asked for
        Assert.Equal("", TakeRequests());
        Receive(5, 3);
        Assert.Equal("8-9", TakeRequests());
        _clock.Milliseconds = 5000;
        Receive(21, 1);
        Assert.Equal("", TakeRequests());
        _clock.Milliseconds++;
        Receive(22, 1);
        Assert.Equal("8-9", TakeRequests());

        Receive(8, 2);
        Assert.Equal("11-19", TakeRequests());
        Receive(11, 9);
        Assert.Equal("", TakeRequests());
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
        Receive(0, 1);
        var bytes = Convert.FromHexString(message.Replace(" ", ""));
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
        Assert.True(Receive(1, 1));
        Assert.Equal(1, _store.FrameCount);
        _store.Clear();
        _receiver.Start();
        Receive(0, [7, 8, 9]);
        Assert.Equal([1, 2, 3], data[start..(start + 3)]);
    }
}
