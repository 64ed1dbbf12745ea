using Skarn.Net;
using Skarn.Server;
using Skarn.Sim;

namespace Skarn.Scenarios;

/// <summary>
/// A server and two players, who meet in one battle. All have the same time, which passes as fast as they get along: the next frame comes
/// when nobody who can be reached is behind.
/// </summary>
sealed class OnlineGame : IDisposable
{
    const int StepTime = 20;

    /// <summary>Ten times as many as anything takes. Seconds would say little on a busy machine.</summary>
    const int MostSteps = 30_000;

    readonly string _folder = Directory.CreateTempSubdirectory("skarn-online-").FullName;
    readonly SteppedClock _clock = new();
    readonly GameServer _server;
    readonly string _netType;
    readonly BattleKind _kind;
    readonly List<Seat> _seats = [];

    /// <summary>Where one account plays.</summary>
    public sealed class Seat(string account, Wire wire)
    {
        public readonly string Account = account;
        public readonly Wire Wire = wire;

        /// <summary>A <see cref="ScriptedPlayer"/> in a memory of its own.</summary>
        public dynamic Game = null!;
    }

    public OnlineGame(BattleType type, NetType netType, int seconds)
    {
        _netType = netType.ToString();
        _kind = BattleKind.All.First(kind => kind.Name == type.ToString()) with { BattleTime = seconds, SelectSkinTime = 1 };
        _server = new(new() { Folder = ServerFolder, Keys = Keys.Load(KeysFile), Battles = [_kind], QueueTime = 1, ShowsGuides = false, ConfirmTime = 0, GameMasters = ["Ann"] }, _clock);
        foreach (var account in (string[])["Ann", "Bob"])
        {
            _seats.Add(new(account, new(_server.Port(netType))));
            Start(_seats[^1]);
        }
    }

    string ServerFolder => Path.Combine(_folder, "server");
    string KeysFile => Path.Combine(_folder, "keys.json");

    public Seat Ann => _seats[0];
    public Seat Bob => _seats[1];

    void Start(Seat seat) => seat.Game = new ProgramMemory().Create<ScriptedPlayer>(
        Directory.CreateDirectory(Path.Combine(_folder, seat.Account)).FullName, KeysFile, seat.Account, seat.Wire.Port, _netType, _kind.Name, $"http://127.0.0.1:{_server.WebPort}");

    /// <summary>Ends the player's program and begins it anew.</summary>
    public void Restart(Seat seat)
    {
        seat.Game.End();
        Start(seat);
    }

    public void Until(Func<bool> done)
    {
        for (var step = 0; !done(); step++)
        {
            Assert.True(step < MostSteps, $"It never happens. {string.Join(", ", _seats.Select(Describe))}");
            Pass();
        }
    }

    static string Describe(Seat seat) => $"{seat.Account}: {seat.Game.Status} {seat.Game.GameState} {seat.Game.BattleState}, {seat.Game.FramesPlayed} of {seat.Game.FramesReceived}";

    public void UntilBothPlay() => Until(() => _seats.TrueForAll(static seat => seat.Game.IsPlaying));

    public void UntilBattleIsOver() => Until(() => _seats.TrueForAll(static seat => seat.Game.BattleState == "waitStop"));

    public void Run(int milliseconds)
    {
        for (var time = 0; time < milliseconds; time += StepTime) Pass();
    }

    void Pass()
    {
        _clock.Advance(StepTime);
        do
        {
            _server.Update();
            foreach (var seat in _seats) seat.Wire.Update();
            FineSleep.OneMillisecond();
        }
        while (_seats.Exists(static seat => seat.Game.IsBehind));
        foreach (var seat in _seats) seat.Game.Step();
    }

    /// <summary>What both programs have logged as wrong. Numbers run over where a player walks off the map: nobody stops these here.</summary>
    public IEnumerable<string> Errors =>
        from seat in _seats
        from line in ReadLog(seat)
        where (line.Contains("|Error|") || line.Contains("|Exception|")) && !line.Contains("溢出")
        select line;

    string[] ReadLog(Seat seat)
    {
        using var log = new StreamReader(new FileStream(Path.Combine(_folder, seat.Account, "skarn.log"), FileMode.Open, FileAccess.Read, FileShare.ReadWrite));
        return log.ReadToEnd().Split('\n');
    }

    /// <summary>The battle as the server has kept it.</summary>
    public BattleData Record
    {
        get => BattleData.Load(File.ReadAllBytes(RecordFile));
        set => File.WriteAllBytes(RecordFile, value.Save());
    }

    string RecordFile
    {
        get
        {
            string[] files = [];
            // The server writes it behind its own back.
            Until(() => (files = Directory.GetFiles(ServerFolder, "*.battle")).Length > 0);
            return files[0];
        }
    }

    public void Dispose()
    {
        foreach (var seat in _seats)
        {
            seat.Game.End();
            seat.Wire.Dispose();
        }
        _server.Dispose();
        Directory.Delete(_folder, recursive: true);
    }
}
