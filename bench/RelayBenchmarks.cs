using BenchmarkDotNet.Attributes;
using Skarn.Foundation;
using Skarn.Net;
using Skarn.Server;
using Skarn.Sim;

namespace Skarn.Bench;

/// <summary>
/// A frame of 100 battles with 10 players each, from the server's clock until the last of them has it. Every player does something in each third frame.
/// One core must do it in 50 ms, the time of a frame. All clients share another core, which costs most of the time measured.
/// </summary>
[MemoryDiagnoser]
public class RelayBenchmarks
{
    const int Players = 1000;
    const int FrameTime = 50;

    readonly Clock _clock = new();
    readonly string _folder = Directory.CreateTempSubdirectory("skarn-bench-").FullName;
    readonly List<Client> _clients = [];
    GameServer _server = null!;

    [Params(NetType.Tcp, NetType.Udp)]
    public NetType Transport { get; set; }

    sealed class Clock : TimeProvider
    {
        public long Milliseconds;

        public override long TimestampFrequency => 1000;
        public override long GetTimestamp() => Milliseconds;
    }

    sealed class Client : IFrameReceiver
    {
        static readonly byte[] Operation = [(byte)SimOperationType.Express, 1, 0, 0, 0];

        public static volatile int Received;

        public readonly NetClient Net = new() { Encrypt = true };
        public int Frames;

        public Client(string uid)
        {
            Net.frameReceiver = this;
            Net.Receiver.OnFirstShake += (_, _) =>
            {
                Net.Sender.FirstShake(1);
                Net.Sender.Login(uid, "token", "", "", 1);
            };
            Net.Receiver.OnEntryGame += (_, _) =>
            {
                var args = new VarList();
                args.Add("queue");
                args.Add("Vantri");
                Net.Sender.Custom((byte)ClientCustom.queue, args);
            };
        }

        public override bool Input(byte[] data, int start, int length)
        {
            Received++;     // All clients run on one thread.
            if (++Frames % 3 == 0) Net.Sender.frameData(Operation, 0, Operation.Length);
            return true;
        }
    }

    [GlobalSetup]
    public void Setup()
    {
        var keys = Keys.Load(Path.Combine(_folder, "keys.json"));
        keys.Use();
        var kind = new BattleKind(BattleType.Vantri, Groups: 1, GroupPlayers: 10) { Scene = "Island", SelectHeroTime = 1, SelectSkinTime = 0, LoadingTime = 1, BattleTime = 100_000 };
        _server = new(new() { Folder = _folder, Keys = keys, Battles = [kind], ConfirmTime = 0 }, _clock);
        for (var player = 0; player < Players; player++)
        {
            _clients.Add(new($"player {player}") { Net = { NetType = Transport } });
            _clients[^1].Net.Connect("127.0.0.1", _server.Port(Transport));
            Talk();
        }
        while (_clients.Exists(client => client.Frames == 0))
        {
            _clock.Milliseconds += FrameTime;
            Talk();
        }
        // What is under way belongs to no measured frame.
        for (var (received, quiet) = (0, 0); quiet < 100; quiet++)
        {
            Talk();
            if (received != Client.Received) quiet = 0;
            received = Client.Received;
        }
    }

    void Talk()
    {
        _server.Update();
        foreach (var client in _clients) client.Net.Update();
    }

    [GlobalCleanup]
    public void Cleanup()
    {
        foreach (var client in _clients) client.Net.Clear();
        _server.Dispose();
        Directory.Delete(_folder, true);
    }

    [Benchmark]
    public void FrameOfAllBattles()
    {
        var complete = Client.Received + Players;
        _clock.Milliseconds += FrameTime;
        while (Client.Received < complete) _server.Update();
    }
}
