using System.Security.Cryptography;

namespace Skarn.Server;

/// <summary>The server's end of one client. It opens messages and passes them on; what they do is decided elsewhere.</summary>
sealed partial class Connection(Lobby lobby) : INetBinaryHooker
{
    // More waits only when the client does not read: a whole battle's frames are less.
    const int MostWaiting = 0x400000;

    readonly byte[] _key = RandomNumberGenerator.GetBytes(16);
    readonly LoadArchive _reader = new();
    int _serial = RandomNumberGenerator.GetInt32(int.MaxValue);
    int _waiting;
    bool _sendsCompressed;
    bool _isDismissed;

    public bool IsOpen { get; private set; }

    public long LastHeard { get; private set; }

    /// <summary>Who plays here, once it has logged in.</summary>
    public Player? Player { get; set; }

    public override void OnSockConnected()
    {
        IsOpen = true;
        LastHeard = lobby.Now;
        lobby.Connections.Add(this);
        Send(lobby.Messages.FirstShake(lobby.Settings.ClientVersion, _key, _serial));
    }

    public override void OnSockConnectFailed(string error_msg) => Close();
    public override void OnSockDisconnected() => Close();
    public override void OnSockError(int error_code, string error_msg) => Close();
    public override void OnSockReset() { }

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
        if (!IsOpen || _isDismissed) return;
        _sendsCompressed = packet.Compressed;
        _waiting += packet.Body.Length;
        if (_waiting <= MostWaiting && Net.Send(packet.Body, packet.Body.Length)) return;
        Logger.Warning($"{Player?.Uid} does not read and is disconnected");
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

    public override void OnSockReceived(byte[] data, int start, int len)
    {
        if (!IsOpen || _isDismissed) return;
        try
        {
            lobby.Codec.Open(_reader, data, start, len & ~Flag, _key);
            Read((ClientMessage)_reader.ReadInt8());
        }
        catch (Exception e)
        {
            // Whatever it says wrong harms nobody but itself.
            Logger.Error($"message of {Player?.Uid} dropped, {e.Message}");
        }
        // Strangers could else hold all places without ever logging in.
        if (Player != null) LastHeard = lobby.Now;
    }
}
