using System.Net;
using System.Net.Sockets;
using Skarn.Net.ReliableUdp;

namespace Skarn.Net;

/// <summary>The client's end of reliable UDP, with a socket of its own.</summary>
public sealed class NetUdp(INetHooker hooker, TimeProvider clock) : RudpConnection(hooker)
{
    // So many datagrams a pass, so that a flood of them cannot hold up the other connections.
    const int MaxDatagrams = 1000;

    static uint context_id, context_serial;

    readonly byte[] m_RecvBuf = new byte[2048];
    readonly long mStartTime = clock.GetTimestamp();
    IPEndPoint? m_RemoteEndPoint;
    Socket? m_Socket;

    protected override uint Tick => (uint)(long)clock.GetElapsedTime(mStartTime).TotalMilliseconds;

    public override bool Connect(string addr, int port)
    {
        Logger.Debug($"connect {addr}:{port}");
        m_RemoteEndPoint = new(IPAddress.Parse(addr), port);
        NetManage.Instance.Add(this);
        return true;
    }

    public override bool ThreadStart()
    {
        if (Closed) return false;
        try
        {
            m_Socket = new(m_RemoteEndPoint!.AddressFamily, SocketType.Dgram, ProtocolType.Udp) { Blocking = false };
            ForbidFragments(m_Socket);
            // From now on the system drops the datagrams of strangers.
            m_Socket.Connect(m_RemoteEndPoint);
            LocalAddress = ((IPEndPoint)m_Socket.LocalEndPoint!).Address.ToString();
        }
        catch (SocketException e)
        {
            // What did not start is not ended by anybody else.
            ThreadEnd();
            ReportError(e.SocketErrorCode);
            return false;
        }
        return CreateContext(++context_id, ++context_serial).connect();
    }

    /// <summary>Else the test for the largest datagram would pass with any size.</summary>
    static void ForbidFragments(Socket socket)
    {
        try
        {
            socket.DontFragment = true;
        }
        catch (Exception e) when (e is SocketException or NotSupportedException)
        {
            Logger.Warning("Datagrams may be fragmented: " + e.Message);
        }
    }

    protected override void ReceiveDatagrams(Context context)
    {
        for (var count = 0; count < MaxDatagrams; count++)
        {
            var size = m_Socket!.Receive(m_RecvBuf, SocketFlags.None, out var error);
            switch (error)
            {
                case SocketError.Success:
                    // An empty one says nothing, but others may wait behind it.
                    if (size > 0) context.pushRecv(m_RecvBuf.AsSpan(0, size));
                    break;
                case SocketError.WouldBlock or SocketError.NoData:
                    return;
                // Too long for any of ours; or nobody listens there, which the timeouts deal with.
                case SocketError.MessageSize or SocketError.ConnectionRefused or SocketError.ConnectionReset:
                    break;
                default:
                    ReportError(error);
                    context.changeState(RUDP_STATE.RS_CLOSED);
                    return;
            }
        }
    }

    protected override SocketError SendDatagram(ReadOnlySpan<byte> datagram)
    {
        m_Socket!.Send(datagram, SocketFlags.None, out var error);
        return error;
    }

    public override void ThreadEnd()
    {
        base.ThreadEnd();
        m_Socket?.Dispose();
    }
}
