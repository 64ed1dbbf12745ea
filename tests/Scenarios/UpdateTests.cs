using System.Net;
using System.Net.Sockets;
using System.Text.Json;
using Skarn.Client;
using Skarn.Platform;
using Skarn.Server;

namespace Skarn.Scenarios;

public sealed class UpdateTests : IDisposable
{
    const int Bundles = 5, Size = 10 << 20;

    /// <summary>Newer than what the program has.</summary>
    const int Version = SealedBattles.Rules + 1;

    readonly string _folder = Directory.CreateTempSubdirectory("skarn-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void Fifty_megabytes_arrive_over_a_line_that_breaks_ten_times()
    {
        var content = Path.Combine(_folder, "published");
        Publish(Path.Combine(content, PlatformName.Current));
        var keys = Keys.Load(Path.Combine(_folder, "keys.json"));
        keys.Use();
        using var server = new GameServer(new() { Folder = Path.Combine(_folder, "server"), Keys = keys, Content = content });
        server.Start();
        using var line = new BreakingLine(server.WebPort, breaks: 10, distance: 4 << 20);
        GameManager.startApiUrl = $"http://127.0.0.1:{line.Port}";
        AppFolders.Data = Path.Combine(_folder, "data");
        Directory.CreateDirectory(AppFolders.Data);
        SettingsStore.Current = new(Path.Combine(AppFolders.Data, "settings.json"));
        GameLoop.Restart();
        try
        {
            ClientStart.Run();
            ThisGame.StepUntil(static () => DlcManager.NeedDownLoad && WindowDatabase.GetWindow<UpdateWindow>() is { IsShow: true });
            Assert.Equal(Bundles * Size >> 20, DlcManager.GetLoadTotalSize());
            WindowDatabase.GetWindow<UpdateWindow>()!.load.onClick.Raise();
            ThisGame.StepUntil(static () => DlcManager.HasUpdated || DlcManager.UpdateError);

            Assert.Equal((Version, "", 10), (DlcManager.curVersion, DlcManager.ErrorKey, line.Breaks));
            Assert.Null(AssetBundleManager.FindDamaged());
            // What had come before a break did not come again, but for what was on its way: on a busy machine some hundred kilobytes. Else it would be nearly twice as much.
            Assert.InRange(line.Passed, Bundles * Size, Bundles * Size * 1.5);
            ThisGame.StepUntil(static () => GameManager.Instance.curState == GameState.Login);
        }
        finally
        {
            Application.End();
            GameManager.startApiUrl = null;
        }
    }

    /// <summary>The content of the game itself, and some more.</summary>
    static void Publish(string folder)
    {
        var version = Directory.CreateDirectory(Path.Combine(folder, $"{Version}", "more")).Parent!.FullName;
        var manifest = BundleManifest.Load(Path.Combine(AppFolders.Content, PlatformName.Current))!;
        var entries = manifest.Names.Select(name => new BundleManifest.Entry(name, manifest.HashOf(name)!.Value, [.. manifest.DependenciesOf(name)])).ToList();
        var random = new Random(1);
        for (var i = 0; i < Bundles; i++)
        {
            var file = new byte[Size];
            random.NextBytes(file);
            File.WriteAllBytes(Path.Combine(version, $"more/{i}"), file);
            entries.Add(new($"more/{i}", ContentHash.Of(file), []));
        }
        File.WriteAllBytes(Path.Combine(version, PlatformName.Current), new BundleManifest(entries).Write());
        File.WriteAllBytes(Path.Combine(folder, "versionInfo.json"), JsonSerializer.SerializeToUtf8Bytes(new TargetVersionInfo { resVersion = Version }));
    }

    /// <summary>
    /// Stands between client and server, and cuts all that brings something each time some more bytes have come. Who still waits for his answer is
    /// spared: no real line breaks ten times in some seconds, and on a busy machine he would get nothing again and again, until he gives up.
    /// </summary>
    sealed class BreakingLine : IDisposable
    {
        /// <summary>An answer without a file is shorter.</summary>
        const int Head = 1000;

        readonly TcpListener _listener = new(IPAddress.Loopback, 0);
        readonly HashSet<(Socket Client, Socket Server)> _bringing = [];
        readonly int _server, _breaks, _distance;

        public BreakingLine(int server, int breaks, int distance)
        {
            (_server, _breaks, _distance) = (server, breaks, distance);
            _listener.Start();
            _ = Accept();
        }

        public int Port => ((IPEndPoint)_listener.LocalEndpoint).Port;
        public int Breaks { get; private set; }
        public long Passed { get; private set; }

        async Task Accept()
        {
            while (true)
            {
                Socket client, server = new(SocketType.Stream, ProtocolType.Tcp);
                try
                {
                    client = await _listener.AcceptSocketAsync();
                }
                catch (Exception e) when (e is SocketException or ObjectDisposedException)
                {
                    return;
                }
                await server.ConnectAsync(IPAddress.Loopback, _server);
                _ = Pass((client, server), isAnswer: false);
                _ = Pass((client, server), isAnswer: true);
            }
        }

        async Task Pass((Socket Client, Socket Server) line, bool isAnswer)
        {
            var (from, to) = isAnswer ? (line.Server, line.Client) : line;
            var part = new byte[64 << 10];
            try
            {
                while (await from.ReceiveAsync(part) is > 0 and var length)
                {
                    // First counted: another part's cut may end the sending, though some of this one has arrived.
                    if (isAnswer) Count(length);
                    await to.SendAsync(part.AsMemory(0, length));
                    Note(line, isAnswer && length > Head);
                }
            }
            catch (Exception e) when (e is SocketException or ObjectDisposedException)
            {
                // Cut.
            }
            Note(line, false);
            from.Dispose();
            to.Dispose();
        }

        void Note((Socket, Socket) line, bool isBringing)
        {
            lock (_bringing)
            {
                if (isBringing) _bringing.Add(line);
                else _bringing.Remove(line);
            }
        }

        void Count(int bytes)
        {
            lock (_bringing)
            {
                Passed += bytes;
                if (Breaks == _breaks || Passed < (long)_distance * (Breaks + 1) || _bringing.Count == 0) return;
                Breaks++;
                foreach (var (client, server) in _bringing)
                {
                    Cut(client);
                    Cut(server);
                }
                _bringing.Clear();
            }
        }

        /// <summary>What was sent still arrives, so that little has to come again.</summary>
        static void Cut(Socket socket)
        {
            try
            {
                socket.Shutdown(SocketShutdown.Both);
            }
            catch (Exception e) when (e is SocketException or ObjectDisposedException)
            {
                // It was over already.
            }
        }

        public void Dispose() => _listener.Dispose();
    }
}
