using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;
using Skarn.Net.ReliableUdp;

namespace Skarn.Net;

/// <summary>
/// The server's end of reliable UDP: all clients on one socket, served by the one thread that calls <see cref="Update"/>.
/// The function it is given makes the owner of a new connection, which counts from its <see cref="INetHooker.OnSockConnected"/> on.
/// </summary>
public sealed class UdpHost : IDisposable
{
    const int MaxDatagrams = 10000;     // a pass
    const uint HandshakeTime = 10000;

    readonly TimeProvider clock;
    readonly long start;
    readonly int maxClients;
    readonly Func<INetHooker> accept;
    readonly Socket socket;
    readonly SocketAddress sender;
    readonly byte[] datagram = new byte[2048];
    readonly Dictionary<uint, Client> clients = [];
    readonly HashSet<Caller> callers = [];
    readonly List<Client> leaving = [];
    uint lastId;
    uint tick;

    /// <summary>Who asked to connect. One that asks twice gets one connection.</summary>
    readonly record struct Caller(SocketAddress Address, uint Id, uint Serial);

    public UdpHost(IPEndPoint endPoint, Func<INetHooker> accept, TimeProvider clock, int maxClients = 1000)
    {
        this.accept = accept;
        this.clock = clock;
        this.maxClients = maxClients;
        start = clock.GetTimestamp();
        socket = new(endPoint.AddressFamily, SocketType.Dgram, ProtocolType.Udp) { Blocking = false };
        socket.Bind(endPoint);
        sender = endPoint.Serialize();
    }

    public IPEndPoint LocalEndPoint => (IPEndPoint)socket.LocalEndPoint!;

    /// <summary>One pass over the socket and all clients, which waits for nothing.</summary>
    public void Update()
    {
        tick = (uint)(long)clock.GetElapsedTime(start).TotalMilliseconds;
        for (var count = 0; count < MaxDatagrams && TryReceive(out var size); count++)
        {
            if (size >= Package.HeaderSize) Deliver(datagram.AsSpan(0, size));
        }
        foreach (var client in clients.Values)
        {
            if (!client.ThreadUpdate()) leaving.Add(client);
        }
        foreach (var client in leaving)
        {
            clients.Remove(client.Id);
            callers.Remove(client.Caller);
            client.ThreadEnd();
        }
        leaving.Clear();
    }

    bool TryReceive(out int size)
    {
        size = 0;
        // Asked first, as an empty socket would throw.
        if (!socket.Poll(0, SelectMode.SelectRead)) return false;
        try
        {
            size = socket.ReceiveFrom(datagram, SocketFlags.None, sender);
        }
        catch (SocketException)
        {
            // Too long for any of ours, or news of a client that is gone. Others may wait behind it.
        }
        return true;
    }

    void Deliver(ReadOnlySpan<byte> datagram)
    {
        var header = PackageHeader.Read(datagram);
        if (clients.TryGetValue(header.index, out var client) && client.Serial == header.serial)
        {
            // Only a server resets.
            if (client.Caller.Address.Equals(sender) && header.id != RUDP_MESSAGE_TYPE.RMT_RESET) client.Receive(datagram);
        }
        else if (header.id == RUDP_MESSAGE_TYPE.RMT_CONNECT)
        {
            if (datagram.Length == Package.HeaderSize + 8) Accept(datagram);
        }
        else if (header.id is RUDP_MESSAGE_TYPE.RMT_DATA or RUDP_MESSAGE_TYPE.RMT_HEARTBEAT)
        {
            Reset(header);
        }
    }

    void Accept(ReadOnlySpan<byte> connect)
    {
        var payload = connect[Package.HeaderSize..];
        var address = new SocketAddress(sender.Family, sender.Size);
        sender.Buffer.CopyTo(address.Buffer);
        var caller = new Caller(address, BinaryPrimitives.ReadUInt32LittleEndian(payload), BinaryPrimitives.ReadUInt32LittleEndian(payload[4..]));
        if (clients.Count >= maxClients || !callers.Add(caller)) return;
        var client = new Client(this, accept(), caller, ++lastId);
        clients.Add(client.Id, client);
        client.Receive(connect);
    }

    /// <summary>Tells a client of which nothing is known here, perhaps since a restart, to connect anew.</summary>
    void Reset(PackageHeader header)
    {
        Span<byte> reset = stackalloc byte[Package.HeaderSize + 1];
        (header with { id = RUDP_MESSAGE_TYPE.RMT_RESET }).Write(reset);
        reset[Package.HeaderSize] = (byte)RUDP_RESET_MODE.RUDP_RM_ALL;
        Send(reset, sender);
    }

    SocketError Send(ReadOnlySpan<byte> datagram, SocketAddress receiver)
    {
        try
        {
            socket.SendTo(datagram, SocketFlags.None, receiver);
            return SocketError.Success;
        }
        catch (SocketException e)
        {
            return e.SocketErrorCode;
        }
    }

    public void Dispose() => socket.Dispose();

    sealed class Client : RudpConnection
    {
        readonly UdpHost host;
        readonly uint born;
        readonly Context context;

        public readonly Caller Caller;
        public readonly uint Id;

        // Not to be guessed: it is all that tells this client's datagrams from forged ones.
        public readonly uint Serial = BitConverter.ToUInt32(RandomNumberGenerator.GetBytes(4));

        public Client(UdpHost host, INetHooker hooker, Caller caller, uint id) : base(hooker)
        {
            this.host = host;
            Caller = caller;
            Id = id;
            born = host.tick;
            LocalAddress = host.LocalEndPoint.Address.ToString();
            context = CreateContext(id, Serial);
            context.accept();
        }

        protected override uint Tick => host.tick;

        /// <summary>Clients come connected.</summary>
        public override bool Connect(string addr, int port) => false;

        public override bool ThreadStart() => true;

        public override bool ThreadUpdate() =>
            (context.state != RUDP_STATE.RS_ACCEPTED || host.tick - born < HandshakeTime) && base.ThreadUpdate();

        public void Receive(ReadOnlySpan<byte> datagram) => context.pushRecv(datagram);

        protected override void ReceiveDatagrams(Context context) { }

        protected override SocketError SendDatagram(ReadOnlySpan<byte> datagram) => host.Send(datagram, Caller.Address);
    }
}
