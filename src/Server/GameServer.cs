using System.Diagnostics;
using System.Net;
using System.Net.Sockets;

namespace Skarn.Server;

/// <summary>The other side of the wire: listens on both transports and runs lobby and battles on one thread.</summary>
public sealed class GameServer : IDisposable
{
    // Nobody is accepted while so many others are still to be closed, nor for longer than this in one pass.
    const int MostClosing = 50;
    static readonly TimeSpan AcceptTime = TimeSpan.FromMilliseconds(5);

    readonly Database _database;
    readonly AccountStore _accounts;
    readonly FileStore _files;
    readonly Lobby _lobby;
    readonly Doorman _doorman;
    readonly WebServer? _web;
    readonly TcpListener _listener;
    readonly UdpHost _udp;
    readonly List<NetTcp> _tcp = [];
    readonly TcpWatch _watch = new();
    Thread? _thread;
    volatile bool _stops;

    /// <summary>Listens, and does nothing more before <see cref="Start"/>. Throws <see cref="SocketException"/> when a port cannot be used, <see cref="IOException"/> when the folder cannot, and <see cref="InvalidDataException"/> when the accounts in it cannot. The clock, the system's if none is given, is that of lobby and battles.</summary>
    public GameServer(ServerSettings settings, TimeProvider? clock = null)
    {
        Content.LoadBannedWords();
        _database = new(settings.Folder);
        try
        {
            _accounts = new(_database);
            NewGameMasters = [.. settings.GameMasters.Where(uid => _accounts.Load(uid, out var isDamaged) == null && !isDamaged)];
            _files = new(settings.Folder);
            clock ??= TimeProvider.System;
            _lobby = new(settings, _accounts, _files, clock);
            _doorman = new(_lobby, clock);
            var address = IPAddress.Parse(settings.Address);
            _listener = new(address, settings.Port);
            Open("TCP", settings.Port, "--port", () =>
            {
                _listener.Start();
                return _listener;
            });
            _udp = Open("UDP", settings.Port, "--port", () => new UdpHost(new(address, settings.Port), _doorman.Admit, TimeProvider.System));
            if (settings.Keys is not { } keys) return;
            var api = new WebApi(_lobby, keys, clock, Port(NetType.Udp));
            var content = settings.Content == "" ? null : new PublishedContent(settings.Content);
            _web = Open("TCP", settings.WebPort, "--web", () => new WebServer(address, settings.WebPort, settings.Limits, clock, api.Answer, api.Fetch, content));
        }
        catch
        {
            // Else the next try, perhaps with another port, would find the folder in use.
            _udp?.Dispose();
            _listener?.Dispose();
            _files?.Dispose();
            _database.Dispose();
            throw;
        }

        // The system says only that something is taken or forbidden.
        T Open<T>(string transport, int port, string option, Func<T> open)
        {
            try
            {
                return open();
            }
            catch (SocketException e)
            {
                throw new SocketException((int)e.SocketErrorCode, $"{transport} port {port} at {settings.Address}: {e.Message}. Choose another with {option}, or another address with --address.");
            }
        }
    }

    /// <summary>Those whose accounts nobody had when the server began.</summary>
    public string[] NewGameMasters { get; }

    public int Port(NetType type) => type == NetType.Udp ? _udp.LocalEndPoint.Port : ((IPEndPoint)_listener.LocalEndpoint).Port;

    /// <summary>Where clients log in, over the web. Without keys they cannot.</summary>
    public int WebPort => _web?.Port ?? 0;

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
        _lobby.UpdateBattles();
        _watch.Look(_tcp);
        _tcp.RemoveAll(HasEnded);
        _udp.Update();
        _lobby.Update();
        // Last, for it fails when the system has no more sockets to give. Those who are in play on.
        var start = Stopwatch.GetTimestamp();
        while (_listener.Pending() && ThreadPool.PendingWorkItemCount < MostClosing && Stopwatch.GetElapsedTime(start) < AcceptTime)
            Accept(_listener.AcceptSocket());
    }

    void Accept(Socket socket)
    {
        if (_doorman.Admit(((IPEndPoint)socket.RemoteEndPoint!).Address) is not { } connection)
        {
            Close(socket.Dispose);
            return;
        }
        var net = new NetTcp(connection, socket);
        net.ThreadStart();
        _tcp.Add(net);
    }

    static bool HasEnded(NetTcp net)
    {
        if (net.ThreadUpdate()) return false;
        Close(net.ThreadEnd);
        return true;
    }

    /// <summary>Not on the server's thread: the system takes up to a millisecond for a socket that is being flooded.</summary>
    static void Close(Action close) => ThreadPool.QueueUserWorkItem(_ => close());

    /// <summary>Ends all connections and saves what is not saved yet.</summary>
    public void Dispose()
    {
        _stops = true;
        _web?.Dispose();
        _thread?.Join();
        _tcp.ForEach(net => net.ThreadEnd());
        _udp.Dispose();
        _listener.Dispose();
        _lobby.Entrance.Close();
        _accounts.Flush();
        // Before the folder is free: the next server takes what is still being written for what a killed one has left.
        _files.Dispose();
        _database.Dispose();
    }
}
