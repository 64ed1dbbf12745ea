using System.Net.Sockets;
using Skarn.Net.ReliableUdp;

namespace Skarn.Net;

/// <summary>A connection over reliable UDP, whichever end it is: what lies between its owner and the datagrams.</summary>
public abstract class RudpConnection(INetHooker hooker) : INet(hooker)
{
    const int MaxWaiting = 0x100000;

    // Room for the longest frame and a full window behind it.
    const int MaxReceived = 0x400000;

    readonly byte[] m_SendBuf = new byte[Package.MaxSize];
    int m_SendBufNeedSend;
    Context? m_Context;
    bool hasEnded;

    /// <summary>Whether a long silence ends the connection.</summary>
    public bool CheckTimeout { private get; set; } = true;

    /// <summary>The clock of the link, in milliseconds.</summary>
    protected abstract uint Tick { get; }

    protected Context CreateContext(uint context_id, uint context_serial)
    {
        var context = new Context(MaxWaiting, MaxReceived, context_id, context_serial);
        context.init(Tick);
        return m_Context = context;
    }

    protected override bool Queue(byte[] framed, int len) => m_Context?.pushSend(framed, len) ?? false;

    public override bool ThreadUpdate()
    {
        if (Closed || m_Context is not { } context) return false;
        try
        {
            ReceiveDatagrams(context);
            ReportEvents(context);
            HandOverReceived(context);
            // Afterwards, so that what the owner answers leaves in the same pass.
            context.update(Tick);
            if (CheckTimeout) context.checkTimeout();
            SendDatagrams(context);
            ReportEvents(context);
            if (IsQuitting && Quits(context.sending)) context.disconnect();
            if (!hasEnded) return context.state != RUDP_STATE.RS_CLOSED;
            // What arrived before the end is heard before the end, in as many passes as the owner wants.
            if (HandOverReceived(context)) return true;
            if (!Closed) m_hooker.OnSockDisconnected();
            return false;
        }
        catch (Exception e)
        {
            Logger.Exception(e);
            return false;
        }
    }

    protected abstract void ReceiveDatagrams(Context context);

    protected abstract SocketError SendDatagram(ReadOnlySpan<byte> datagram);

    void SendDatagrams(Context context)
    {
        while (m_SendBufNeedSend > 0 || (m_SendBufNeedSend = context.getNeedSend(m_SendBuf)) > 0)
        {
            var error = SendDatagram(m_SendBuf.AsSpan(0, m_SendBufNeedSend));
            switch (error)
            {
                case SocketError.Success:
                    if (!Closed) m_hooker.OnSockSended(m_SendBufNeedSend);
                    break;
                case SocketError.WouldBlock or SocketError.NoBufferSpaceAvailable:
                    return;
                // As good as lost: the first is what the test wants to know, the others tell of an earlier datagram.
                case SocketError.MessageSize when context.state == RUDP_STATE.RS_MTU_TESTING:
                case SocketError.ConnectionRefused or SocketError.ConnectionReset:
                    break;
                default:
                    ReportError(error);
                    return;
            }
            m_SendBufNeedSend = 0;
        }
    }

    protected void ReportError(SocketError error)
    {
        var exception = new SocketException((int)error);
        Logger.Exception(exception);
        m_hooker.OnSockError((int)error, exception.Message);
    }

    void ReportEvents(Context context)
    {
        while (!Closed && context.getEvent(out var e))
        {
            switch (e)
            {
                case RUDP_EVENT.RE_ACCEPT or RUDP_EVENT.RE_CONNECTED:
                    m_hooker.OnSockConnected();
                    break;
                case RUDP_EVENT.RE_CONNECT_FAILED:
                    m_hooker.OnSockConnectFailed("");
                    break;
                case RUDP_EVENT.RE_DISCONNECT:
                    hasEnded = true;
                    break;
                case RUDP_EVENT.RE_RESET:
                    m_hooker.OnSockReset();
                    break;
            }
        }
    }

    /// <summary>False when there was no whole frame.</summary>
    bool HandOverReceived(Context context)
    {
        var data = context.getReceived(out var len);
        if (len == 0 || Closed) return false;
        try
        {
            len = m_hooker.TryReceive(data, len);
        }
        catch (Exception e)
        {
            Logger.Exception(e);
            context.changeState(RUDP_STATE.RS_CLOSED);
        }
        context.clearReceived(len);
        return len > 0;
    }

    public override void ThreadEnd()
    {
        LocalAddress = "";
        m_Context = null;
    }
}
