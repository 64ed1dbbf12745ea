using System.Net;
using System.Net.Sockets;
using Skarn.Net;

namespace Skarn.Client.Tests;

/// <summary>A lobby whose words are the test's, at the other end of a real connection. It notes what the client says.</summary>
sealed class TestLobby : INetBinaryHooker, IDisposable
{
    public const string Me = "me";

    /// <summary>Of the processor's time: on a busy machine a test may get little of it.</summary>
    static readonly TimeSpan Limit = TimeSpan.FromSeconds(20);

    public readonly List<string> Heard = [];
    readonly TcpListener _listener = new(IPAddress.Loopback, 0);
    readonly Socket _silent = new(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
    readonly StoreArchive _writer = new(0x1000);
    Socket? _socket;
    NetTcp? _connection;

    public TestLobby() => _listener.Start();

    public int Port => ((IPEndPoint)_listener.LocalEndpoint).Port;

    static NetManager Client => NetManager.Instance;

    public static NetClient.NetGameObj Player => Client.netClient.Receiver.GetGameObj(Me)!;

    /// <summary>Lets both sides talk until something is true. The game's time stands still meanwhile.</summary>
    public void Until(Func<bool> done, bool clientListens = true)
    {
        for (var start = Environment.CpuUsage.TotalTime; !done(); Thread.Yield())
        {
            Assert.True(Environment.CpuUsage.TotalTime - start < Limit, "It never happened.");
            if (_listener.Server.IsBound && _listener.Pending())
            {
                _connection = new(this, _socket = _listener.AcceptSocket());
                _connection.ThreadStart();
            }
            if (_connection?.ThreadUpdate() == false) Cut();
            if (clientListens) Client.Update();
        }
    }

    public void Until(NetStatus status) => Until(() => Client.status == status);

    public void UntilHeard(string message) => Until(() => Heard.Contains(message));

    public bool Connect(Action<bool, string>? onEntryGame = null, string server = "") =>
        Client.EntryGame(server, "", Me, "secret", "127.0.0.1", Port, "tcp", false, onEntryGame ?? ((_, _) => { }));

    public void Shake(string needVersion = "")
    {
        // The system connects them before this side has looked, which may still hold the last connection.
        Until(() => _connection != null && !_listener.Pending() && Client.status == NetStatus.connected);
        Say(ServerMessage.firstShake, writer =>
        {
            writer.WriteString(needVersion);
            writer.WriteBinary([], 0, 0);
        });
        Until(NetStatus.login);
    }

    public void LetIn()
    {
        TestClient.SkipTraining();
        Shake();
        UntilHeard($"login {Me} secret");
        SayEntry();
        Until(NetStatus.ingame);
        // This lobby listens only now and then: a slow test would lose it.
        Client.netClient.needPing = false;
    }

    void SayEntry() => Say(ServerMessage.entryGame, static writer =>
    {
        writer.WriteBoolean(false);
        writer.WriteDouble(0);          // time
        writer.WriteInt32(0);           // no names of attributes and records
        WriteObject(writer, Me, ObjectClass.player);
    });

    /// <summary>Lets the player in and is gone before he has heard it.</summary>
    public void LetInAndBreak()
    {
        TestClient.SkipTraining();
        Shake();
        UntilHeard($"login {Me} secret");
        SayEntry();
        // So that it has left.
        var passes = 0;
        Until(() => ++passes > 3, clientListens: false);
        Break();
        Until(static () => Client.netClient.Net == null, clientListens: false);
    }

    public void Enter()
    {
        Connect();
        LetIn();
    }

    public NetClient.NetGameObj AddRoom()
    {
        var isAdded = false;
        Client.netClient.Receiver.OnAddGameObj += (_, _) => isAdded = true;
        Say(ServerMessage.addGameObj, static writer => WriteObject(writer, "17", ObjectClass.room));
        Until(() => isAdded);
        return Client.netClient.Receiver.GetGameObj("17")!;
    }

    static void WriteObject(StoreArchive writer, string uid, string type)
    {
        writer.WriteString(uid);
        writer.WriteString(type);
        writer.WriteInt32(0);
    }

    public void Say(ServerMessage message, Action<StoreArchive> write)
    {
        _writer.Seek(0);
        _writer.WriteInt8((byte)message);
        write(_writer);
        _connection!.Send(_writer.GetData(), _writer.GetLength());
    }

    public void SayCustom(int id, params VarData[] args) => Say(ServerMessage.custom, writer =>
    {
        writer.WriteInt8((byte)id);
        writer.WriteVarList(VarList.Of(args));
    });

    /// <summary>Ends the connection in good order.</summary>
    public void Close() => _connection!.Disconnect();

    /// <summary>Ends the connection with bytes that mean nothing.</summary>
    public void Break()
    {
        _socket!.Send([0x7F, 0xFF, 0xFF, 0xFF]);
        Cut();
    }

    /// <summary>From now on nobody is there. The port stays taken: somebody else, or the client's own end, would answer there.</summary>
    public void StopListening()
    {
        var place = _listener.LocalEndpoint;
        _listener.Stop();
        _silent.Bind(place);
    }

    void Cut()
    {
        _connection?.ThreadEnd();
        _socket?.Dispose();
        _connection = null;
    }

    public override void OnSockReceived(byte[] data, int start, int len)
    {
        var reader = new LoadArchive(data, start, len);
        var message = (ClientMessage)reader.ReadInt8();
        if (message != ClientMessage.idle) Heard.Add(Describe(message, reader));
    }

    static string Describe(ClientMessage message, LoadArchive reader)
    {
        if (message is ClientMessage.custom or ClientMessage.rpc or ClientMessage.dialogResult or ClientMessage.chat) reader.ReadInt32();
        return message switch
        {
            ClientMessage.firstShake => $"version {reader.ReadBoolean()}",
            ClientMessage.login => $"login {reader.ReadString()} {reader.ReadString()}",
            ClientMessage.custom => $"{(ClientCustom)reader.ReadInt8()} {reader.ReadVarList()}",
            ClientMessage.chat => DescribeChat((NetClient.ChatType)reader.ReadInt8(), reader),
            ClientMessage.rpc => $"{(ClientRpc)reader.ReadInt16()} {reader.ReadInt64()} {reader.ReadVarList()}",
            ClientMessage.dialogResult => $"dialog {reader.ReadInt64()} {reader.ReadInt32()}",
            ClientMessage.battle => $"{(BattleMessage)reader.ReadInt8()} {reader.GetRemain() switch { 0 => 0, 4 => reader.ReadInt32(), _ => reader.ReadInt8() }}",
            _ => message.ToString(),
        };
    }

    static string DescribeChat(NetClient.ChatType type, LoadArchive reader) =>
        $"{type} {reader.ReadString()}{(type == NetClient.ChatType.whisper ? $" to {reader.ReadString()}" : "")}";

    public override void OnSockConnected() { }
    public override void OnSockConnectFailed(string error_msg) { }
    public override void OnSockDisconnected() { }
    public override void OnSockError(int error_code, string error_msg) { }
    public override void OnSockSended(int size) { }
    public override void OnSockReset() { }

    public void Dispose()
    {
        Cut();
        _listener.Dispose();
        _silent.Dispose();
    }
}
