using System.Net;
using System.Net.Sockets;

namespace Skarn.Server;

/// <summary>The other side of the wire: listens on both transports and runs lobby and battles on one thread.</summary>
public sealed class GameServer : IDisposable
{
    const int MostConnections = 5000;

    readonly Database _database;
    readonly AccountStore _accounts;
    readonly FileStore _files;
    readonly Lobby _lobby;
    readonly TcpListener _listener;
    readonly UdpHost _udp;
    readonly List<NetTcp> _tcp = [];
    Thread? _thread;
    volatile bool _stops;

    /// <summary>Listens, and does nothing more before <see cref="Start"/>. Throws <see cref="IOException"/> when the folder cannot be used. The clock, the system's if none is given, is that of lobby and battles.</summary>
    public GameServer(ServerSettings settings, TimeProvider? clock = null)
    {
        Content.LoadBannedWords();
        _database = new(settings.Folder);
        _accounts = new(_database);
        _files = new(settings.Folder);
        _lobby = new(settings, _accounts, _files, clock ?? TimeProvider.System);
        var address = IPAddress.Parse(settings.Address);
        _listener = new(address, settings.Port);
        _listener.Start();
        _udp = new(new(address, settings.Port), () => new Connection(_lobby), TimeProvider.System, MostConnections);
    }

    public int Port(NetType type) => type == NetType.Udp ? _udp.LocalEndPoint.Port : ((IPEndPoint)_listener.LocalEndpoint).Port;

    /// <summary>Runs the server on a thread of its own until it is disposed of.</summary>
    public void Start()
    {
        _thread = new(Run) { IsBackground = true, Name = "Server" };
        _thread.Start();
    }

    void Run()
    {
        while (!_stops)
        {
            try
            {
                Update();
            }
            catch (Exception e)
            {
                Logger.Exception(e);
            }
            FineSleep.OneMillisecond();
        }
    }

    /// <summary>One pass over everything, which waits for nothing.</summary>
    public void Update()
    {
        _tcp.RemoveAll(HasEnded);
        _udp.Update();
        _lobby.Update();
        // Last, for it fails when the system has no more sockets to give. Those who are in play on.
        while (_listener.Pending()) Accept(_listener.AcceptSocket());
    }

    void Accept(Socket socket)
    {
        if (_tcp.Count >= MostConnections)
        {
            socket.Dispose();
            return;
        }
        var net = new NetTcp(new Connection(_lobby), socket);
        net.ThreadStart();
        _tcp.Add(net);
    }

    static bool HasEnded(NetTcp net)
    {
        if (net.ThreadUpdate()) return false;
        net.ThreadEnd();
        return true;
    }

    /// <summary>Ends all connections and saves what is not saved yet.</summary>
    public void Dispose()
    {
        _stops = true;
        _thread?.Join();
        _tcp.ForEach(net => net.ThreadEnd());
        _udp.Dispose();
        _listener.Dispose();
        _accounts.Flush();
        _database.Dispose();
        _files.Dispose();
    }
}
