/*
 * Tests NetTcp over a real loopback connection, with the raw socket _peer at the other end and a
 * Listener as owner. No thread runs it: each call of ThreadUpdate is one pass, made by the test
 * itself or through Pass, which repeats it until a condition holds. A frame is a four-byte length,
 * highest byte first, followed by its body. _peer therefore has to be read without blocking
 * wherever the same thread must also keep _net going.
 */
using System.Net;
using System.Net.Sockets;

namespace Skarn.Net.Tests.Transport;

public sealed class NetTcpTests : IDisposable
{
    readonly Socket _peer = new(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
    readonly Listener _owner = new();
    readonly NetTcp _net;

    public NetTcpTests()
    {
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        // Returns before AcceptSocket is called, because the system completes the connection in
        // the listener's backlog.
        _peer.Connect(listener.LocalEndpoint);
        // Lets single bytes leave at once instead of being gathered.
        _peer.NoDelay = true;
        _net = new(_owner, listener.AcceptSocket());
        _net.ThreadStart();
        _net.ThreadUpdate();
    }

    public void Dispose()
    {
        _net.ThreadEnd();
        _peer.Dispose();
    }

    void Pass(Func<bool> done) => Patience.Until(() =>
    {
        _net.ThreadUpdate();
        return done();
    });

    [Fact]
    public void Frames_are_heard_whole_however_they_arrive()
    {
        // Four frames: \"a\", an empty one, \"bc\" with the flag in the top bit of its length, and
        // \"d\". They are sent once whole and once byte by byte. The empty one is not reported, so
        // six are heard.
        byte[] bytes = [0, 0, 0, 1, (byte)'a', 0, 0, 0, 0, 0x80, 0, 0, 2, (byte)'b', (byte)'c', 0, 0, 0, 1, (byte)'d'];
        _peer.Send(bytes);
        foreach (var part in bytes)
        {
            _peer.Send([part]);
            _net.ThreadUpdate();
        }
        Pass(() => _owner.Frames.Count == 6);
        Assert.Equal(["connected", "a", "flagged bc", "d", "a", "flagged bc", "d"], _owner.Heard);

        // 0x00200000 = 2,097,152 is refused as a length before any body arrives. The listener then
        // clears the connection, so ThreadUpdate returns false.
        _peer.Send([0, 0x20, 0, 0]);
        Pass(() => _owner.Heard.Count == 8);
        Assert.Equal("error -1 msg len failed.2097152", _owner.Heard[^1]);
        Assert.False(_net.ThreadUpdate());
    }

    [Fact]
    public void A_slow_reader_gets_everything_in_order()
    {
        const int Count = 200;
        var message = new byte[100_000];
        for (var number = 0; number < Count; number++)
        {
            // The same array is changed after each Send, so the check of the first bytes also
            // shows that Send keeps its own copy.
            message[0] = (byte)number;
            Assert.True(_net.Send(message, message.Length));
            _net.ThreadUpdate();
        }
        // 20 MB are waiting for a peer that has read nothing, and this must not count as an error.
        Assert.Equal(["connected"], _owner.Heard);

        var reader = new Listener();
        var other = new NetTcp(reader, _peer);
        other.ThreadStart();
        Pass(() =>
        {
            other.ThreadUpdate();
            return reader.Frames.Count == Count;
        });

        Assert.Equal(Enumerable.Range(0, Count).Select(number => (byte)number), reader.Frames.Select(frame => frame[0]));
        Assert.All(reader.Frames, frame => Assert.Equal(message.Length, frame.Length));
    }

    [Fact]
    public void What_the_other_end_said_before_it_left_is_heard_even_if_nobody_listens_there()
    {
        var words = new byte[30_004];
        words[2] = 30_000 >> 8;
        words[3] = 30_000 & 255;
        // The peer never reads this. Closing a socket with unread data makes TCP reset the
        // connection instead of ending it in order.
        _owner.Send("unread");
        _net.ThreadUpdate();
        for (var count = 0; count < 3; count++) _peer.Send(words);
        _peer.Dispose();

        Pass(() =>
        {
            // Goes on sending so that writes can fail while received frames still wait. It stops
            // after the end, when Send could no longer succeed as the listener demands.
            if (_owner.Heard[^1] != "disconnected") _owner.Send("still there?");
            return _owner.Heard[^1] == "disconnected";
        });

        Assert.Equal(3, _owner.Frames.Count);
        // \"connected\", three frames and \"disconnected\"; no error may be among them.
        Assert.Equal(5, _owner.Heard.Count);
    }

    [Fact]
    public void A_close_comes_after_what_was_sent_before_it()
    {
        var message = new byte[3_000_000 / 2];
        _net.Send(message, message.Length);
        _owner.Send("bye");
        Assert.True(_net.Disconnect());

        var received = 0;
        var buffer = new byte[100_000];
        _peer.Blocking = false;
        Pass(() =>
        {
            var count = _peer.Receive(buffer, SocketFlags.None, out var error);
            received += count;
            // Zero bytes without an error is an orderly close. With nothing to read yet, the count
            // is also zero but the error is WouldBlock.
            return count == 0 && error == SocketError.Success;
        });

        // 4 header bytes for the large message, and 4 + 3 for \"bye\".
        Assert.Equal(message.Length + 4 + 7, received);
        Assert.Equal("disconnected", _owner.Heard[^1]);
    }

    /// <summary>It has not heard the goodbye yet.</summary>
    [Fact]
    public void The_last_words_arrive_though_the_other_end_goes_on_talking()
    {
        var message = new byte[300_000];
        _net.Send(message, message.Length);
        Assert.True(_net.Disconnect());

        var buffer = new byte[100_000];
        _peer.Blocking = false;
        var (received, isRunning, hasEnded) = (0, true, false);
        Patience.Until(() =>
        {
            // ThreadEnd is called once, when ThreadUpdate first returns false; after that only the
            // peer's side goes on.
            if (isRunning && !(isRunning = _net.ThreadUpdate())) _net.ThreadEnd();
            // Closing with these bytes unread would reset the connection and could destroy what
            // the peer has not read yet.
            _peer.Send([0, 0, 0, 1, (byte)'a'], SocketFlags.None, out _);
            // It listens slowly, so that some of it still waits when the owner has been told of the end.
            var most = _owner.Heard[^1] == "disconnected" ? buffer.Length : 1000;
            var count = _peer.Receive(buffer, 0, most, SocketFlags.None, out var error);
            received += count;
            // Any error but WouldBlock ends the loop too, so a reset shows up as missing bytes
            // below.
            hasEnded = count == 0 && error != SocketError.WouldBlock;
            return hasEnded;
        });
        Assert.Equal(message.Length + 4, received);

        // Now it closes, too, and nothing is left to wait for.
        Assert.True(_net.IsLeaving);
        _peer.Shutdown(SocketShutdown.Send);
        Pass(() => !_net.ThreadUpdate());
    }
}
