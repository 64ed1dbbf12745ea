/*
 * Connects a real NetClient to a TestServer over loopback, by TCP and by UDP, and checks what both
 * sides hear. The client's events are written to _heard as text, while the server keeps a Listener
 * for each connection in Clients. Until updates both sides on the test's thread until a condition
 * holds, so nothing here may block while waiting for the other side. The tests cover closing,
 * leaving, refusal, a full server and a restarted one.
 */
using System.Net;
using System.Net.Sockets;

namespace Skarn.Net.Tests.Transport;

/// <summary>Client and server on this machine's own sockets.</summary>
public sealed class ConnectionTests : IDisposable
{
    readonly NetClient _client = new();
    readonly List<string> _heard = [];
    /// <summary>
    /// Not readonly, because one test replaces it with a second server on the same port.
    /// </summary>
    TestServer _server = new();

    public ConnectionTests()
    {
        _client.OnConnected += (_, _) => _heard.Add("connected");
        _client.OnConnectFailed += (_, _) => _heard.Add("connect failed");
        _client.OnDisconnected += (_, _) => _heard.Add("disconnected");
        _client.OnError += (_, error) => _heard.Add("error " + error);
        _client.OnReset += (_, _) => _heard.Add("reset");
        _client.Receiver.OnError += (_, error) => _heard.Add("server says " + error.errorCode);
    }

    public void Dispose()
    {
        _client.Clear();
        _server.Dispose();
    }

    void Until(Func<bool> done) => Patience.Until(() =>
    {
        _server.Update();
        _client.Update();
        return done();
    });

    /// <summary>
    /// Returns the server's end once both sides know of the connection. It clears _heard first, so
    /// later counts include the new \"connected\".
    /// </summary>
    Listener Connect(NetType type)
    {
        var clients = _server.Clients.Count;
        _heard.Clear();
        _client.NetType = type;
        Assert.True(_client.Connect("127.0.0.1", _server.Port(type)));
        // The count is compared before the last client is looked at; otherwise an earlier
        // connection, or an empty list, would be examined.
        Until(() => _heard.Count > 0 && _server.Clients.Count > clients && _server.Clients[^1].Heard.Count > 0);
        Assert.Equal(["connected"], _heard);
        Assert.Equal("127.0.0.1", _client.Net!.LocalAddress);
        return _server.Clients[^1];
    }

    [Theory]
    [InlineData(NetType.Tcp, int.MaxValue)]
    [InlineData(NetType.Udp, int.MaxValue)]
    [InlineData(NetType.Tcp, 1)]
    [InlineData(NetType.Udp, 1)]
    public void Everything_that_was_sent_arrives_before_the_close_and_the_next_connection_works(NetType type, int mostInPass)
    {
        // With 1, the server's listeners take a single frame in each pass, so the close reaches
        // them while frames still wait.
        _server.Most = mostInPass;
        var server = Connect(type);
        for (var number = 0; number < 300; number++) Assert.True(_client.Sender.frameResult(new('x', 10 * number)));
        // Follows the last frame at once, so most of the data may still be queued; none of it may
        // be lost.
        Assert.True(_client.Disconnect());
        Until(() => _heard.Contains("disconnected") && server.Heard[^1] == "disconnected");
        // A result of n characters makes a frame of 6 + n bytes, so lengths run from 6 to 2996 and
        // show both loss and wrong order.
        Assert.Equal(Enumerable.Range(0, 300).Select(number => 6 + 10 * number), server.Frames.Select(frame => frame.Length));

        server = Connect(type);
        for (byte number = 0; number < 100; number++) server.Net.Send([(byte)ServerMessage.error, number, 0, 0, 0, 0, 0, 0, 0], 9);
        server.Net.Disconnect();
        // \"connected\", 100 errors and \"disconnected\" make 102.
        Until(() => _heard.Count == 102);
        Assert.Contains("disconnected", _heard);
        Assert.Equal(Enumerable.Range(0, 100).Select(number => "server says " + number), _heard.Where(line => line.StartsWith("server")));
    }

    [Theory]
    [InlineData(NetType.Tcp, 100)]
    [InlineData(NetType.Udp, 0)]
    public void A_program_ends_when_the_server_has_heard_of_it(NetType type, int lastWords)
    {
        _server.Most = 1;
        var clock = new SteppedClock();
        var client = new NetClient(clock) { NetType = type };
        var isConnected = false;
        client.OnConnected += (_, _) => isConnected = true;
        client.Connect("127.0.0.1", _server.Port(type));
        Patience.Until(() =>
        {
            // The client's clock moves only in this loop. It stands still during Leave, so Leave
            // cannot end because time passes on it.
            clock.Advance(1);
            _server.Update();
            client.Update();
            return isConnected;
        });

        for (var word = 0; word < lastWords; word++) client.Sender.leaveBattle();
        client.Disconnect();
        // Runs on another thread because Leave has to wait for the server, which is updated on
        // this one. The client's own Update is not called any more.
        var leaving = Task.Run(client.Leave);
        Patience.Until(() =>
        {
            _server.Update();
            return leaving.IsCompleted;
        });
        Assert.Equal("disconnected", _server.Clients[0].Heard[^1]);
    }

    [Fact]
    public void A_refused_connection_does_not_spoil_the_next()
    {
        // Port 0 lets the system choose a free port. Once the listener has stopped, nobody listens
        // there and a connection is refused.
        var closed = new TcpListener(IPAddress.Loopback, 0);
        closed.Start();
        var port = ((IPEndPoint)closed.LocalEndpoint).Port;
        closed.Stop();

        _client.Connect("127.0.0.1", port);
        Until(() => _heard.Count > 0);

        Assert.Equal(["connect failed"], _heard);
        // Succeeds only if \"connected\" is all that is heard, so a late report of the failed
        // attempt would show.
        Connect(NetType.Tcp);
    }

    [Fact]
    public void A_full_server_says_so_and_can_be_tried_again()
    {
        _server.IsFull = true;
        _client.NetType = NetType.Udp;
        _client.Connect("127.0.0.1", _server.Port(NetType.Udp));
        Until(() => _heard.Count > 0);
        Assert.Equal(["connect failed"], _heard);

        _server.IsFull = false;
        Connect(NetType.Udp);
    }

    [Fact]
    public void A_server_that_was_started_again_is_found_again()
    {
        Connect(NetType.Udp);
        var port = _server.Port(NetType.Udp);
        // The old server must release the port before the new one can take it.
        _server.Dispose();
        _server = new(port);

        // The new server knows nothing of this link. Its reset makes the client connect again by
        // itself, without a call from the test.
        _client.Sender.leaveBattle();
        Until(() => _heard.Count == 3);

        Assert.Equal(["connected", "reset", "connected"], _heard);
        _client.Sender.leaveBattle();
        Until(() => _server.Clients[^1].Frames.Count == 1);
    }
}
