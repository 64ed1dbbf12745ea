using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;
using Skarn.Net.ReliableUdp;

namespace Skarn.Net;

/// <summary>
/// The server's end of reliable UDP: all clients on one socket, served by the one thread that calls <see cref="Update"/>.
/// The function it is given makes the owner of a new connection from that address, or none to refuse it.
/// </summary>
public sealed class UdpHost : IDisposable
{
    const uint HandshakeTime = 10000;
    const int ReceiveTime = 5;          // a pass
    const int MaxResets = 20;           // a pass
    const uint MaxOpenings = 0x10000;

    // So many wait for the next pass while a flood comes in, if the system allows it.
    const int ReceiveBuffer = 0x400000;

    readonly TimeProvider clock;
    readonly long start;
    readonly Func<IPAddress, INetHooker?> accept;
    readonly Socket socket;
    readonly SocketAddress sender;
    readonly byte[] datagram = new byte[2048];
    readonly Dictionary<uint, Client> clients = [];
    readonly HashSet<Caller> callers = [];
    readonly Opening[] openings = new Opening[MaxOpenings];
    readonly List<Client> leaving = [];
    int resets;
    uint tick;

    /// <summary>Who asked to connect. One that asks twice gets one connection.</summary>
    readonly record struct Caller(SocketAddress Address, uint Id, uint Serial);

    /// <summary>
    /// What a caller was told to call itself here. Only who says it again has heard it, and takes a place: anybody can write a false sender on
    /// his datagrams. The serial is not to be guessed: it is also all that tells the client's later datagrams from forged ones.
    /// </summary>
    readonly record struct Opening(Caller Caller, uint Id, uint Serial);

    public UdpHost(IPEndPoint endPoint, Func<IPAddress, INetHooker?> accept, TimeProvider clock)
    {
        this.accept = accept;
        this.clock = clock;
        start = clock.GetTimestamp();
        socket = new(endPoint.AddressFamily, SocketType.Dgram, ProtocolType.Udp) { Blocking = false, ReceiveBufferSize = ReceiveBuffer };
        socket.Bind(endPoint);
        sender = endPoint.Serialize();
    }

    uint Now => (uint)(long)clock.GetElapsedTime(start).TotalMilliseconds;

    public IPEndPoint LocalEndPoint => (IPEndPoint)socket.LocalEndPoint!;

    /// <summary>One pass over the socket and all clients, which waits for nothing.</summary>
    public void Update()
    {
        tick = Now;
        resets = 0;
        while (Now - tick < ReceiveTime && TryReceive(out var size))
        {
            if (size >= Package.HeaderSize) Deliver(datagram.AsSpan(0, size));
        }
        foreach (var client in clients.Values)
        {
            if (!client.ThreadUpdate()) leaving.Add(client);
        }
        foreach (var client in leaving)
        {
            clients.Remove(client.Opening.Id);
            callers.Remove(client.Opening.Caller);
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
        if (clients.TryGetValue(header.index, out var client) && client.Opening.Serial == header.serial)
        {
            // Only a server resets.
            if (client.Opening.Caller.Address.Equals(sender) && header.id != RUDP_MESSAGE_TYPE.RMT_RESET) client.Receive(datagram);
            return;
        }
        switch (header.id)
        {
            case RUDP_MESSAGE_TYPE.RMT_CONNECT when datagram.Length == Package.HeaderSize + 8:
                Answer(datagram[Package.HeaderSize..]);
                break;
            case RUDP_MESSAGE_TYPE.RMT_MTU_TEST when openings[header.index % MaxOpenings] is var opening
                && (opening.Id, opening.Serial) == (header.index, header.serial) && sender.Equals(opening.Caller.Address):
                Accept(opening, datagram);
                break;
            case RUDP_MESSAGE_TYPE.RMT_MTU_TEST or RUDP_MESSAGE_TYPE.RMT_MTU or RUDP_MESSAGE_TYPE.RMT_DATA or RUDP_MESSAGE_TYPE.RMT_HEARTBEAT:
                Reset(header);
                break;
        }
    }

    /// <summary>Answers a caller, who has no place yet. Under a flood newer ones may push him out; he then begins anew.</summary>
    void Answer(ReadOnlySpan<byte> identity)
    {
        var address = new SocketAddress(sender.Family, sender.Size);
        sender.Buffer.CopyTo(address.Buffer);
        var caller = new Caller(address, BinaryPrimitives.ReadUInt32LittleEndian(identity), BinaryPrimitives.ReadUInt32LittleEndian(identity[4..]));
        if (callers.Contains(caller)) return;
        var place = (uint)caller.GetHashCode() % MaxOpenings;
        ref var opening = ref openings[place];
        if (opening.Caller != caller)
            opening = new(caller, (opening.Id / MaxOpenings + 1) * MaxOpenings + place, BitConverter.ToUInt32(RandomNumberGenerator.GetBytes(4)));
        Send(Identity(new(caller.Id, caller.Serial, RUDP_MESSAGE_TYPE.RMT_REPLY_CONNECT), opening.Id, opening.Serial), sender);
    }

    /// <summary>A datagram in which one end says what it calls itself.</summary>
    static byte[] Identity(PackageHeader header, uint id, uint serial)
    {
        var datagram = new byte[Package.HeaderSize + 8];
        header.Write(datagram);
        BinaryPrimitives.WriteUInt32LittleEndian(datagram.AsSpan(Package.HeaderSize), id);
        BinaryPrimitives.WriteUInt32LittleEndian(datagram.AsSpan(Package.HeaderSize + 4), serial);
        return datagram;
    }

    /// <summary>Gives a place to a caller who has proved that he is where he says, or tells him that there is none.</summary>
    void Accept(Opening opening, ReadOnlySpan<byte> datagram)
    {
        var caller = opening.Caller;
        // Once only: whoever is refused or leaves begins anew.
        openings[opening.Id % MaxOpenings] = opening with { Caller = default };
        if (accept(((IPEndPoint)LocalEndPoint.Create(sender)).Address) is not { } hooker)
        {
            Span<byte> refusal = stackalloc byte[Package.HeaderSize];
            new PackageHeader(caller.Id, caller.Serial, RUDP_MESSAGE_TYPE.RMT_DISCONNECT).Write(refusal);
            Send(refusal, sender);
            return;
        }
        var client = new Client(this, hooker, opening);
        clients.Add(opening.Id, client);
        callers.Add(caller);
        client.Receive(Identity(new(opening.Id, opening.Serial, RUDP_MESSAGE_TYPE.RMT_CONNECT), caller.Id, caller.Serial));
        client.Receive(datagram);
    }

    /// <summary>Tells a client of which nothing is known here, perhaps since a restart, to connect anew.</summary>
    void Reset(PackageHeader header)
    {
        // An answer costs more than all else that strangers can ask for. Who needs one asks again.
        if (++resets > MaxResets) return;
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

        public readonly Opening Opening;

        public Client(UdpHost host, INetHooker hooker, Opening opening) : base(hooker)
        {
            this.host = host;
            Opening = opening;
            born = host.tick;
            LocalAddress = host.LocalEndPoint.Address.ToString();
            context = CreateContext(opening.Id, opening.Serial);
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

        protected override SocketError SendDatagram(ReadOnlySpan<byte> datagram) => host.Send(datagram, Opening.Caller.Address);

        /// <summary>The owner hears of every end, also of one before the connection was made.</summary>
        public override void ThreadEnd()
        {
            base.ThreadEnd();
            if (!Closed) m_hooker.OnSockDisconnected();
        }
    }
}
