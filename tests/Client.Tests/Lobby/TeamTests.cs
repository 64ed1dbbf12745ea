/*
 * Follows the player from the lobby into a battle: team, friends, invitations, queue and the
 * confirming of a match. The constructor enters the lobby and gives the player the attributes and
 * records that the server would send. Tests then change these, or send messages through the lobby,
 * and watch which windows open and which requests the lobby hears. Both sides run only when they
 * are driven, so each test waits for an effect with StepUntil, WaitFor or one of the lobby's Until
 * methods before it goes on. Some tests break the connection to see what is asked again.
 */
using Skarn.Net;
using Skarn.Platform;

namespace Skarn.Client.Tests;

/// <summary>The ways into a battle: alone through the queue, or with a team.</summary>
public sealed class TeamTests : IDisposable
{
    const string Me = TestLobby.Me;

    readonly TestClient _client = new();
    readonly TestLobby _lobby = new();

    public TeamTests()
    {
        foreach (var bundle in (string[])["scenes/lobby", "windows/mainwindow", "windows/changenamewindow", "windows/teamwindow", "windows/teaminvitewindow", "windows/selectmatchwindow", "windows/matchtimewindow", "windows/enrollreadywindow"])
            _client.AddBuilt(bundle);
        _client.AddWindow<PopInfoWindow>("<Node><Rect /><Node id='toast'><Label /></Node><PopItemControl template='#toast' /><PopInfoWindow /></Node>");
        _client.LoadTexts("EnrollReadyTextCount={0}/{1}");
        _lobby.Enter();
        Set(PlayerAttr.name, "Ann");
        Set(PlayerAttr.level, 5);
        // The cast matters, because Set creates the attribute with the type of its first value.
        Set(PlayerAttr.queueState, (byte)QueueState.none);
        // Nine columns, which the cells in AddMember must match in number, type and order.
        AddRecord(PlayerRec.team_rec, VarType.String, VarType.Boolean, VarType.String, VarType.Int32, VarType.Int32, VarType.Int32, VarType.Int32, VarType.Int32, VarType.Int32);
        AddRecord(PlayerRec.sociality_rec, VarType.String, VarType.Int32, VarType.String, VarType.Double, VarType.String, VarType.Boolean);
        AddRecord(PlayerRec.attention_rec, VarType.String, VarType.String, VarType.String, VarType.Int32, VarType.Int32, VarType.Int32, VarType.Int32, VarType.Int32, VarType.Int32, VarType.Double, VarType.Boolean);
        AddRecord(PlayerRec.queue_confirm_rec, VarType.Int32, VarType.String, VarType.String, VarType.Int32, VarType.Int32, VarType.Boolean);
        _client.StepUntil(static () => IsOpen<MainWindow>());
    }

    public void Dispose()
    {
        _client.Dispose();
        _lobby.Dispose();
    }

    static bool IsOpen<T>() where T : Window => WindowDatabase.GetWindow<T>() is { IsShow: true };

    static TeamWindow Team => WindowDatabase.GetWindow<TeamWindow>()!;

    static void Set(string attribute, VarData value)
    {
        // Adds the attribute at its first use, so that tests need not declare what they set.
        if (!TestLobby.Player.ExistsAttr(attribute)) TestLobby.Player.AddAttr(attribute, value.nType);
        TestLobby.Player.SetAttr(attribute, value);
    }

    static void AddRecord(string name, params VarType[] columns) => TestLobby.Player.AddRecord(name, columns, true, true);

    /// <summary>
    /// Row -1 appends, so rows stand in the order of the calls, and tests can address them by that
    /// index.
    /// </summary>
    static void AddRow(string record, params VarData[] cells) => TestLobby.Player.AddRecordRow(record, -1, VarList.Of(cells));

    static void AddMember(string uid, bool ready = false) => AddRow(PlayerRec.team_rec, uid, ready, uid, 1, 5, 0, 0, 0, 0);

    /// <summary>
    /// A friend needs both rows: the first makes him one, the second tells what he is doing. The
    /// same uid joins them.
    /// </summary>
    static void AddFriend(string uid, PlayerState state)
    {
        AddRow(PlayerRec.sociality_rec, uid, 0, "", 0.0, "", false);
        AddRow(PlayerRec.attention_rec, uid, uid, "", 1, 5, 0, 0, 0, (int)state, 0.0, false);
    }

    /// <summary>As somebody with this captain.</summary>
    void EnterTeam(string captain)
    {
        Set(PlayerAttr.teamBattleType, "VantriCamp");
        Set(PlayerAttr.teamCaptain, captain);
        // The uid comes last, so that kind and captain are already there when the team appears.
        Set(PlayerAttr.teamUid, "7");
        _client.StepUntil(static () => IsOpen<TeamWindow>());
    }

    void OfferBattles()
    {
        NetBattleInfo.Instance.Query();
        // Waits for the question before answering it, as the reply must carry its number. The
        // first question about the queue has number 1.
        _lobby.Until(() => _lobby.Heard.Exists(static heard => heard.StartsWith("queue 1")));
        OfferBattles(question: 1);
    }

    void OfferBattles(long question)
    {
        _lobby.Say(ServerMessage.rpcResult, writer =>
        {
            writer.WriteInt64(question);
            // Only the second kind asks for a level. Its 3 is below the 5 that the constructor
            // gives the player.
            writer.WriteVarList(VarList.Of("""[{ "battleType": "Vantri", "groups": 1, "groupPlayers": 10 }, { "battleType": "VantriCamp", "groups": 2, "groupPlayers": 5, "needLevel": 3 }]"""));
        });
        // The items are set once the client has read the reply, so callers can use the kinds of
        // battle at once.
        _lobby.Until(static () => NetBattleInfo.Instance.battleItems != null);
    }

    [Fact]
    public void The_captain_begins_when_all_others_are_ready()
    {
        AddMember(Me);
        AddMember("Ben");
        EnterTeam(captain: Me);
        // Behind the members stands one more row, whose key is empty.
        Assert.Equal([Me, "Ben", ""], Team.memberListView.viewItemList.Select(static item => (string)item.key!));
        Assert.False(Team.readyButton.interactable);

        // Row 1 is Ben. The captain's own row stays at not ready, and yet he can begin, so only
        // the others count.
        TestLobby.Player.UpdateRecordGrid(PlayerRec.team_rec, 1, (int)TeamRecColumn.ready, true);
        Assert.True(Team.readyButton.interactable);
        Team.readyButton.Click();
        _lobby.UntilHeard("queue queue,VantriCamp");

        // Closed in the queue the window keeps the team, and comes back. Later it leaves it.
        Set(PlayerAttr.queueState, (byte)QueueState.matching);
        // This first closing happens while a match is searched for and must not send "team leave".
        Team.Close();
        Set(PlayerAttr.queueState, (byte)QueueState.none);
        _client.StepUntil(static () => IsOpen<TeamWindow>());
        Team.Close();
        _lobby.UntilHeard("team leave");
        // UntilHeard would also be content with a request sent by the first closing. The count
        // proves that only the second one sent it.
        Assert.Single(_lobby.Heard, static heard => heard == "team leave");
    }

    [Fact]
    public void All_see_the_team_in_the_same_order_when_its_captain_comes_back()
    {
        AddMember("Ben");
        AddMember(Me);
        EnterTeam(captain: "Ben");
        // Ben leaves row 0 and comes back behind the player. The window must follow the order of
        // the record and not put the captain first.
        TestLobby.Player.RemoveRecordRow(PlayerRec.team_rec, 0);
        AddMember("Ben");
        Assert.Equal([Me, "Ben", ""], Team.memberListView.viewItemList.Select(static item => (string)item.key!));
    }

    [Fact]
    public void Friends_stand_by_what_they_do_and_leave_the_list_for_the_team()
    {
        AddFriend("Off", PlayerState.offline);
        AddFriend("Busy", PlayerState.inbattle);
        AddFriend("On", PlayerState.online);
        AddMember(Me);
        EnterTeam(captain: Me);
        // The rows were added in just the opposite order, so this one comes from their states.
        Assert.Equal("On Busy Off", Listed());

        // Row 0 is "Off", who was added first. He comes online and passes "Busy", but stays behind
        // "On".
        TestLobby.Player.UpdateRecordGrid(PlayerRec.attention_rec, 0, (int)AttentionRecColumn.state, (int)PlayerState.online);
        Assert.Equal("On Off Busy", Listed());
        AddMember("On");
        // Whoever joins the team is no longer offered for an invitation.
        Assert.Equal("Off Busy", Listed());
        Assert.Equal([Me, "On", ""], Team.memberListView.viewItemList.Select(static item => (string)item.key!));

        // Reads the rows as they stand below the content node. Children without the component and
        // rows that are switched off do not count.
        static string Listed() => string.Join(' ', Team.playerListView.content!.Node.Children.Select(static row => row.Get<TeamPlayerListViewItem>()!).Where(static row => row && row.Node.Active).Select(static row => row.key));
    }

    [Fact]
    public void Friends_can_be_invited_once_their_data_come()
    {
        OfferBattles();
        // So far there is only the relation. The team window opens before anything is known about
        // what this friend is doing.
        AddRow(PlayerRec.sociality_rec, "Late", 0, "", 0.0, "", false);
        EnterTeam(captain: Me);
        AddRow(PlayerRec.attention_rec, "Late", "Late", "", 1, 5, 0, 0, 0, (int)PlayerState.online, 0.0, false);
        ((TeamPlayerListViewItem)Assert.Single(Team.playerListView.viewItemList)).inviteButton.Click();
        _lobby.UntilHeard("team invite,Late");
    }

    [Fact]
    public void Nobody_waits_for_an_answer_that_was_lost_with_the_connection()
    {
        EnterTeam(captain: Me);
        NetTeamInfo.Instance.TeamInvite("Ben");
        _lobby.UntilHeard("team invite,Ben");
        // While this holds, the invitation still counts as unanswered. The lobby never answers it
        // here.
        Assert.True(NetTeamInfo.Instance.QueryIsWaitInvite("Ben"));
        _lobby.Break();
        _lobby.Until(NetStatus.connecting);
        _lobby.LetIn();
        // After the new login the mark must be gone, since the answer to the old request can no
        // longer come.
        Assert.False(NetTeamInfo.Instance.QueryIsWaitInvite("Ben"));
        // The break is reported as an error, which belongs to this test and is taken out here.
        Assert.Contains("网络错误", _client.TakeErrors());
    }

    [Fact]
    public void Kinds_of_battle_are_asked_for_again_when_their_answer_was_lost()
    {
        // No test code has asked; the client puts this question by itself.
        _lobby.UntilHeard("queue 1 query");
        _lobby.Break();
        _lobby.Until(NetStatus.connecting);
        _lobby.LetIn();
        var question = "";
        // Looks for the same question under another number. Find gives null until it is there,
        // which keeps the wait going.
        _lobby.Until(() => (question = _lobby.Heard.Find(static heard => heard.StartsWith("queue ") && heard.EndsWith(" query") && heard != "queue 1 query")) != null);
        // The number is the middle word, so "queue 2 query" would be answered as question 2.
        OfferBattles(long.Parse(question.Split(' ')[1]));
        Assert.Contains("网络错误", _client.TakeErrors());
    }

    [Fact]
    public void Escape_refuses_an_invitation_and_does_nothing_else()
    {
        _lobby.SayCustom((int)ServerCustom.teamInvite, "VantriCamp", "Ben", "Ben", 1, 5, 10);
        // The client is stepped inside the wait, because the message comes through the lobby while
        // the window opens in the client.
        _lobby.Until(() => { _client.Step(); return IsOpen<TeamInviteWindow>(); });
        InputFeed.KeyDown(Key.Escape);
        _client.Step();
        InputFeed.KeyUp(Key.Escape);
        // The last number tells how the player answered: 7 for Escape or for letting the time run
        // out, 6 for accepting, 5 for refusing with the toggle on.
        _lobby.UntilHeard("team response,Ben,VantriCamp,7");
        // A box would mean that the key had also reached what lies behind the invitation.
        Assert.Empty(TestClient.Boxes);
    }

    /// <summary>Who is invited again and again could else never refuse for good.</summary>
    [Fact]
    public void Another_invitation_does_not_undo_that_no_more_are_wanted()
    {
        Invite();
        _lobby.Until(() => { _client.Step(); return IsOpen<TeamInviteWindow>(); });
        var window = WindowDatabase.GetWindow<TeamInviteWindow>()!;
        Assert.False(window.refuseToggle.isOn);
        window.refuseToggle.isOn = true;
        // Emptied so that the text of the second invitation shows when it has arrived. The window
        // stays open all the while.
        window.inviterNameDesc.text = "";
        Invite();
        _lobby.Until(() => window.inviterNameDesc.text != "");
        window.cancelButton!.Click();
        // The 5 proves that the toggle was still on after the second invitation had filled the
        // window.
        _lobby.UntilHeard("team response,Ben,VantriCamp,5");

        // Within this test it hides the method of the same name and, unlike that one, does not
        // wait for the message to arrive.
        void Invite() => _lobby.SayCustom((int)ServerCustom.teamInvite, "VantriCamp", "Ben", "Ben", 1, 5, 10);
    }

    [Fact]
    public void Who_wants_no_more_invitations_refuses_those_that_wait_too()
    {
        Invite("Ben", "VantriDouble");
        _client.WaitFor(static () => IsOpen<TeamInviteWindow>());
        Invite("Cleo", "VantriCamp");
        Invite("Dan", "VantriCamp");
        var window = WindowDatabase.GetWindow<TeamInviteWindow>()!;
        window.refuseToggle.isOn = true;
        window.cancelButton!.Click();
        // One click answers all three, the open one and the two behind it, each with its own kind
        // of battle.
        foreach (var inviter in (string[])["Ben,VantriDouble", "Cleo,VantriCamp", "Dan,VantriCamp"]) _lobby.UntilHeard($"team response,{inviter},5");
        // Gives a next invitation time to open, if one were still waiting.
        _client.Step(0.1f);
        Assert.False(IsOpen<TeamInviteWindow>());
    }

    [Fact]
    public void Invitations_wait_for_each_other_and_a_new_one_replaces_that_of_the_same_player()
    {
        Invite("Ben", "VantriDouble");
        _client.WaitFor(static () => IsOpen<TeamInviteWindow>());
        Invite("Cleo", "VantriCamp");
        Invite("Ben", "VantriCamp");
        // Ben's new invitation has replaced the one on show and stands behind Cleo's, so the
        // window goes on to hers.
        _lobby.Until(static () => WindowDatabase.GetWindow<TeamInviteWindow>()!.inviterNameDesc.text.Contains("TeamInvitePlayerInfo"));
        _client.Step();
        WindowDatabase.GetWindow<TeamInviteWindow>()!.okButton!.Click();
        // Cleo is the one accepted, though Ben had asked first.
        _lobby.UntilHeard("team response,Cleo,VantriCamp,6");

        _client.WaitFor(static () => IsOpen<TeamInviteWindow>());
        // Nobody touches it until its time is up.
        for (var second = 0; second < 11; second++) _client.Step(1);
        // VantriCamp shows that Ben's second invitation was kept and not his first, which was for
        // VantriDouble.
        _lobby.UntilHeard("team response,Ben,VantriCamp,7");
        Assert.False(IsOpen<TeamInviteWindow>());
    }

    /// <summary>It has come when this returns.</summary>
    void Invite(string name, string kind)
    {
        _lobby.SayCustom((int)ServerCustom.teamInvite, kind, name, name, 1, 5, 10);
        // The second message is a marker. Messages are handled in order, so once the event names
        // this player, his invitation has been taken in as well. It may be waiting behind another
        // one.
        _lobby.SayCustom((int)ServerCustom.ResponseInvite, name, false);
        var isThere = false;
        NetTeamInfo.Instance.OnPlayerResponseInvite += (uid, _) => isThere |= uid == name;
        _lobby.Until(() => isThere);
    }

    /// <summary>
    /// The same clicks lead to two different requests: one kind enters the queue at once, the other
    /// first creates a team.
    /// </summary>
    [Theory]
    [InlineData("Vantri", "queue queue,Vantri")]
    [InlineData("VantriCamp", "team create,VantriCamp")]
    public void A_kind_of_battle_leads_to_the_queue_or_to_a_team(string kind, string request)
    {
        OfferBattles();
        WindowDatabase.GetWindow<MainWindow>()!.play.Click();
        _client.StepUntil(static () => IsOpen<SelectMatchWindow>());
        // The buttons are told apart by the key bound to them, which is the name of the kind of
        // battle.
        WindowDatabase.GetWindow<SelectMatchWindow>()!.Node.GetAllBelow<BindObjectFromKey>().First(mode => mode.key == kind).Get<Button>()!.Click();
        _lobby.UntilHeard(request);
        Set(PlayerAttr.queueState, (byte)QueueState.matching);
        // No step lies between, so the window must close on the change of state itself.
        Assert.False(IsOpen<SelectMatchWindow>());
    }

    [Fact]
    public void A_match_that_was_found_takes_the_place_of_the_search()
    {
        // The lobby's calendar says 1899.
        const int Waited = 600;
        Set(PlayerAttr.queueStartTime, DateTimeOffset.UtcNow.ToUnixTimeSeconds() - Waited);
        Set(PlayerAttr.queueState, (byte)QueueState.matching);
        _client.StepUntil(static () => IsOpen<MatchTimeWindow>());
        var search = WindowDatabase.GetWindow<MatchTimeWindow>()!;
        // The upper limit leaves room for the time that passes in the test, but catches a wait
        // counted from a wrong calendar, which would be off by years.
        Assert.InRange(search.nowTime, Waited, 2 * Waited);

        // Also over a screen that is opened meanwhile.
        _client.AddWindow<DescriptionWindow>("<Node><Rect /><DescriptionWindow /></Node>");
        WindowDatabase.ShowScreen<DescriptionWindow>();
        _client.StepUntil(static () => IsOpen<DescriptionWindow>());
        _client.Step();
        // Later siblings are drawn over earlier ones, so the search must come last to stay
        // visible.
        Assert.Equal(["DescriptionWindow", "MatchTimeWindow"], search.Node.Parent!.Children.Where(static node => node.Active).Select(static node => node.Name));
        WindowDatabase.CloseScreen<DescriptionWindow>();

        AddRow(PlayerRec.queue_confirm_rec, 0, Me, "Ann", 1, 5, false);
        AddRow(PlayerRec.queue_confirm_rec, 0, "Ben", "Ben", 1, 5, true);
        Set(PlayerAttr.queueState, (byte)QueueState.confirm);
        _client.StepUntil(static () => IsOpen<EnrollReadyWindow>());
        Assert.False(IsOpen<MatchTimeWindow>());
        var found = WindowDatabase.GetWindow<EnrollReadyWindow>()!;
        // Ben's row is ready and the player's own is not, which makes one of two.
        Assert.Equal("1/2", found.playerCountText.text);
        found.confirmButton.Click();
        _lobby.UntilHeard("queue confirm");

        // Row 0 is the player. Only this answer of the server raises the count and locks the
        // button.
        TestLobby.Player.UpdateRecordGrid(PlayerRec.queue_confirm_rec, 0, (int)RecQueueConfirmColumn.ready, true);
        Assert.Equal(("2/2", false), (found.playerCountText.text, found.confirmButton.interactable));
        // The state falls back from confirm to matching, so the search has to return and the found
        // match must go.
        Set(PlayerAttr.queueState, (byte)QueueState.matching);
        _client.StepUntil(static () => IsOpen<MatchTimeWindow>());
        Assert.False(IsOpen<EnrollReadyWindow>());
    }
}
