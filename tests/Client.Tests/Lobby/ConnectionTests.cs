using Skarn.Net;
using Skarn.Platform;

namespace Skarn.Client.Tests;

public sealed class ConnectionTests : IDisposable
{
    readonly TestClient _client = new();
    readonly TestLobby _lobby = new();

    public ConnectionTests()
    {
        foreach (var scene in (string[])["Login", "Lobby"]) _client.AddBundle("scenes/" + scene.ToLowerInvariant(), (scene, nameof(Template), "<Scene />"));
        _client.AddMessageBox();
        _client.LoadTexts("Error=Sorry\nDisconnected=lost\nNeedVersionNotMatch=need {0}, have {1}\nbad={5}\nhello=Hello {0}");
        _client.Game.ChangeState(GameState.Login);
    }

    public void Dispose()
    {
        _client.Dispose();
        _lobby.Dispose();
    }

    static NetManager Net => NetManager.Instance;

    static string? Box => TestClient.Boxes.FirstOrDefault(static box => box.IsShow)?.Message1!.text;

    static void CloseBox() => TestClient.Boxes.Single(static box => box.IsShow).Close();

    [Fact]
    public void The_game_is_entered_step_by_step()
    {
        List<NetStatus> statuses = [];
        List<(bool, string)> results = [];
        Net.onNetStatusChanged += (_, status) => statuses.Add(status);

        Assert.True(_lobby.Connect((succeeded, reason) => results.Add((succeeded, reason))));
        Assert.False(_lobby.Connect());
        Assert.Contains("illegal status, connecting", _client.TakeErrors());
        _lobby.LetIn();
        _client.Step(1.5f);

        Assert.Equal([NetStatus.connecting, NetStatus.connected, NetStatus.login, NetStatus.ingame], statuses);
        Assert.Equal(["version True", "login me secret"], _lobby.Heard);
        Assert.Equal([(true, "")], results);
        Assert.Equal(GameState.Lobby, _client.Game.curState);
        Assert.NotNull(Net.netMainPlayer);
    }

    [Fact]
    public void An_address_that_is_none_fails_at_once()
    {
        List<(bool, string)> results = [];
        Net.EntryGame("", "", "me", "", "nowhere", 1, "udp", false, (succeeded, reason) => results.Add((succeeded, reason)));
        Assert.Equal([(false, "connectFailed")], results);
        Assert.Equal(NetStatus.unknown, Net.status);
        Assert.NotEmpty(_client.TakeErrors());
    }

    [Theory]
    [InlineData("", true)]
    [InlineData(" \t", true)]
    [InlineData(" 1.2 ", true)]
    [InlineData("1.20", false)]
    public void The_server_names_the_version_that_it_needs(string needed, bool fits)
    {
        Application.Version = "1.2";
        _client.Step();
        _lobby.Connect();
        _lobby.Shake(needed);
        _lobby.UntilHeard("login me secret");
        Assert.Equal($"version {fits}", _lobby.Heard[0]);
        Assert.Equal(fits ? null : "need 1.20, have 1.2", Box);

        if (!fits) CloseBox();
        Assert.Equal(!fits, Application.WantsToQuit);
    }

    [Fact]
    public void What_the_server_ends_with_a_reason_leads_to_the_login_with_that_reason()
    {
        _lobby.Enter();
        SayError(0, "hello");
        _lobby.Until(() => Box != null);
        Assert.Equal(NetStatus.ingame, Net.status);
        CloseBox();

        SayError(1, "@hello|again");
        _lobby.Until(NetStatus.unknown);
        Assert.Equal((GameState.Login, "Hello again"), (_client.Game.curState, Box));
        Assert.Contains("code:1, msg:@hello|again", _client.TakeErrors());
    }

    void SayError(int code, string text) => _lobby.Say(ServerMessage.error, writer =>
    {
        writer.WriteInt32(code);
        writer.WriteString(text);
    });

    [Fact]
    public void The_last_words_of_a_server_are_heard_before_it_is_gone()
    {
        _lobby.Enter();
        SayError(1, "hello");
        _lobby.Close();
        _lobby.Until(static () => Net.netClient.Net == null, clientListens: false);
        _lobby.Until(NetStatus.unknown);
        Assert.Equal((GameState.Login, "Hello {0}"), (_client.Game.curState, Box));
        Assert.NotEmpty(_client.TakeErrors());
    }

    [Fact]
    public void A_server_that_says_goodbye_is_left_when_the_player_has_read_it()
    {
        _lobby.Enter();
        _lobby.Close();
        _lobby.Until(() => Box != null);
        Assert.Equal(("lost", GameState.Lobby), (Box, _client.Game.curState));
        CloseBox();
        Assert.Equal((NetStatus.unknown, GameState.Login), (Net.status, _client.Game.curState));
    }

    [Fact]
    public void A_broken_connection_comes_back_by_itself()
    {
        _lobby.Enter();
        var former = Net.netMainPlayer;
        _lobby.Break();
        _lobby.Until(NetStatus.connecting);
        _lobby.LetIn();

        Assert.NotSame(former, Net.netMainPlayer);
        Assert.Equal((null, GameState.Lobby), (Box, _client.Game.curState));
        Assert.Contains("网络错误", _client.TakeErrors());
    }

    /// <summary>Else he would stand in a lobby that does not answer.</summary>
    [Fact]
    public void A_connection_that_breaks_in_the_moment_of_the_entry_comes_back()
    {
        _lobby.Connect();
        _lobby.LetInAndBreak();
        _lobby.Until(NetStatus.connecting);
        _lobby.LetIn();
        Assert.Equal((null, GameState.Lobby), (Box, _client.Game.curState));
        Assert.Contains("网络错误", _client.TakeErrors());
    }

    [Fact]
    public void Who_comes_back_sees_that_he_is_no_longer_queueing()
    {
        _lobby.Enter();
        TestLobby.Player.AddAttr(PlayerAttr.queueState, VarType.Int8);
        List<QueueState> told = [];
        NetQueueInfo.Instance.onQueueStateChanged += told.Add;
        TestLobby.Player.SetAttr(PlayerAttr.queueState, (byte)QueueState.matching);
        _client.Game.disconnectAfterPauseTime = 0;
        Application.TellPaused(true);
        _lobby.Until(NetStatus.unknown);
        Application.TellPaused(false);
        _lobby.LetIn();
        Assert.Equal([QueueState.matching, QueueState.none], told);
    }

    [Fact]
    public void A_battle_whose_place_is_missing_does_not_wait_for_the_player()
    {
        _lobby.Enter();
        _client.Step();
        _client.Game.ChangeState(GameState.ReadyBattle);
        _client.StepUntil(() => _client.Game.curState == GameState.Lobby);
        _lobby.UntilHeard("leaveBattle 0");
        Assert.NotNull(Box);
        Assert.Contains("'Ready' cannot be loaded", _client.TakeErrors());
    }

    [Fact]
    public void A_connection_that_does_not_come_back_is_given_up()
    {
        _lobby.Enter();
        _lobby.StopListening();
        var seconds = 0;
        for (_lobby.Break(); Box == null && seconds < 20; seconds++)
        {
            _lobby.Until(static () => Net.status == NetStatus.unknown || Box != null);
            _client.Step(1);
        }
        Assert.InRange(seconds, 5, 8);
        Assert.StartsWith("lost\r\n", Box);
        CloseBox();
        Assert.Equal(GameState.Login, _client.Game.curState);
        Assert.NotEmpty(_client.TakeErrors());
    }

    [Fact]
    public void A_long_pause_ends_the_connection_and_the_return_begins_another()
    {
        _lobby.Enter();
        _client.Game.disconnectAfterPauseTime = 60;
        Application.TellPaused(true);
        Application.TellPaused(false);
        Assert.Equal(NetStatus.ingame, Net.status);

        _client.Game.disconnectAfterPauseTime = 0;
        Application.TellPaused(true);
        _lobby.Until(NetStatus.unknown);
        Application.TellPaused(false);
        Assert.Equal(NetStatus.connecting, Net.status);
        _lobby.LetIn();
        Assert.Null(Box);
    }

    [Fact]
    public void News_of_a_lost_connection_does_not_end_the_next_one()
    {
        _lobby.Enter();
        _lobby.Close();
        _lobby.Until(static () => Box != null);

        _client.Game.disconnectAfterPauseTime = 0;
        Application.TellPaused(true);
        _lobby.Until(NetStatus.unknown);
        Application.TellPaused(false);
        _lobby.LetIn();
        CloseBox();
        Assert.Equal((NetStatus.ingame, GameState.Lobby), (Net.status, _client.Game.curState));
    }

    [Theory]
    [InlineData(7, "dialog 7 6")]
    [InlineData(-1, null)]
    public void Questions_are_answered_when_the_server_wants_it(long serial, string? answer)
    {
        _lobby.Enter();
        _lobby.Say(ServerMessage.dialog, writer =>
        {
            writer.WriteInt64(serial);
            writer.WriteString("MESSAGEBOX");
            writer.WriteVarList(VarList.Of("title", "@bad|1", (byte)MessageBoxButtons.YesNo));
        });
        _lobby.Until(() => Box != null);
        Assert.Equal("{5}", Box);
        TestClient.Boxes.Single(static box => box.IsShow).DialogResult = DialogResult.Yes;
        CloseBox();

        Net.SendCustom(ClientCustom.daySign);
        _lobby.UntilHeard("daySign ");
        Assert.Equal(answer, _lobby.Heard.Find(static message => message.StartsWith("dialog")));
    }

    [Fact]
    public void A_server_that_has_moved_is_found_again()
    {
        using var web = new TestWebApi(_client);
        _client.Game.reconnectTimeInHall = int.MaxValue;
        _lobby.Connect(server: "1");
        _lobby.LetIn();
        using var moved = new TestLobby();
        web.Answers["GetOuter"] = $$"""{ "res": 0, "outerAddress": "127.0.0.1", "outerPort": {{moved.Port}}, "netType": "tcp" }""";
        _lobby.StopListening();
        _lobby.Break();
        _lobby.Until(static () => Net.status == NetStatus.unknown);
        // Attempts at the old place go on until the answer is there.
        _client.StepUntil(static () => Net.status == NetStatus.connected);
        moved.LetIn();
        Assert.NotEmpty(_client.TakeErrors());
    }
}
