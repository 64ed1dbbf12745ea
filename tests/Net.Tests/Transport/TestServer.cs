/*
 * Runs a TCP listener and a UDP host on loopback and gives each newcomer a Listener, kept in
 * Clients in order of arrival for the test to look into. Nothing moves by itself: the test calls
 * Update for each pass, and Dispose ends what is still connected.
 */
using System.Net;
using System.Net.Sockets;

namespace Skarn.Net.Tests.Transport;

/// <summary>A server for both transports that runs on the test's thread.</summary>
sealed class TestServer : IDisposable
{
    public readonly List<Listener> Clients = [];

    /// <summary>Nobody new gets in.</summary>
    public bool IsFull;

    /// <summary>Of a client's messages, for one pass.</summary>
    public int Most = int.MaxValue;

    readonly TcpListener _tcp = new(IPAddress.Loopback, 0);
    readonly UdpHost _udp;
    readonly List<NetTcp> _connections = [];

    public TestServer(int udpPort = 0)
    {
        // Started before anyone asks for Port: with port 0 the system picks a free one, known only
        // once the listener is bound.
        _tcp.Start();
        _udp = new(new(IPAddress.Loopback, udpPort), _ => IsFull ? null : Accept(), TimeProvider.System);
    }

    Listener Accept()
    {
        Clients.Add(new() { Most = Most });
        return Clients[^1];
    }

    public int Port(NetType type) => type == NetType.Udp ? _udp.LocalEndPoint.Port : ((IPEndPoint)_tcp.LocalEndpoint).Port;

    public void Update()
    {
        while (_tcp.Pending())
        {
            _connections.Add(new(Accept(), _tcp.AcceptSocket()));
            _connections[^1].ThreadStart();
        }
        // A connection whose ThreadUpdate returns false is ended and leaves the list, so Dispose
        // does not end it a second time.
        _connections.RemoveAll(connection =>
        {
            if (connection.ThreadUpdate()) return false;
            connection.ThreadEnd();
            return true;
        });
        _udp.Update();
    }

    public void Dispose()
    {
        _connections.ForEach(connection => connection.ThreadEnd());
        _tcp.Dispose();
        _udp.Dispose();
    }
}
