using System.Net.Sockets;
using Skarn.Net;
using Skarn.Net.ReliableUdp;

namespace Skarn.Scenarios;

/// <summary>The player's end of a <see cref="Line"/>: the game's own protocol, but no thread of its own, as that would be faster or slower than the battle.</summary>
sealed class LineEnd(INetHooker hooker, TimeProvider clock, Func<byte[]?> receive, Action<byte[]> send) : RudpConnection(hooker)
{
    protected override uint Tick => (uint)clock.GetTimestamp();

    public override bool Connect(string addr, int port) => ThreadStart();

    public override bool ThreadStart() => CreateContext(1, 1).connect();

    protected override void ReceiveDatagrams(Context context)
    {
        while (receive() is { } datagram) context.pushRecv(datagram);
    }

    protected override SocketError SendDatagram(ReadOnlySpan<byte> datagram)
    {
        send(datagram.ToArray());
        return SocketError.Success;
    }
}
