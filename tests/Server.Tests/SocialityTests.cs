using System.Text.Json;

namespace Skarn.Server.Tests;

/// <summary>Whom players know, and what they see of each other.</summary>
public sealed class SocialityTests : IDisposable
{
    readonly TestGame _game = new();
    readonly TestPlayer _anna, _ben;

    public SocialityTests() => (_anna, _ben) = (_game.Enter("anna"), _game.Enter("ben"));

    public void Dispose() => _game.Dispose();

    static void Ask(TestPlayer player, params VarData[] request) => player.Custom(ClientCustom.sociality, request);

    static int RowOf(TestPlayer player, string record, string uid) => player.Me!.FindRecordRow(record, 0, uid);

    static VarData Relation(TestPlayer player, string uid, SocialityRecColumn column) =>
        player.Me!.QueryRecordGridValue(PlayerRec.sociality_rec, RowOf(player, PlayerRec.sociality_rec, uid), (int)column);

    static SocialityGroup GroupOf(TestPlayer player, string uid) =>
        RowOf(player, PlayerRec.sociality_rec, uid) < 0 ? SocialityGroup.none : (SocialityGroup)(int)Relation(player, uid, SocialityRecColumn.group);

    static VarData Seen(TestPlayer player, string uid, AttentionRecColumn column) =>
        player.Me!.QueryRecordGridValue(PlayerRec.attention_rec, RowOf(player, PlayerRec.attention_rec, uid), (int)column);

    void Befriend()
    {
        Ask(_anna, "invite", "ben", 0, "");
        _game.Until(() => RowOf(_ben, PlayerRec.sociality_inviter_rec, "anna") >= 0);
        // The client shows who asks.
        Assert.Equal("anna", (string)Seen(_ben, "anna", AttentionRecColumn.name));
        Ask(_ben, "response", "anna", "yes");
        _game.Until(() => GroupOf(_anna, "ben") == SocialityGroup.friends && GroupOf(_ben, "anna") == SocialityGroup.friends);
        Assert.Equal(0, _ben.Me!.GetRecordRows(PlayerRec.sociality_inviter_rec));
    }

    void CloseBen()
    {
        _game.Leave(_ben);
        _game.Advance(1000);
    }

    void UntilBenIs(PlayerState state) => _game.AdvanceUntil(() => (PlayerState)(int)Seen(_anna, "ben", AttentionRecColumn.state) == state);

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Nobody_is_in_a_battle_that_has_ended_without_him(bool seesResult)
    {
        Befriend();
        _game.Fight(_anna, _ben);
        if (!seesResult) CloseBen();
        _anna.Net.Sender.frameResult(new BattleResult { battleType = _game.Kind.Name }.ToJson());
        _game.PlayToEnd(_anna);
        if (seesResult) CloseBen();
        UntilBenIs(PlayerState.offline);
        Assert.Null(_game.Enter("ben").Room);
        UntilBenIs(PlayerState.online);
    }

    [Fact]
    public void Friends_see_where_the_other_is_and_part_on_both_sides()
    {
        Befriend();
        _ben.Custom(ClientCustom.queue, "queue", _game.Kind.Name);
        _game.Until(() => _ben.QueueState == QueueState.matching);
        _game.Advance(1000);
        _game.Until(() => (PlayerState)(int)Seen(_anna, "ben", AttentionRecColumn.state) == PlayerState.inqueue);

        CloseBen();
        UntilBenIs(PlayerState.offline);

        // Also from who is away.
        Ask(_anna, "remove", "ben");
        _game.Until(() => GroupOf(_anna, "ben") == SocialityGroup.none);
        var again = _game.Enter("ben");
        Assert.Equal(SocialityGroup.none, GroupOf(again, "anna"));
    }

    [Fact]
    public void Who_is_blocked_keeps_a_friend_who_seems_to_be_away()
    {
        Befriend();
        var hasSnapshot = false;
        _anna.Me!.AddRecordCallback(PlayerRec.attention_rec, _ => hasSnapshot = (string)Relation(_anna, "ben", SocialityRecColumn.otherInfo) != "");
        Ask(_ben, "blackList", "anna");
        _game.Until(() => GroupOf(_ben, "anna") == SocialityGroup.blackList && (bool)Seen(_anna, "ben", AttentionRecColumn.inOtherBlackList));
        Assert.Equal(SocialityGroup.friends, GroupOf(_anna, "ben"));
        Assert.True(hasSnapshot);

        // He hears nothing of her, and she not that he has blocked her.
        Ask(_anna, "sendFriendPoint", "ben");
        _game.Until(() => RowOf(_anna, PlayerRec.send_friendpoint_rec, "ben") >= 0);
        Assert.False((bool)Relation(_ben, "anna", SocialityRecColumn.friendpoint));

        Ask(_ben, "remove", "anna");
        _game.Until(() => GroupOf(_anna, "ben") == SocialityGroup.none && !(bool)Seen(_anna, "ben", AttentionRecColumn.inOtherBlackList));
    }

    [Fact]
    public void Points_are_sent_once_a_day_and_taken_once()
    {
        Befriend();
        var gold = (long)_ben.Me!.QueryAttr(CapitalName.gold);
        for (var day = 1; day <= 2; day++)
        {
            Ask(_anna, "sendFriendPoint", "ben");
            Ask(_anna, "sendFriendPoint", "ben");
            _game.Until(() => (bool)Relation(_ben, "anna", SocialityRecColumn.friendpoint));
            Ask(_ben, "getFriendPoint", "anna");
            Ask(_ben, "getFriendPoint", "anna");
            _game.Until(() => _ben.Heard.Count(static heard => heard == "friendPointsTaken") == day);
            Assert.Equal(gold + 5 * day, (long)_ben.Me.QueryAttr(CapitalName.gold));
            _game.Date = _game.Date.AddDays(1);
            _game.Until(() => _anna.Me!.GetRecordRows(PlayerRec.send_friendpoint_rec) == 0);
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Somebody_who_plays_alone_has_friends_too(bool isDiskFull)
    {
        var friend = JsonSerializer.Deserialize<string[]>(Search(""))![0];
        Ask(_anna, "invite", friend, 0, "");
        _game.Until(() => _anna.Heard.Contains($"socialityInvite {TestPlayer.List(friend)}"));
        Assert.Equal(SocialityGroup.none, GroupOf(_anna, friend));
        using (isDiskFull ? _game.FillDisk(_anna) : null) _game.Advance(3000);
        _game.Until(() => GroupOf(_anna, friend) == SocialityGroup.friends);
        Assert.Equal(PlayerState.online, (PlayerState)(int)Seen(_anna, friend, AttentionRecColumn.state));

        // Nobody else can be that friend.
        var thief = _game.Connect(friend);
        _game.Until(() => thief.Heard.Contains("EntryGameFailed"));
    }

    [Theory]
    [InlineData("An%", "anna")]
    [InlineData("ben", "ben")]
    [InlineData("nn%", "")]
    [InlineData("%%", "")]
    [InlineData("a' OR 1=1 --%", "")]
    public void Players_are_found_by_the_beginning_of_their_names(string pattern, string found)
    {
        // Names can be looked up once they are stored.
        Assert.Equal(found, string.Join(',', JsonSerializer.Deserialize<string[]>(Search(pattern))!));
    }

    [Fact]
    public void After_the_last_proposals_come_the_first_again()
    {
        var first = Search("");
        Assert.NotEqual("[]", first);
        Assert.Equal(first, Search("", page: 1));
        string[] pages = [Search("", 0, 2), Search("", 1, 2)];
        Assert.NotEqual(pages[0], pages[1]);
        Assert.Contains(Search("", 7, 2), Enumerable.Range(0, 7).Select(page => Search("", page, 2)));
    }

    string Search(string pattern, int page = 0, int size = 10)
    {
        var answer = new TestDevice(_game, "phone").Ask("SearchPlayer", ("district", "1"), ("pattern", pattern), ("pageSize", $"{size}"), ("curPage", $"{page}"));
        return answer.GetProperty("uids").GetRawText();
    }

    [Fact]
    public void Only_players_who_are_here_report_others_and_not_without_end()
    {
        var device = new TestDevice(_game, "phone");
        Assert.NotEqual(0, Report("nobody"));
        var kept = 0;
        while (kept < 100 && Report("anna") == 0) kept++;
        Assert.InRange(kept, 1, 20);
        _game.Restart();
        Assert.Equal(kept, Directory.GetFiles(_game.Folder, "report-*", SearchOption.AllDirectories).Length);

        int Report(string from) =>
            device.Ask("Report", ("district", "1"), ("reporter", from), ("bereporter", "ben"), ("battleUid", "1"), ("comment", "Cheats")).GetProperty("res").GetInt32();
    }
}
