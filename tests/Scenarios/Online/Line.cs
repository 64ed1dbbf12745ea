using System.Net;
using System.Net.Sockets;

namespace Skarn.Scenarios;

/// <summary>
/// The way of one player's datagrams to the server and back. Once it is bad, they come late, not always in order, and some never. What is sent in one
/// moment has one fate, which only the time since then decides: so each try has the same line.
/// </summary>
sealed class Line : IDisposable
{
    // Milliseconds each way.
    const int Delay = 60;
    const int Jitter = 40;

    /// <summary>Of a hundred.</summary>
    const int Lost = 3;

    readonly Socket _server = new(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
    readonly TimeProvider _clock;
    readonly PriorityQueue<byte[], long> _up = new(), _down = new();
    readonly byte[] _buffer = new byte[0x10000];
    long? _badSince;

    public Line(int serverPort, TimeProvider clock)
    {
        _clock = clock;
        _server.Connect(IPAddress.Loopback, serverPort);
    }

    long Now => _clock.GetTimestamp();

    public void GetBad() => _badSince = Now;

    public void Update()
    {
        while (_server.Available > 0) Take(_down, _buffer[.._server.Receive(_buffer)]);
        while (Come(_up) is { } datagram) _server.Send(datagram);
    }

    public void Send(byte[] datagram) => Take(_up, datagram);

    /// <summary>The next that has come to the player.</summary>
    public byte[]? Receive() => Come(_down);

    void Take(PriorityQueue<byte[], long> way, byte[] datagram)
    {
        var fate = new Random((int)(Now - _badSince ?? 0) + (way == _up ? 1 : 0));
        if (_badSince == null) way.Enqueue(datagram, Now);
        else if (fate.Next(100) >= Lost) way.Enqueue(datagram, Now + Delay + fate.Next(Jitter));
    }

    byte[]? Come(PriorityQueue<byte[], long> way) => way.TryPeek(out _, out var time) && time <= Now ? way.Dequeue() : null;

    public void Dispose() => _server.Dispose();
}
