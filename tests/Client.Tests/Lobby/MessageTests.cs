/*
 * Checks what lies between the connection and the game: telling custom messages to handlers,
 * matching answers to requests, limiting how often requests are made, and keeping note of
 * completed guides. The lobby scene is an empty one, since no windows are needed. Tests send with
 * SayCustom or Say and wait with Until, because a message is handled only some time after it was
 * sent.
 */
using Skarn.Net;
using Skarn.Platform;

namespace Skarn.Client.Tests;

public sealed class MessageTests : IDisposable
{
    readonly TestClient _client = new();
    readonly TestLobby _lobby = new();

    public MessageTests()
    {
        _client.AddBundle("scenes/lobby", ("Lobby", nameof(Template), "<Scene />"));
        _lobby.Enter();
    }

    public void Dispose()
    {
        _client.Dispose();
        _lobby.Dispose();
    }

    static NetManager Net => NetManager.Instance;

    [Fact]
    public void Handlers_come_and_go_while_a_message_is_told()
    {
        List<string> heard = [];
        bool Late(VarList args) => Hear("late", args);
        bool Leaving(VarList args) => Hear("leaving", args);
        bool First(VarList args)
        {
            Net.regCustomHandler(ServerCustom.letter, Late);
            // Leaving is registered when message 1 arrives but is removed before its turn, so it
            // must hear nothing. Late is added during that message and hears only the next one.
            Net.unregCustomHandler(ServerCustom.letter, Leaving);
            return Hear("first", args);
        }
        bool Hear(string name, VarList args)
        {
            heard.Add(name + args.GetInt32(0));
            return true;
        }

        Assert.True(Net.regCustomHandler(ServerCustom.letter, First));
        // Both calls make equal delegates from First, and the second registration is refused. That
        // is also why Late, registered again during message 2, is told only once.
        Assert.False(Net.regCustomHandler(ServerCustom.letter, First));
        Net.regCustomHandler(ServerCustom.letter, Leaving);
        // No handler of this test is registered for 22. The messages after it must still come
        // through.
        _lobby.SayCustom(22, 0);
        _lobby.SayCustom((int)ServerCustom.letter, 1);
        _lobby.SayCustom((int)ServerCustom.letter, 2);
        _lobby.Until(() => heard.Contains("late2"));
        Assert.Equal(["first1", "first2", "late2"], heard);
    }

    [Fact]
    public void Answers_find_who_has_asked()
    {
        List<string> answers = [];
        // Without a callback no answer is expected, so the request carries -1 and uses up no
        // serial number; the next ones get 1 and 2.
        Net.Rpc(ClientRpc.ranking, null, "unasked");
        Net.Rpc(ClientRpc.jewel, args => answers.Add("jewel " + args), "draw", 3);
        Net.Rpc(ClientRpc.queue, args => answers.Add("queue " + args));
        _lobby.UntilHeard("queue 2 ");
        // The first two entries come from entering the lobby.
        Assert.Equal(["ranking -1 unasked", "jewel 1 draw,3", "queue 2 "], _lobby.Heard[2..]);

        // Answered out of order, and with a 9 that nobody asked for. Callbacks are found by
        // serial, so queue is told before jewel and 9 reaches no one.
        foreach (var serial in (long[])[2, 9, 1])
        {
            _lobby.Say(ServerMessage.rpcResult, writer =>
            {
                writer.WriteInt64(serial);
                writer.WriteVarList(VarList.Of(true));
            });
        }
        _lobby.Until(() => answers.Count == 2);
        Assert.Equal(["queue True", "jewel True"], answers);
    }

    /// <summary>Whoever has it could log in as the guest who plays here.</summary>
    [Fact]
    public void The_lobby_never_reads_what_identifies_the_device()
    {
        _lobby.SayCustom((int)ServerCustom.rpc, 5L, "querySysInfo");
        _lobby.Until(() => _lobby.Heard[^1].StartsWith("rpcResult 5,True,"));
        // The name of the field is still in the answer; only its value must be absent.
        Assert.Contains("deviceUniqueIdentifier", _lobby.Heard[^1]);
        Assert.DoesNotContain(Utils.GetIdentifier(), _lobby.Heard[^1]);
    }

    [Fact]
    public void Requests_must_not_follow_each_other_too_fast()
    {
        // The lobby's scene begins them anew.
        _client.StepUntil(static () => SceneLoadManager.IsDone);
        Assert.True(NetCustomCountDownManager.SecondsCountDown("rename"));
        // Accepted right after the other, so the two limits are kept apart even for the same key.
        // This one ends between 0.18 and 0.22 seconds, the longer one between 0.98 and 1.02.
        Assert.True(NetCustomCountDownManager.HalfSecondsCountDown("rename"));
        _client.Step(0.18f);
        Assert.False(NetCustomCountDownManager.HalfSecondsCountDown("rename"));
        _client.Step(0.04f);
        Assert.True(NetCustomCountDownManager.HalfSecondsCountDown("rename"));

        _client.Step(0.76f);
        Assert.False(NetCustomCountDownManager.SecondsCountDown("rename"));
        // What was refused does not count.
        _client.Step(0.04f);
        Assert.True(NetCustomCountDownManager.SecondsCountDown("rename"));
        NetCustomCountDownManager.Clear();
        Assert.True(NetCustomCountDownManager.SecondsCountDown("rename"));
    }

    [Fact]
    public void A_guide_counts_as_completed_before_the_server_has_noted_it()
    {
        var changes = 0;
        NetTrainInfo.Instance.OnTrainChanged += () => changes++;
        TestLobby.Player.AddRecordRow(PlayerRec.player_guide_rec, -1, VarList.Of("walk"));
        NetTrainInfo.Instance.CompleteTrain("aim");
        // "walk" is known from the player's table and "aim" only from the client's own note, and
        // both count.
        Assert.Equal([true, true, false], new[] { "walk", "aim", "run" }.Select(NetTrainInfo.Instance.IsTrainComplete));
        Assert.Equal(1, changes);
        _lobby.UntilHeard("guide aim,1");

        // A new entry: what the server does not know has not happened.
        Net.Disconnect();
        _lobby.Until(NetStatus.unknown);
        _lobby.Enter();
        Assert.False(NetTrainInfo.Instance.IsTrainComplete("aim"));
    }
}
