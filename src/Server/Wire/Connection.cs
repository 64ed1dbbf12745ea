using System.Net;
using System.Security.Cryptography;

namespace Skarn.Server;

/// <summary>The server's end of one client. It opens messages and passes them on; what they do is decided elsewhere.</summary>
sealed partial class Connection(Lobby lobby, IPAddress address) : INetBinaryHooker
{
    // More waits only when the client does not read: a whole battle's frames are less.
    const int MostWaiting = 0x100000;

    // What an unreadable message weighs in messages: our clients send none, and each costs us more than others.
    const int Nonsense = 50;
    const int LongAnswer = 20;

    // An account that has to be read for it takes as long as a hundred others. A page of found players needs ten.
    const int ReadAccount = 5;

    readonly byte[] _key = RandomNumberGenerator.GetBytes(16);
    readonly LoadArchive _reader = new();
    int _serial = RandomNumberGenerator.GetInt32(int.MaxValue);
    int _waiting;

    /// <summary>Bytes that have come and wait for the next pass, perhaps for the rest of their message.</summary>
    int _unheard;

    /// <summary>While it finishes: how much of what the client had said by then is still to be heard.</summary>
    int? _left;
    bool _sendsCompressed;
    bool _isDismissed, _hasHungUp;
    long _countedSince;
    int _messages;

    Limits Limits => lobby.Settings.Limits;

    public IPAddress Address { get; } = address;

    public bool IsOpen { get; private set; } = true;

    public long LastHeard { get; private set; } = lobby.Now;

    /// <summary>Who plays here, once it has logged in.</summary>
    public Player? Player
    {
        get;
        set
        {
            field = value;
            // His login was heard when he was still a stranger.
            if (value != null) LastHeard = lobby.Now;
        }
    }

    /// <summary>Gives way where places are short. Who has said something, and waits for his turn, has no part in that: when a server comes back thousands log in at once.</summary>
    public bool IsStranger => Player == null && !Asker.IsWaiting;

    protected override int MaxReceived => Player == null ? Limits.StrangerMessageLength : Limits.MessageLength;

    /// <summary>Else the frames of all would wait for a house full of clients that say at once what they may say in a second.</summary>
    protected override int MostInPass => 4;

    public override void OnSockConnected()
    {
        Send(lobby.Messages.FirstShake(lobby.Settings.ClientVersion, _key, _serial));
    }

    public override void OnSockConnectFailed(string error_msg) => Close();
    public override void OnSockDisconnected() => HangUp();
    public override void OnSockError(int error_code, string error_msg) => HangUp();
    public override void OnSockReset() { }

    /// <summary>Listens no more. False while something still waits that the client has said before, be it in the system's own buffer.</summary>
    public bool Finish()
    {
        _left ??= _unheard + Net.Unread;
        return !IsOpen || ((_left == 0 || _hasHungUp) && !Asker.IsWaiting);
    }

    /// <summary>Nobody takes its place after all: it hears what has come meanwhile.</summary>
    public void GoOn() => _left = null;

    /// <summary>The client is gone. It leaves when all is done that it has said before, but does not come in any more: it may be here again already.</summary>
    void HangUp()
    {
        _hasHungUp = true;
        Net.Clear();
        if (Player != null && Asker.IsWaiting) lobby.Turns.Add(Asker, Close, 0);
        else Close();
    }

    /// <summary>Ends the connection at once.</summary>
    public void Close()
    {
        IsOpen = false;
        Net.Clear();
    }

    /// <summary>Says why and listens no more. The client disconnects: if we did, it would hear of the end before the reason.</summary>
    public void Dismiss(Packet reason)
    {
        Send(reason);
        _isDismissed = true;
    }

    /// <summary>A client that cannot be reached is given up: when it comes back it gets everything anew.</summary>
    public void Send(Packet packet)
    {
        if (!IsOpen || _isDismissed || _hasHungUp) return;
        _sendsCompressed = packet.Compressed;
        _waiting += packet.Body.Length;
        if (_waiting <= MostWaiting && Net.Send(packet.Body, packet.Body.Length)) return;
        CutOff("does not read");
    }

    void CutOff(string reason)
    {
        Logger.Warning($"{Player?.Uid ?? $"A stranger from {Address}"} {reason} and is disconnected");
        Close();
    }

    /// <summary>For what tells of a change in an account: if it were lost, the client must never have heard of it.</summary>
    public void SendWhenStored(Packet packet) => lobby.Accounts.WhenStored(() => Send(packet));

    public override int genSendData(byte[] data, int len, byte[] dst)
    {
        var size = base.genSendData(data, len, dst);
        if (_sendsCompressed) dst[0] |= Flag >>> 24;
        return size;
    }

    // Reliable UDP counts more than was sent by us; it has a limit of its own.
    public override void OnSockSended(int size) => _waiting = Math.Max(0, _waiting - size);

    public override int TryReceive(byte[] data, int len)
    {
        if (_left == 0 && _isDismissed) return len;
        try
        {
            var most = Math.Min(_left ?? len, len);
            var heard = base.TryReceive(data, most);
            _unheard = len - heard;
            // Half a message waits for nobody but the client.
            if (_left is { } left) _left = heard == 0 && most == left ? 0 : left - heard;
            if ((heard > 0 || _left == 0) && _unheard > 2 * Limits.MessageLength) CutOff("says too much");
            return heard;
        }
        catch (InvalidDataException)
        {
            CutOff("sends too long a message");
            return len;
        }
    }

    /// <summary>Ends the connection of whoever says more than anybody has to say.</summary>
    void Count(int messages)
    {
        if (lobby.Now - _countedSince >= 1000) (_countedSince, _messages) = (lobby.Now, 0);
        _messages += messages;
        if (_messages > (Player == null ? Limits.StrangerMessages : Limits.Messages)) CutOff("says too much");
    }

    public override void OnSockReceived(byte[] data, int start, int len)
    {
        if (IsOpen) Count(1);
        Try(() =>
        {
            lobby.Codec.Open(_reader, data, start, len & ~Flag, _key);
            Hear();
        });
        // Strangers could else hold all places without ever logging in.
        if (Player != null) LastHeard = lobby.Now;
    }

    /// <summary>Whatever the client says wrong harms nobody but itself.</summary>
    void Try(Action read)
    {
        if (!IsOpen || _isDismissed) return;
        try
        {
            read();
        }
        catch (Exception e)
        {
            if (Player != null) Logger.Warning($"message of {Player.Uid} dropped, {e.Message}");
            Count(Nonsense);
        }
    }
}
