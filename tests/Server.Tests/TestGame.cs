using System.Diagnostics;
using System.Runtime.CompilerServices;
using Microsoft.Data.Sqlite;

namespace Skarn.Server.Tests;

/// <summary>A server with clients that talk to it over this machine's own sockets. The clock of the game moves only by hand.</summary>
sealed class TestGame : IDisposable
{
    public const int FrameTime = 50;

    public readonly string Folder = Directory.CreateTempSubdirectory("skarn-server-").FullName;
    public readonly List<TestPlayer> Players = [];

    /// <summary>The last that each phone got.</summary>
    public readonly Dictionary<string, string> Codes = [];
    readonly SteppedClock _clock = new();
    readonly Keys _keys;
    readonly Limits _limits;
    readonly bool _asksForNames;
    readonly int _confirmTime;
    readonly string _content;

    /// <summary>Without limits of its own a game hears any number of messages: while its clock stands still they all come in one second.</summary>
    public TestGame(int battleTime = 20, Limits? limits = null, bool canLeaveEarly = false, bool asksForNames = false, int confirmTime = 0, BattleKind? kind = null, string content = "")
    {
        _confirmTime = confirmTime;
        _content = content;
        _asksForNames = asksForNames;
        _limits = limits ?? new() { Messages = int.MaxValue, StrangerMessages = int.MaxValue };
        _keys = Keys.Load(Path.Combine(Folder, "keys.json"));
        _keys.Use();
        Kind = kind ?? new(BattleType.Vantri, Groups: 2, GroupPlayers: 2) { Scene = "Island", BattleTime = battleTime, LeastTime = 1, CanLeaveEarly = canLeaveEarly };
        Server = Begin();
    }

    /// <summary>Four places, so that two players meet two computer players.</summary>
    public BattleKind Kind { get; }

    public GameServer Server { get; private set; }

    /// <summary>Bytes that have come over TCP and that the server has not read yet. What a client has handed to its system may still be on its way while the machine is busy.</summary>
    public int Unread => Connections(Server).Sum(static net => net.Unread);

    /// <summary>The server's ends of all lines over TCP, without keeping them.</summary>
    public List<WeakReference> Lines => Connections(Server).ConvertAll(static net => new WeakReference(net));

    public DateTime Date
    {
        get => _clock.Date;
        set => _clock.Date = DateTime.SpecifyKind(value, DateTimeKind.Utc);
    }

    [UnsafeAccessor(UnsafeAccessorKind.Field, Name = "_tcp")]
    static extern ref List<NetTcp> Connections(GameServer server);

    GameServer Begin() => new(new()
    {
        Folder = Folder,
        Keys = _keys,
        Battles = [Kind],
        GameMasters = ["gina"],
        Limits = _limits,
        WelcomeGift = "",
        AsksForNames = _asksForNames,
        FirstGuest = "former",
        ConfirmTime = _confirmTime,
        Content = _content,
        SendCode = (phone, code) => Codes[phone] = code,
    }, _clock);

    public void Restart()
    {
        // What has been said before is still heard.
        Server.Update();
        Server.Dispose();
        Server = Begin();
    }

    /// <summary>The server's database, as somebody else would open it.</summary>
    public SqliteConnection OpenAccounts()
    {
        var accounts = new SqliteConnection($"Data Source={Path.Combine(Folder, "accounts.db")};Pooling=False");
        accounts.Open();
        return accounts;
    }

    /// <summary>As if the disk were full, until the result is disposed of. The server does not know it yet.</summary>
    public SqliteConnection FillDisk()
    {
        var accounts = OpenAccounts();
        using var command = accounts.CreateCommand();
        command.CommandText = "BEGIN IMMEDIATE";
        command.ExecuteNonQuery();
        return accounts;
    }

    /// <summary>The same, and a player's wishes let the server notice it.</summary>
    public SqliteConnection FillDisk(TestPlayer player)
    {
        var accounts = FillDisk();
        Until(() =>
        {
            player.Custom(ClientCustom.guide, $"{Guid.NewGuid()}", 1);
            return player.Heard.Contains("serverCannotSave");
        });
        return accounts;
    }

    static readonly TimeSpan Patience = TimeSpan.FromSeconds(2);

    /// <summary>Lets server and clients talk until something is true.</summary>
    public void Until(Func<bool> done)
    {
        var start = Stopwatch.GetTimestamp();
        var pauses = 0;
        while (!done())
        {
            // A busy system drops datagrams. The server sends them again by its clock, which must not stand still for ever.
            if (Stopwatch.GetElapsedTime(start) > Patience)
            {
                Assert.True(pauses++ < 20_000, "It never happened.");
                Thread.Sleep(1);
                _clock.Advance(1);
            }
            Server.Update();
            foreach (var player in Players) player.Net.Update();
            Thread.Yield();
        }
    }

    /// <summary>Lets a player hear all that the server has told him by now, also what it stores first: the answer to a question comes after it.</summary>
    public void HearOut(TestPlayer player)
    {
        var heard = player.Heard.Count;
        player.Rpc(ClientRpc.adventure, 0, "getFreeReward", -1);
        Until(() => player.Heard.Skip(heard).Any(static line => line.StartsWith("0 ")));
    }

    /// <summary>What has been said before is heard before.</summary>
    public void Advance(int milliseconds)
    {
        Server.Update();
        _clock.Advance(milliseconds);
        Server.Update();
    }

    /// <summary>Lets time pass until something is true, but slower than messages travel: who is silent for long counts as gone.</summary>
    public void AdvanceUntil(Func<bool> done) => Until(() =>
    {
        Thread.Sleep(1);
        Advance(5);
        return done();
    });

    /// <summary>Plays some frames. The next comes when all players in the battle have the last.</summary>
    public void Play(int frames)
    {
        var players = Players.FindAll(player => player.State == BattleState.running);
        var played = players.Max(player => player.FrameCount);
        while (frames-- > 0)
        {
            Advance(FrameTime);
            played++;
            Until(() => players.All(player => player.FrameCount >= played));
        }
    }

    public void PlayUntil(Func<bool> done)
    {
        while (!done()) Play(1);
    }

    /// <summary>Plays on until the server has ended the battle. The player must follow, or he would seem silent for minutes.</summary>
    public void PlayToEnd(TestPlayer player)
    {
        while (player.State == BattleState.running)
        {
            var played = player.FrameCount;
            Advance(FrameTime);
            Until(() => player.FrameCount > played || player.State != BattleState.running);
        }
        Assert.Equal(BattleState.waitStop, player.State);
    }

    public TestPlayer Connect(string uid, NetType type = NetType.Tcp, string? token = null, int resVersion = 7, string program = "")
    {
        var player = new TestPlayer(uid, token ?? "token of " + uid, resVersion, program) { Net = { Encrypt = true, NetType = type } };
        Players.Add(player);
        player.Net.Connect("127.0.0.1", Server.Port(type));
        return player;
    }

    public TestPlayer Enter(string uid, NetType type = NetType.Tcp)
    {
        var player = Connect(uid, type);
        Until(() => player.Me != null);
        return player;
    }

    /// <summary>Lets a player close his game, and the server notice it.</summary>
    public void Leave(TestPlayer player)
    {
        player.Net.Disconnect();
        Until(() => player.Heard.Contains("disconnected"));
        Players.Remove(player);
        Advance(1);
    }

    /// <summary>Brings players into a running battle.</summary>
    public void Fight(params TestPlayer[] players)
    {
        // One after the other: their places in the battle follow.
        foreach (var player in players)
        {
            player.Custom(ClientCustom.queue, "queue", Kind.Name);
            Until(() => player.QueueState == QueueState.matching);
        }
        Advance(10_000);
        Begin(players);
    }

    /// <summary>Goes on from the room whose battle was found.</summary>
    public void Begin(params TestPlayer[] players)
    {
        Until(() => players.All(player => player.State == BattleState.selectHero));
        Advance(Kind.SelectHeroTime * 1000);
        Advance(Kind.SelectSkinTime * 1000);
        Until(() => players.All(player => player.State == BattleState.loading));
        foreach (var player in players) player.Net.Sender.loadFinish(true);
        Until(() => players.All(player => player.State == BattleState.waitStart));
        Advance(1000);
        Until(() => players.All(player => player.State == BattleState.running));
    }

    public void Dispose()
    {
        foreach (var player in Players) player.Net.Clear();
        Server.Dispose();
        Directory.Delete(Folder, true);
    }
}
