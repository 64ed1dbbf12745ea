using System.Net;
using System.Net.Sockets;

namespace Skarn.Server.Tests;

/// <summary>Who asks too much of the server is shown out. Others get in and play.</summary>
public sealed class FloodTests : IDisposable
{
    readonly TestGame _game = new(limits: new() { Connections = 8, Strangers = 6, AddressConnections = 4, Messages = 100 });
    readonly List<Socket> _strangers = [];

    public void Dispose()
    {
        _strangers.ForEach(stranger => stranger.Dispose());
        _game.Dispose();
    }

    Socket Call(string address = "127.0.0.2")
    {
        var stranger = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
        stranger.Bind(new IPEndPoint(IPAddress.Parse(address), 0));
        stranger.Connect(IPAddress.Loopback, _game.Server.Port(NetType.Tcp));
        _strangers.Add(stranger);
        return stranger;
    }

    /// <summary>Reads what there is, up to the end of the connection.</summary>
    static bool IsOut(Socket stranger)
    {
        var buffer = new byte[1000];
        while (stranger.Poll(0, SelectMode.SelectRead))
        {
            if (stranger.Receive(buffer, 0, buffer.Length, SocketFlags.None, out _) == 0) return true;
        }
        return false;
    }

    [Theory]
    [InlineData(NetType.Tcp)]
    [InlineData(NetType.Udp)]
    public void Silent_strangers_keep_nobody_out(NetType type)
    {
        for (var caller = 0; caller < 40; caller++) Call($"127.0.0.{2 + caller % 10}");
        // Whoever is still at the door would come in after the players.
        _game.Until(() => _strangers.Count(stranger => !IsOut(stranger)) == 6);
        var players = Enumerable.Range(0, 4).Select(number => _game.Enter("player" + number, type)).ToList();

        for (var caller = 0; caller < 40; caller++) Call($"127.0.0.{2 + caller % 10}");
        _game.Until(() => _strangers.Count(stranger => !IsOut(stranger)) == 4);
        Assert.All(players, player => Assert.Equal(["new player"], player.Heard));
    }

    [Fact]
    public void An_address_gets_so_many_connections_and_new_ones_only_after_a_while()
    {
        for (var caller = 0; caller < 10; caller++) Call();
        _game.Until(() => _strangers.Count(IsOut) == 6);
        _game.Enter("anna");

        _strangers.ForEach(stranger => stranger.Dispose());
        var early = Call();
        _game.Until(() => IsOut(early));
        _game.Advance(1000);
        var late = Call();
        _game.Until(() => late.Available > 0);
        Assert.False(IsOut(late));
    }

    [Theory]
    [InlineData("00 00 10 01", 1)]        // announces more than a login needs
    [InlineData("00 00 00 01 00", 50)]    // talks on and on
    public void Strangers_must_behave(string message, int times)
    {
        var stranger = Call();
        var bytes = Convert.FromHexString(message.Replace(" ", ""));
        for (var count = 0; count < times; count++) stranger.Send(bytes);
        _game.Until(() => IsOut(stranger));
    }

    [Fact]
    public void Players_who_say_too_much_are_disconnected()
    {
        var (anna, eve) = (_game.Enter("anna"), _game.Enter("eve"));
        for (var second = 0; second < 5; second++)
        {
            for (var count = 0; count < 90; count++) anna.Net.Sender.Idle();
            anna.Rpc(ClientRpc.queue, second, "query");
            _game.Until(() => anna.Heard[^1].StartsWith($"{second} "));
            _game.Advance(1000);
        }
        for (var count = 0; count < 200; count++) eve.Net.Sender.Idle();
        _game.Until(() => eve.Heard.Contains("disconnected"));
        Assert.DoesNotContain("disconnected", anna.Heard);
    }

    [Fact]
    public void Who_does_what_no_battle_takes_is_disconnected_and_the_others_play_on()
    {
        var (anna, eve) = (_game.Enter("anna"), _game.Enter("eve"));
        _game.Fight(anna, eve);
        for (var count = 0; count < 3; count++) eve.Operate([200]);
        _game.Until(() => eve.Heard.Contains("disconnected"));
        _game.Players.Remove(eve);
        anna.Operate([(byte)SimOperationType.Express, 1, 0, 0, 0]);
        _game.PlayUntil(() => anna.OperationsOf(0) == 1);
    }

    /// <summary>Each takes the server as long as a hundred other messages.</summary>
    [Fact]
    public void Who_asks_for_too_many_players_who_are_away_is_disconnected()
    {
        _game.Enter("anna");
        _game.Restart();
        using (var accounts = _game.OpenAccounts())
        using (var command = accounts.CreateCommand())
        {
            command.CommandText = """
                WITH RECURSIVE numbers (number) AS (SELECT 0 UNION ALL SELECT number + 1 FROM numbers WHERE number < 49)
                INSERT INTO accounts SELECT 'away' || number, token, name, rank_level, rank_score, state, rank_season FROM accounts, numbers WHERE uid = 'anna'
                """;
            command.ExecuteNonQuery();
        }
        var (anna, eve, otto) = (_game.Enter("anna"), _game.Enter("eve"), _game.Enter("otto"));
        anna.Rpc(ClientRpc.pubInfo, 1, Away(0, 10));
        eve.Rpc(ClientRpc.pubInfo, 1, Away(10, 40));
        // To know that there are none takes as long.
        otto.Rpc(ClientRpc.pubInfo, 1, Away(100, 40));
        _game.Until(() => anna.Heard[^1].StartsWith("1 True") && eve.Heard.Contains("disconnected") && otto.Heard.Contains("disconnected"));
        Assert.Equal(10, anna.Heard[^1].Split("away").Length - 1);

        static VarData[] Away(int first, int count) => [0, 0, .. Enumerable.Range(first, count).Select(static number => (VarData)$"away{number}")];
    }
}
