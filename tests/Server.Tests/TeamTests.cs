/*
 * Plays teams against a real server held by TestGame: clients create a team, invite, answer, queue
 * and confirm, and the tests read the outcome from the clients' copies of the server's records and
 * from the lines they heard. Say and Queue just send; the server reads when _game.Until or
 * _game.Advance updates it, so a wait must stand between a message and whatever depends on it.
 * Create, Join and UntilFound bundle the usual sequences with their waits. The last test needs no
 * conversation and asks BattleKind.Pack directly.
 */
namespace Skarn.Server.Tests;

/// <summary>Teams, the queue that keeps them together, and what players say to it.</summary>
public sealed class TeamTests : IDisposable
{
    // Two camps of three: a team may fill one.
    readonly TestGame _game = new(confirmTime: 10, kind: new(BattleType.VantriCamp, Groups: 2, GroupPlayers: 3)
    {
        Scene = "Island",
        BattleTime = 40,
        LeastTime = 1,
    });

    public void Dispose() => _game.Dispose();

    static void Say(TestPlayer player, params VarData[] args) => player.Custom(ClientCustom.team, args);

    /// <summary>
    /// Counts the player's own copy of the record, which trails the server until a wait has let the
    /// change arrive.
    /// </summary>
    static int Members(TestPlayer player) => player.Me!.GetRecordRows(PlayerRec.team_rec);

    static string Text(TestPlayer player, string attribute) => (string)player.Me!.QueryAttr(attribute);

    static void Queue(TestPlayer player, params VarData[] args) => player.Custom(ClientCustom.queue, args);

    /// <summary>
    /// The wait is over at once for a player who still has a team, so the old teamUid must be gone
    /// before he creates another.
    /// </summary>
    void Create(TestPlayer player)
    {
        Say(player, "create", "VantriCamp");
        _game.Until(() => Text(player, PlayerAttr.teamUid) != "");
    }

    /// <summary>
    /// The invitation must have arrived before the player answers, and he must be a member before
    /// he can be ready. Answer 6 accepts, 5 refuses. The last wait finds his row by column 0 in the
    /// captain's copy and reads his readiness in column 1, so the captain's client knows of it when
    /// this returns.
    /// </summary>
    void Join(TestPlayer captain, string captainName, TestPlayer player, string name)
    {
        Say(captain, "invite", name);
        _game.Until(() => player.Heard.Exists(heard => heard.StartsWith($"teamInvite VantriCamp,{captainName},")));
        Say(player, "response", captainName, "VantriCamp", 6);
        _game.Until(() => Text(player, PlayerAttr.teamUid) != "");
        Say(player, "ready", true);
        _game.Until(() => (bool)captain.Me!.QueryRecordGridValue(PlayerRec.team_rec, captain.Me.FindRecordRow(PlayerRec.team_rec, 0, name), 1));
    }

    /// <summary>
    /// Ten seconds pass in one step, after which the queue fills places that lack people with
    /// computer players. The players must be matching already.
    /// </summary>
    void UntilFound(params TestPlayer[] players)
    {
        _game.Advance(10_000);
        _game.Until(() => players.All(player => player.QueueState == QueueState.confirm));
    }

    [Fact]
    public void A_team_fights_in_one_camp_and_comes_together_again()
    {
        var (anna, ben, carl) = (_game.Enter("anna"), _game.Enter("ben"), _game.Enter("carl"));
        // He is the first, and would split the team if all were dealt out in turn.
        Queue(carl, "queue", "VantriCamp");
        _game.Until(() => carl.QueueState == QueueState.matching);
        Create(anna);
        Join(anna, "anna", ben, "ben");
        Queue(ben, "queue", "VantriCamp");      // only the captain may
        Queue(anna, "queue", "VantriCamp");
        _game.Until(() => anna.QueueState == QueueState.matching && ben.QueueState == QueueState.matching);

        UntilFound(anna, ben, carl);
        Assert.Equal(6, anna.Me!.GetRecordRows(PlayerRec.queue_confirm_rec));
        Queue(anna, "confirm");
        Queue(ben, "confirm");
        // Column 5 holds the confirmations. The battle has 2 * 3 = 6 places, and the three
        // computer players need nobody to confirm for them: with anna and ben that makes 5, and
        // carl is missing. The room must not open before he answers.
        _game.Until(() => anna.Me.QueryRecordColValues(PlayerRec.queue_confirm_rec, 5)!.Count(ready => (bool)ready) == 5);
        Assert.Null(anna.Room);
        Queue(carl, "confirm");
        _game.Until(() => anna.Room != null && ben.Room != null && carl.Room != null);
        Assert.Equal("", Text(anna, PlayerAttr.teamUid));
        // TestPlayer writes a space between a custom message and its arguments, so the text ends
        // with one when there are none.
        Assert.Contains("macthSuccess ", anna.Heard);
        Assert.Equal(anna.Cell("anna", BattleRecColumn.group), anna.Cell("ben", BattleRecColumn.group));
        Assert.NotEqual(anna.Cell("anna", BattleRecColumn.group), anna.Cell("carl", BattleRecColumn.group));

        anna.Net.Sender.leaveBattle();
        ben.Net.Sender.leaveBattle();
        _game.Until(() => anna.Room == null && ben.Room == null);
        // Ben asks first and becomes captain. Anna's create founds no second team but takes her
        // back to his, hence the equal uids.
        Create(ben);
        Create(anna);
        Assert.Equal(Text(ben, PlayerAttr.teamUid), Text(anna, PlayerAttr.teamUid));
        Assert.Equal("ben", Text(anna, PlayerAttr.teamCaptain));
    }

    /// <summary>
    /// Confirming does not help anna: her team leaves the queue as a whole, yet stays a team. Carl
    /// confirmed too and is offered another battle without them.
    /// </summary>
    [Fact]
    public void Who_does_not_confirm_leaves_with_his_team_and_the_others_wait_on()
    {
        var (anna, ben, carl) = (_game.Enter("anna"), _game.Enter("ben"), _game.Enter("carl"));
        Create(anna);
        Join(anna, "anna", ben, "ben");
        Queue(anna, "queue", "VantriCamp");
        Queue(carl, "queue", "VantriCamp");
        _game.Until(() => anna.QueueState == QueueState.matching && carl.QueueState == QueueState.matching);
        UntilFound(anna, ben, carl);
        ben.Net.Sender.Idle();      // he is there, but does not answer
        Queue(anna, "confirm");
        Queue(carl, "confirm");
        // Anna, carl and three computer players make 5. Both answers must have been read before
        // the 10 seconds of confirmTime run out below.
        _game.Until(() => anna.Me!.QueryRecordColValues(PlayerRec.queue_confirm_rec, 5)!.Count(ready => (bool)ready) == 5);

        _game.Advance(10_000);
        _game.Until(() => anna.QueueState == QueueState.none && ben.QueueState == QueueState.none);
        Assert.Equal(2, Members(anna));
        // He has waited long enough, and is found a battle at once.
        _game.Until(() => carl.QueueState == QueueState.confirm && carl.Me!.QueryRecordColValues(PlayerRec.queue_confirm_rec, 1)!.TrueForAll(uid => (string)uid != "anna"));
    }

    /// <summary>
    /// When anna goes, the other two stop queueing but remain a team, and ben, who joined before
    /// carl, becomes captain. Even ben alone still counts as a team.
    /// </summary>
    [Fact]
    public void A_team_outlives_its_captain_and_leaves_the_queue_with_who_goes()
    {
        var (anna, ben, carl) = (_game.Enter("anna"), _game.Enter("ben"), _game.Enter("carl"));
        Create(anna);
        Join(anna, "anna", ben, "ben");
        Join(anna, "anna", carl, "carl");
        Queue(anna, "queue", "VantriCamp");
        _game.Until(() => carl.QueueState == QueueState.matching);

        anna.Net.Disconnect();      // closes the game
        _game.Until(() => ben.QueueState == QueueState.none && carl.QueueState == QueueState.none && Members(carl) == 2);
        _game.Until(() => Text(carl, PlayerAttr.teamCaptain) == "ben");

        Say(carl, "kick", "ben");   // not his right
        Say(ben, "kick", "carl");
        _game.Until(() => Text(carl, PlayerAttr.teamUid) == "" && Members(carl) == 0 && Members(ben) == 1);
        Assert.NotEqual("", Text(ben, PlayerAttr.teamUid));
        _game.Until(() => carl.Heard.Contains("teamKicked"));
    }

    /// <summary>
    /// The test sends nothing for ben during 8 + 8 = 16 seconds, while anna speaks after the first
    /// 8. Both are members then; after the second 8 he is dropped and she stays.
    /// </summary>
    [Fact]
    public void A_team_does_not_wait_for_somebody_whose_game_was_killed()
    {
        var (anna, ben) = (_game.Enter("anna"), _game.Enter("ben"));
        Create(anna);
        Join(anna, "anna", ben, "ben");
        _game.Advance(8_000);
        Say(anna, "ready", true);
        _game.Until(() => (bool)anna.Me!.QueryRecordGridValue(PlayerRec.team_rec, 0, 1));
        Assert.Equal(2, Members(anna));
        _game.Advance(8_000);
        _game.Until(() => Members(anna) == 1);
    }

    [Fact]
    public void Nobody_gets_into_a_team_uninvited_or_is_asked_again_after_refusing()
    {
        var (anna, ben) = (_game.Enter("anna"), _game.Enter("ben"));
        Create(anna);
        // Nobody has invited him yet, so this acceptance must come to nothing, as the empty
        // teamUid below shows.
        Say(ben, "response", "anna", "VantriCamp", 6);
        Say(anna, "invite", "nobody");
        _game.Until(() => anna.Heard.Contains("ResponseInvite nobody,False"));
        Say(anna, "invite", "ben");
        _game.Until(() => ben.Heard.Exists(heard => heard.StartsWith("teamInvite")));
        Assert.Equal("", Text(ben, PlayerAttr.teamUid));
        Say(ben, "response", "anna", "VantriCamp", 5);
        _game.Until(() => anna.Heard.Contains("IgnoreInvite ben,ben"));
        // Now the server answers in ben's place: anna hears the refusal a second time, and ben has
        // still heard one invitation.
        Say(anna, "invite", "ben");
        _game.Until(() => anna.Heard.Count(heard => heard == "IgnoreInvite ben,ben") == 2);
        Assert.Single(ben.Heard, heard => heard.StartsWith("teamInvite"));
    }

    /// <summary>
    /// The first invitation stays unanswered. After anna's return ben is asked again, and his
    /// answer takes him into the team she has now.
    /// </summary>
    [Fact]
    public void Who_comes_back_invites_into_his_new_team()
    {
        var (anna, ben) = (_game.Enter("anna"), _game.Enter("ben"));
        Create(anna);
        Say(anna, "invite", "ben");
        _game.Until(() => ben.Heard.Exists(heard => heard.StartsWith("teamInvite")));
        _game.Players.Remove(anna);
        anna.Net.Disconnect();
        anna = _game.Enter("anna");
        Create(anna);
        Say(anna, "invite", "ben");
        _game.Until(() => ben.Heard.Count(heard => heard.StartsWith("teamInvite")) == 2);
        Say(ben, "response", "anna", "VantriCamp", 6);
        _game.Until(() => Members(anna) == 2);
    }

    /// <summary>Each of them would open a window.</summary>
    [Fact]
    public void Nobody_is_invited_without_end()
    {
        // Of 20 invitations 3 reach ben, and anna is told sendChatCD. That does not keep her from
        // inviting carl.
        var (anna, ben, carl) = (_game.Enter("anna"), _game.Enter("ben"), _game.Enter("carl"));
        for (var attempt = 0; attempt < 20; attempt++)
        {
            Create(anna);
            Say(anna, "invite", "ben");
            Say(anna, "leave");
            _game.Until(() => Text(anna, PlayerAttr.teamUid) == "");
        }
        Create(anna);
        Say(anna, "invite", "carl");
        // Carl's invitation was sent after those to ben, so when it arrives the server has dealt
        // with them and the count below is final.
        _game.Until(() => Invitations(carl) == 1 && anna.Heard.Contains("sendChatCD"));
        Assert.Equal(3, Invitations(ben));
        // He has the last one still before him.
        Say(ben, "response", "anna", "VantriCamp", 6);
        // That invitation belonged to a team anna has left since, and accepting it does not bring
        // him into her present one.
        _game.Until(() => ben.Heard.Contains("teamHasNoPlace"));

        // So long a silence has ended her team.
        _game.Advance(30_000);
        _game.Until(() => Text(anna, PlayerAttr.teamUid) == "");
        Create(anna);
        Say(anna, "invite", "ben");
        _game.Until(() => Invitations(ben) == 4);

        static int Invitations(TestPlayer player) => player.Heard.Count(heard => heard.StartsWith("teamInvite"));
    }

    /// <summary>
    /// Ben has the older game in each case, and the text tells him what would help. Program
    /// versions compare by number: 1.9.0 is older than 1.10.0, though as text it would sort after
    /// it. An older program outweighs newer content: with content 4 against 3 ben must still
    /// reinstall.
    /// </summary>
    [Theory]
    [InlineData(3, "", 2, "", "teamOwnVersionOld")]
    [InlineData(3, "", 1, "", "NeedReInstallApp")]                  // the first program does not know the other text
    [InlineData(3, "1.10.0", 2, "1.10.0", "teamOwnVersionOld")]
    [InlineData(3, "1.10.0", 3, "", "NeedReInstallApp")]            // no login brings him another program
    [InlineData(3, "1.10.0", 4, "1.9.0", "NeedReInstallApp")]       // the newer content does not help him
    public void Friends_with_different_games_learn_whose_is_the_older(int newContent, string newProgram, int oldContent, string oldProgram, string text)
    {
        var (anna, ben) = (_game.Connect("anna", resVersion: newContent, program: newProgram), _game.Connect("ben", resVersion: oldContent, program: oldProgram));
        _game.Until(() => anna.Me != null && ben.Me != null);
        Create(anna);
        Say(anna, "invite", "ben");
        _game.Until(() => anna.Heard.Contains("teamFriendVersionOld") && ben.Heard.Contains(text));
        Assert.Contains("ResponseInvite ben,False", anna.Heard);
        Assert.DoesNotContain(ben.Heard, heard => heard.StartsWith("teamInvite"));
    }

    [Fact]
    public void A_computer_friend_joins_fights_in_the_same_camp_and_is_praised()
    {
        var anna = _game.Enter("anna");
        Create(anna);
        Say(anna, "invite", "pal_1");
        // The friend answers after some time on the game's clock, so the clock has to run during
        // this wait. Row 0 is anna's, row 1 the friend's.
        _game.AdvanceUntil(() => Members(anna) == 2 && (bool)anna.Me!.QueryRecordGridValue(PlayerRec.team_rec, 1, 1));
        var name = anna.Me!.QueryRecordGridValue(PlayerRec.team_rec, 1, 2);
        Queue(anna, "queue", "VantriCamp");
        _game.Until(() => anna.QueueState == QueueState.matching);
        UntilFound(anna);
        Queue(anna, "confirm");
        _game.Until(() => anna.State == BattleState.selectHero);
        var row = anna.Room!.FindRecordRow(RoomRec.battle_ai_rec, (int)BattleRecColumn.name, name);
        Assert.Equal(anna.Cell(BattleRecColumn.group), anna.Room.QueryRecordGridValue(RoomRec.battle_ai_rec, row, (int)BattleRecColumn.group));

        _game.Begin(anna);
        var uid = (string)anna.Room.QueryRecordGridValue(RoomRec.battle_ai_rec, row, (int)BattleRecColumn.uid);
        // A computer player who is not the friend: the one in row 0, or in row 1 if the friend has
        // row 0 himself.
        var stranger = (string)anna.Room.QueryRecordGridValue(RoomRec.battle_ai_rec, row == 0 ? 1 : 0, (int)BattleRecColumn.uid);
        anna.Custom(ClientCustom.sociality, "invite", stranger);
        anna.Custom(ClientCustom.sociality, "invite", uid);
        _game.Until(() => anna.Heard.Contains("socialityInvite pal_1"));
        Assert.Single(anna.Heard, "socialityNoPerson");
        // Of these five the repeated praise, her own and the one for nobody add no row. That
        // leaves the friend and the computer player in row 0: 2 rows, or 1 if they are the same.
        anna.Net.Sender.praise(uid);
        anna.Net.Sender.praise(uid);
        anna.Net.Sender.praise("anna");
        anna.Net.Sender.praise("nobody");
        anna.Net.Sender.praise((string)anna.Room.QueryRecordGridValue(RoomRec.battle_ai_rec, 0, (int)BattleRecColumn.uid));
        _game.Until(() => anna.Room.GetRecordRows(RoomRec.battle_praise_rec) >= (row == 0 ? 1 : 2));
        Assert.Equal(row == 0 ? 1 : 2, anna.Room.GetRecordRows(RoomRec.battle_praise_rec));
        using var accounts = _game.OpenAccounts();
        using var praises = accounts.CreateCommand();
        praises.CommandText = "select json_extract(state, '$.Attributes.bePraisedTimes') from accounts where uid = 'pal_1'";
        // SQLite hands integers over as long, hence 1L. Two praises from the same player have
        // raised the count by one.
        _game.Until(() => praises.ExecuteScalar() is 1L);
    }

    /// <summary>
    /// The result gives a camp for each team in the order of the sizes, or null when no division
    /// fits. 2 2 3 3 puts 2 + 3 into both camps. 3 3 3 needs just 9 of 10 places but fails, since
    /// two threes exceed 5; 3 3 2 2 1 fails because it makes 11.
    /// </summary>
    [Theory]
    [InlineData("2 2 3 3", "0 1 0 1")]      // three and two in each camp, whoever came first
    [InlineData("3 3 3", null)]
    [InlineData("1 1 1 1 3 3", "0 1 0 1 0 1")]
    [InlineData("3 3 2 2 1", null)]
    public void Teams_are_packed_whole(string sizes, string? groups)
    {
        var packed = new BattleKind(BattleType.VantriCamp, 2, 5).Pack([.. sizes.Split(' ').Select(int.Parse)]);
        Assert.Equal(groups, packed == null ? null : string.Join(' ', packed));
    }
}
