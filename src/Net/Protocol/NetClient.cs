using System.Net.Sockets;

namespace Skarn.Net;

/// <summary>
/// The client's end of the game protocol, kept for the whole run. <see cref="Update"/> raises every event on the main thread;
/// only the frames of a battle go straight from the network thread to the <see cref="frameReceiver"/>.
/// </summary>
public sealed partial class NetClient
{
    const int MaxMessages = 0x4000000;
    const int mPingInterval = 2000;

    /// <summary>So many idle messages without a word of the server, and it counts as gone.</summary>
    const int MostUnanswered = 3;

    /// <summary>Who closes a window wants to see it go, whether the server is still there or not.</summary>
    static readonly TimeSpan FarewellTime = TimeSpan.FromSeconds(0.5);

    readonly TimeProvider clock;
    readonly Func<NetType, INetHooker, INet> createNet;

    // Guards the present connection and what it reports, so that nothing of an earlier one is taken for news of this one.
    readonly Lock gate = new();
    readonly Queue<SockEvent> events = [];
    readonly BinaryDblQueue m_ReceivedMsg = new() { maxCapacity = MaxMessages };
    volatile INet? m_Net;

    /// <summary>The last that was asked to close.</summary>
    volatile INet? m_Closing;

    byte[]? m_Key;
    int m_MsgSerial;
    volatile int mPing;
    volatile int mUnanswered;
    long? lastPing;
    bool mNeedPing;

    public event EventHandler? OnConnected;
    public event EventHandler<EventErrorArgs>? OnConnectFailed;
    public event EventHandler? OnDisconnected;
    public event EventHandler<EventErrorArgs>? OnError;
    public event EventHandler? OnReset;
    public Action<object, EventSendedArgs>? OnSended;

    /// <param name="clock">Measures time; the system's clock if none is given.</param>
    /// <param name="createNet">Makes the connections; TCP or reliable UDP if none is given.</param>
    public NetClient(TimeProvider? clock = null, Func<NetType, INetHooker, INet>? createNet = null)
    {
        this.clock = clock ?? TimeProvider.System;
        this.createNet = createNet ?? CreateNet;
        Receiver = new(this);
        Sender = new(this);
    }

    DateTime LocalTime => clock.GetLocalNow().DateTime;

    INet CreateNet(NetType type, INetHooker hooker) => type == NetType.Udp ? new NetUdp(hooker, clock) : new NetTcp(hooker);

    /// <summary>The key of all messages from servers, 16 bytes from the settings file.</summary>
    public static byte[]? static_aes_key { private get; set; }

    public IFrameReceiver? frameReceiver { get; set; }

    /// <summary>Milliseconds that the last idle message took there and back.</summary>
    public int ping => mPing;

    public bool needPing { set => mNeedPing = value; }

    /// <summary>The server has said nothing for some seconds. Soon this becomes an <see cref="OnError"/>, unless it speaks again.</summary>
    public bool isSilent => mUnanswered > 1;

    public NetReceiver Receiver { get; }

    public NetSender Sender { get; }

    public INet? Net => m_Net;

    /// <summary>How the next <see cref="Connect"/> reaches the server.</summary>
    public NetType NetType { private get; set; }

    /// <summary>Whether messages are coded.</summary>
    public bool Encrypt { get; set; }

    /// <summary>The key of the messages to the server, which its first shake brings.</summary>
    public byte[]? Key
    {
        get => m_Key;
        set => m_Key = (byte[]?)value?.Clone();
    }

    /// <summary>Counts on with every reading.</summary>
    public int MsgSerial
    {
        get => m_MsgSerial++;
        set => m_MsgSerial = value;
    }

    /// <summary>Begins a new connection in place of the present one. An event tells how it went.</summary>
    public bool Connect(string address, int port)
    {
        Logger.Debug($"connect {address}:{port}");
        Receiver.Clear();
        lock (gate)
        {
            m_Net?.Clear();
            m_Net = null;
            events.Clear();
            mUnanswered = 0;
            // Nothing goes out before the first shake, which brings another.
            m_Key = null;
            m_ReceivedMsg.clear();
            m_ReceivedMsg.flip();
            m_ReceivedMsg.clear();
            var net = createNet(NetType, new Link(this));
            if (!net.Connect(address, port)) return false;
            m_Net = net;
            return true;
        }
    }

    /// <summary>Begins an orderly close, from any thread.</summary>
    public bool Disconnect()
    {
        Logger.Debug("disconnect");
        if (m_Net is not { } net) return false;
        m_Closing = net;
        return net.Disconnect();
    }

    /// <summary>For the end of the program, which the network thread does not outlive: waits until the server has heard of an orderly close, then drops the connection.</summary>
    public void Leave()
    {
        var start = clock.GetTimestamp();
        var isClosing = Disconnect();
        while ((isClosing && m_Net != null || m_Closing is { IsLeaving: true }) && clock.GetElapsedTime(start) < FarewellTime) Thread.Sleep(1);
        Clear();
    }

    /// <summary>Drops the connection. Messages that wait for the next <see cref="Update"/> are still heard: the last may say why.</summary>
    public void Clear()
    {
        Logger.Debug("clear");
        lock (gate)
        {
            m_Net?.Clear();
            m_Net = null;
        }
        Receiver.Clear();
        m_ReceivedMsg.clear();
    }

    /// <summary>Sends bytes as they are, without coding.</summary>
    public bool Send(byte[] data, int len) => m_Net?.Send(data, len) ?? false;

    /// <summary>To be called on the main thread once a fixed step.</summary>
    public void Update()
    {
        try
        {
            if (mNeedPing) Ping();
            while (NextEvent() is { } e) Raise(e);
            if (m_ReceivedMsg.empty) return;
            m_ReceivedMsg.flip();
            while (m_ReceivedMsg.peek(out var data, out var start, out var len)) Receiver.OnReceive(data, start, len);
        }
        catch (Exception e)
        {
            Logger.Error("NetClient Update Failed.");
            Logger.Exception(e);
        }
    }

    void Ping()
    {
        var now = clock.GetTimestamp();
        if (lastPing is { } last && (long)clock.GetElapsedTime(last, now).TotalMilliseconds <= mPingInterval) return;
        lastPing = now;
        if (mUnanswered == MostUnanswered) EndSilent();
        else if (Sender.Idle()) mUnanswered++;
    }

    /// <summary>The connection itself would wait for a minute.</summary>
    void EndSilent()
    {
        mNeedPing = false;
        var timeout = new SocketException((int)SocketError.TimedOut);
        lock (gate)
        {
            if (m_Net is not { } net) return;
            events.Enqueue(new(SockEventType.Error, timeout.ErrorCode, timeout.Message));
            m_Net = null;
            net.Clear();
        }
    }

    SockEvent? NextEvent()
    {
        lock (gate) return events.TryDequeue(out var e) ? e : null;
    }

    void Raise(SockEvent e)
    {
        var error = new EventErrorArgs(e.Code, e.Message);
        switch (e.Type)
        {
            case SockEventType.Connected:
                Logger.Debug("connected");
                OnConnected?.Invoke(this, EventArgs.Empty);
                break;
            case SockEventType.ConnectFailed:
                Logger.Error("connect failed, " + error);
                OnConnectFailed?.Invoke(this, error);
                break;
            case SockEventType.Error:
                Logger.Error("socket error, " + error);
                OnError?.Invoke(this, error);
                break;
            case SockEventType.Disconnected:
                Logger.Debug("disconnected");
                OnDisconnected?.Invoke(this, EventArgs.Empty);
                mNeedPing = false;
                break;
            case SockEventType.Sended:
                OnSended?.Invoke(this, new(e.Code));
                break;
            case SockEventType.Reset:
                Logger.Debug("reset");
                OnReset?.Invoke(this, EventArgs.Empty);
                mNeedPing = false;
                m_Key = null;
                break;
        }
    }
}
