/*
 * Relays traffic on loopback between one client and the server, with a TCP listener and a UDP
 * socket at one port number. It has no thread of its own: data moves only inside Update, which
 * accepts new streams, copies both ways of each stream and then forwards datagrams. While IsCut is
 * set, Update returns at once and whatever arrives waits in the sockets' buffers.
 */
using System.Net;
using System.Net.Sockets;

namespace Skarn.Scenarios;

/// <summary>The way between one player and the server, which can be cut. Both transports go through it at the same port.</summary>
sealed class Wire : IDisposable
{
    readonly IPEndPoint _server;
    readonly TcpListener _listener = new(IPAddress.Loopback, 0);
    readonly List<(Socket Player, Socket Server)> _streams = [];
    readonly Socket _playerSide = new(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
    readonly Socket _serverSide = new(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
    /// <summary>
    /// Holds the largest UDP datagram whole. All directions share it, since each piece is sent on
    /// before the next is received.
    /// </summary>
    readonly byte[] _buffer = new byte[0x10000];
    /// <summary>
    /// Overwritten by ReceiveFrom with the sender of the latest datagram, which is where the
    /// server's datagrams are sent.
    /// </summary>
    EndPoint _player = new IPEndPoint(IPAddress.Any, 0);

    public Wire(int serverPort)
    {
        _server = new(IPAddress.Loopback, serverPort);
        _listener.Start();
        // Port 0 lets the system choose, so the listener has to start before its endpoint tells
        // the real port to bind here.
        _playerSide.Bind(_listener.LocalEndpoint);
        _serverSide.Connect(_server);
    }

    public int Port => ((IPEndPoint)_listener.LocalEndpoint).Port;

    /// <summary>Nothing goes through, and nobody is told.</summary>
    public bool IsCut { get; set; }

    public void Update()
    {
        if (IsCut) return;
        while (_listener.Pending())
        {
            var stream = (Player: _listener.AcceptSocket(), Server: new Socket(SocketType.Stream, ProtocolType.Tcp));
            stream.Server.Connect(_server);
            stream.Player.NoDelay = stream.Server.NoDelay = true;
            _streams.Add(stream);
        }
        // When the first Pass returns false it has disposed both sockets, and && keeps the second
        // from touching them.
        _streams.RemoveAll(stream => !(Pass(stream.Player, stream.Server) && Pass(stream.Server, stream.Player)));
        while (_playerSide.Available > 0)
        {
            var length = _playerSide.ReceiveFrom(_buffer, ref _player);
            _serverSide.Send(_buffer, length, SocketFlags.None);
        }
        while (_serverSide.Available > 0) _playerSide.SendTo(_buffer, _serverSide.Receive(_buffer), SocketFlags.None, _player);
    }

    /// <summary>False when that side has ended the stream.</summary>
    bool Pass(Socket from, Socket to)
    {
        // Poll is also true for a closed connection, where Receive gives 0. A reset gives 0 too,
        // because this overload hands out the error instead of throwing.
        while (from.Poll(0, SelectMode.SelectRead))
        {
            var length = from.Receive(_buffer, 0, _buffer.Length, SocketFlags.None, out _);
            if (length == 0)
            {
                from.Dispose();
                to.Dispose();
                return false;
            }
            to.Send(_buffer, 0, length, SocketFlags.None, out _);
        }
        return true;
    }

    public void Dispose()
    {
        foreach (var (player, server) in _streams)
        {
            player.Dispose();
            server.Dispose();
        }
        _listener.Dispose();
        _playerSide.Dispose();
        _serverSide.Dispose();
    }
}
