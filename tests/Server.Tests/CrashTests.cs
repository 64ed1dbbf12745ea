using System.Diagnostics;
using Microsoft.Data.Sqlite;

namespace Skarn.Server.Tests;

/// <summary>A server that is killed while gold changes hands.</summary>
public sealed class CrashTests : IDisposable
{
    /// <summary>More by hand: KILLS=100 dotnet test …</summary>
    static readonly int Kills = int.Parse(Environment.GetEnvironmentVariable("KILLS") ?? "3");

    const int Fortune = 1_000_000;

    readonly string _folder = Directory.CreateTempSubdirectory("skarn-crash-").FullName;
    readonly int _port = Random.Shared.Next(20_000, 30_000);

    Process? _server;

    public void Dispose()
    {
        // Else it would outlive a test that fails.
        _server?.Kill();
        _server?.WaitForExit();
        Directory.Delete(_folder, true);
    }

    void Begin()
    {
        _server = Process.Start(new ProcessStartInfo("dotnet")
        {
            ArgumentList = { typeof(GameServer).Assembly.Location, "--port", $"{_port}", "--data", _folder, "--game-master", "gina" },
            RedirectStandardOutput = true,
        })!;
        Assert.Contains("Listening", _server.StandardOutput.ReadLine());
    }

    TestPlayer Enter(string uid)
    {
        var player = new TestPlayer(uid, "token of " + uid, 7) { Net = { Encrypt = true, NetType = NetType.Tcp } };
        player.Net.Connect("127.0.0.1", _port);
        Until(() => player.Me != null, player);
        return player;
    }

    static void Until(Func<bool> done, params TestPlayer[] players)
    {
        var start = Stopwatch.GetTimestamp();
        while (!done())
        {
            Assert.True(Stopwatch.GetElapsedTime(start).TotalSeconds < 20, "It never happened.");
            foreach (var player in players) player.Net.Update();
            Thread.Sleep(1);
        }
    }

    long Gold(string uid)
    {
        using var accounts = new SqliteConnection($"Data Source={Path.Combine(_folder, "accounts.db")};Pooling=False");
        accounts.Open();
        using var query = accounts.CreateCommand();
        query.CommandText = "SELECT json_extract(state, '$.Attributes.capital0') FROM accounts WHERE uid = $uid";
        query.Parameters.AddWithValue("$uid", uid);
        return (long)query.ExecuteScalar()!;
    }

    [Fact]
    public void Nothing_is_lost_or_doubled()
    {
        Keys.Load(Path.Combine(_folder, "keys.json")).Use();
        for (var kill = 0; kill < Kills; kill++)
        {
            Begin();
            var (gina, ben) = (Enter("gina"), Enter("ben"));
            if (kill == 0) gina.Custom(ClientCustom.GMInput, "player", "give", "Gold", Fortune);
            Until(() => (long)gina.Me!.QueryAttr(CapitalName.gold) > 0, gina);
            var before = (long)ben.Me!.QueryAttr(CapitalName.gold);
            var gifts = 5 + kill % 20;
            Until(() =>
            {
                gina.Custom(ClientCustom.GMInput, "player", "send", "ben", 1);
                return (long)ben.Me.QueryAttr(CapitalName.gold) > before + gifts;
            }, gina, ben);
            _server!.Kill();
            _server.WaitForExit();

            var told = (long)ben.Me.QueryAttr(CapitalName.gold);
            Assert.Equal(Fortune, Gold("gina") + Gold("ben"));
            Assert.True(Gold("ben") >= told, $"ben was told of {told} and has {Gold("ben")}");
            gina.Net.Clear();
            ben.Net.Clear();
        }
    }
}
