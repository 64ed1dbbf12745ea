namespace Skarn.Net;

/// <summary>
/// One connection. Its owner, the hooker, connects, sends and closes from any thread. One network thread starts it, passes through it again and
/// again until a pass returns false, then ends it; all calls of the hooker come from there.
/// </summary>
public abstract class INet
{
    /// <summary>How many passes a close may wait for what was sent before it.</summary>
    const int ClosePatience = 1000;

    readonly Lock mSendLock = new();
    byte[] mTempSendDataBuffer = new byte[2048];
    volatile bool m_bQuit;
    volatile bool m_bClose;
    int quitPasses;

    protected readonly INetHooker m_hooker;

    protected INet(INetHooker hooker)
    {
        m_hooker = hooker;
        hooker.Net = this;
    }

    /// <summary>Wakes the network thread, so that what is sent need not wait for its next pass.</summary>
    internal AutoResetEvent? Wake { private get; set; }

    protected bool Closed => m_bClose;

    /// <summary>The own address as text, empty while there is no socket.</summary>
    public string LocalAddress { get; protected set; } = "";

    /// <summary>Bytes that have come and that its owner has not been shown yet. For the network thread.</summary>
    public virtual int Unread => 0;

    /// <summary>It has said goodbye, but the other end may not have heard everything yet. The owner need not wait for that; the end of the program must.</summary>
    public virtual bool IsLeaving => false;

    /// <summary>Begins to connect to a numeric address. The hooker learns how it went.</summary>
    public abstract bool Connect(string addr, int port);

    /// <summary>Begins an orderly close: what was sent before it still leaves.</summary>
    public virtual bool Disconnect()
    {
        m_bQuit = true;
        return true;
    }

    /// <summary>Somebody wants it to close. To be read before one looks whether something waits to be sent: else what was said right before that wish could be missed.</summary>
    protected bool IsQuitting => m_bQuit;

    /// <summary>Whether it is time to say goodbye then.</summary>
    protected bool Quits(bool sending) => !sending || ++quitPasses > ClosePatience;

    /// <summary>Ends the connection with its next pass, from any thread. The hooker hears nothing more of it.</summary>
    public void Clear() => m_bClose = true;

    /// <summary>Frames and queues a message; false when it cannot be sent.</summary>
    public bool Send(byte[] data, int len)
    {
        if (m_bClose) return false;
        lock (mSendLock)
        {
            var size = m_hooker.getSendDataLength(len);
            if (mTempSendDataBuffer.Length < size) mTempSendDataBuffer = new byte[size];
            var queued = Queue(mTempSendDataBuffer, m_hooker.genSendData(data, len, mTempSendDataBuffer));
            Wake?.Set();
            return queued;
        }
    }

    protected abstract bool Queue(byte[] framed, int len);

    public abstract bool ThreadStart();

    public abstract bool ThreadUpdate();

    public abstract void ThreadEnd();
}
