using System.Net;
using System.Net.Sockets;

namespace Skarn.Net;

/// <summary>A connection over TCP: a pass reads once and writes at most twice, and waits for nothing.</summary>
public sealed class NetTcp : INet
{
    const int MaxBuffer = 0x4000000;

    /// <summary>So many passes the other end has for hearing the last words and closing, too.</summary>
    const int FarewellPatience = 10_000;

    readonly NetSendBufferDblQueue mSendBuffer = new(1024, MaxBuffer, true);
    readonly NetRecvBuffer mRecvBuffer = new(1024, MaxBuffer);
    readonly byte[] m_RecvBuf = new byte[4096];
    IPEndPoint? m_RemoteEndPoint;
    Socket? m_Socket;
    Task? connecting;
    volatile bool isLeaving;
    int farewellPasses;

    /// <summary>After a failed write or a goodbye.</summary>
    bool sendsNoMore;

    internal Socket? Socket => m_Socket;

    public override int Unread => Closed ? 0 : m_Socket?.Available ?? 0;

    public override bool IsLeaving => isLeaving;

    /// <summary>Nothing has come since the last pass, as a <see cref="TcpWatch"/> knows.</summary>
    internal bool IsSilent { private get; set; }

    public NetTcp(INetHooker hooker) : base(hooker) { }

    /// <summary>The server's end of a connection that it has just accepted.</summary>
    public NetTcp(INetHooker hooker, Socket accepted) : base(hooker) => m_Socket = accepted;

    public override bool Connect(string addr, int port)
    {
        m_RemoteEndPoint = new(IPAddress.Parse(addr), port);
        NetManage.Instance.Add(this);
        return true;
    }

    public override bool Disconnect()
    {
        if (m_Socket is { Connected: true }) return base.Disconnect();
        Clear();
        return false;
    }

    protected override bool Queue(byte[] framed, int len)
    {
        mSendBuffer.put(framed, len);
        return true;
    }

    public override bool ThreadStart()
    {
        if (Closed) return false;
        connecting = Open();
        return true;
    }

    async Task Open()
    {
        if (m_RemoteEndPoint == null) return;
        m_Socket = new(m_RemoteEndPoint.AddressFamily, SocketType.Stream, ProtocolType.Tcp);
        await m_Socket.ConnectAsync(m_RemoteEndPoint);
    }

    public override bool ThreadUpdate()
    {
        if (Closed) return isLeaving && AwaitsEnd(m_Socket!);
        if (connecting != null) return !connecting.IsCompleted || FinishConnecting(connecting);
        var socket = m_Socket!;
        try
        {
            // While the owner takes the rest of what came before, the system keeps what comes now.
            if (!HandOver() && (!IsSilent || sendsNoMore)) Receive(socket);
            if (Closed) return isLeaving;
            if (!sendsNoMore) SendWaiting(socket);
            if (IsQuitting && !isLeaving && Quits(mSendBuffer.backLength > 0 || !mSendBuffer.frontEmpty)) SayGoodbye(socket);
        }
        catch (Exception e)
        {
            // A frame that is too long, or one that the owner could not handle.
            Logger.Exception(e);
            m_hooker.OnSockError(-1, e.Message + "\r\n" + e.StackTrace);
        }
        return true;
    }

    /// <summary>Ends only our side. The owner hears of the end once he has heard what came before it.</summary>
    void SayGoodbye(Socket socket)
    {
        isLeaving = sendsNoMore = true;
        socket.Shutdown(SocketShutdown.Send);
    }

    /// <summary>
    /// Hears the other end out, though the owner is gone: to whatever it says to a socket that is closed the system answers with a reset, and
    /// drops those of our last words that have not left yet.
    /// </summary>
    bool AwaitsEnd(Socket socket)
    {
        var count = socket.Receive(m_RecvBuf, SocketFlags.None, out var error);
        return (count > 0 || error == SocketError.WouldBlock) && ++farewellPasses < FarewellPatience;
    }

    bool FinishConnecting(Task task)
    {
        connecting = null;
        try
        {
            task.GetAwaiter().GetResult();
            m_Socket!.Blocking = false;
            m_Socket.NoDelay = true;
            LocalAddress = ((IPEndPoint)m_Socket.LocalEndPoint!).Address.ToString();
            m_hooker.OnSockConnected();
            return true;
        }
        catch (Exception e)
        {
            Logger.Exception(e);
            m_hooker.OnSockConnectFailed(e.Message);
            return false;
        }
    }

    void Receive(Socket socket)
    {
        var count = socket.Receive(m_RecvBuf, SocketFlags.None, out var error);
        if (count > 0)
        {
            mRecvBuffer.put(m_RecvBuf, 0, count);
            HandOver();
            return;
        }
        // Who sends no more ends the connection here and not at once: what the other end sent last is still to be read.
        if (error is SocketError.WouldBlock or SocketError.NoData && !sendsNoMore) return;
        if (error == SocketError.Success || sendsNoMore || !socket.Connected)
        {
            m_hooker.OnSockDisconnected();
            return;
        }
        Logger.Error(error);
        m_hooker.OnSockError(-1, new SocketException((int)error).Message);
    }

    /// <summary>False when there was no whole frame.</summary>
    bool HandOver()
    {
        if (mRecvBuffer.length == 0) return false;
        var taken = m_hooker.TryReceive(mRecvBuffer.data, mRecvBuffer.length);
        mRecvBuffer.pop(taken);
        return taken > 0;
    }

    void SendWaiting(Socket socket)
    {
        if (mSendBuffer.backLength > 0 && !SendBack(socket)) return;
        if (mSendBuffer.frontEmpty) return;
        mSendBuffer.flip();
        SendBack(socket);
    }

    /// <summary>False when the socket has no room for all of it now.</summary>
    bool SendBack(Socket socket)
    {
        var count = socket.Send(mSendBuffer.backData, mSendBuffer.backStart, mSendBuffer.backLength, SocketFlags.None, out var error);
        if (count > 0)
        {
            m_hooker.OnSockSended(count);
            mSendBuffer.backPop(count);
        }
        sendsNoMore = error is not (SocketError.Success or SocketError.WouldBlock or SocketError.NoBufferSpaceAvailable);
        if (sendsNoMore) Logger.Error(error);
        return mSendBuffer.backLength == 0;
    }

    public override void ThreadEnd()
    {
        LocalAddress = "";
        m_Socket?.Dispose();
        isLeaving = false;
    }
}
