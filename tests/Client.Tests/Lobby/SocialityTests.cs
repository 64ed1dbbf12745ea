/*
 * Checks the window for friends, the search for players, the wording of absence and the window for
 * reports. The first tests write rows into the player's records, as the server would, and read
 * what the window or NetAttentionPlayerInfo makes of them. Two records work together:
 * sociality_rec says how somebody is related to the player, attention_rec what he is doing. The
 * constructor enters the lobby, waits for the main window and only then adds these records, so the
 * helpers can rely on their columns.
 */
using Skarn.Net;
using Skarn.Platform;

namespace Skarn.Client.Tests;

public sealed class SocialityTests : IDisposable
{
    readonly TestClient _client = new();
    readonly TestLobby _lobby = new();

    public SocialityTests()
    {
        foreach (var bundle in (string[])["scenes/lobby", "windows/mainwindow", "windows/socialitywindow", "windows/reportwindow"]) _client.AddBuilt(bundle);
        _client.AddMessageBox();
        _client.AddWindow<PopInfoWindow>("<Node><Rect /><Node id='toast'><Label /></Node><PopItemControl template='#toast' /><PopInfoWindow /></Node>");
        _client.LoadTexts("MemberCounter={0}/{1}\nYearsAndMonths={0} y {1} mo\nYears={0} y\nMonths={0} mo\nDays={0} d\nHours={0} h\nMinutes={0} min");
        _lobby.Enter();
        _client.StepUntil(static () => WindowDatabase.GetWindow<MainWindow>() is { IsShow: true });
        var player = TestLobby.Player;
        player.AddRecord(PlayerRec.sociality_rec, [VarType.String, VarType.Int32, VarType.String, VarType.Double, VarType.String, VarType.Boolean], true, true);
        player.AddRecord(PlayerRec.send_friendpoint_rec, [VarType.String], true, true);
        player.AddRecord(PlayerRec.sociality_inviter_rec, [VarType.String], true, true);
        player.AddRecord(
            PlayerRec.attention_rec, [VarType.String, VarType.String, VarType.String, .. Enumerable.Repeat(VarType.Int32, 6), VarType.Double, VarType.Boolean], true, true);
    }

    public void Dispose()
    {
        _client.Dispose();
        _lobby.Dispose();
    }

    /// <summary>
    /// The cells must follow the column types given in the constructor: three strings, six
    /// integers, a double and a boolean. The name begins with a tag, so that the tests also see
    /// that names cannot bring markup into the window.
    /// </summary>
    static void Watch(string uid, PlayerState state, bool isBlocked = false) =>
        TestLobby.Player.AddRecordRow(PlayerRec.attention_rec, -1, VarList.Of(uid, $"<b>{uid}", "", 1, 5, 0, 0, 0, (int)state, 46000.0, isBlocked));

    /// <summary>
    /// Time is a date in OLE form, where the whole part counts days and the fraction is the time of
    /// day.
    /// </summary>
    static void Relate(string uid, SocialityGroup group, double time = 46000, string snapshot = "") =>
        TestLobby.Player.AddRecordRow(PlayerRec.sociality_rec, -1, VarList.Of(uid, (int)group, "", time, snapshot, false));

    static void Change(string record, string uid, Enum column, VarData value)
    {
        var player = TestLobby.Player;
        // The row is looked up by uid at each call, since the uid is the first cell in both
        // records. Converting the enum here lets the columns of either record be passed.
        player.UpdateRecordGrid(record, player.FindRecordRow(record, 0, uid), Convert.ToInt32(column), value);
    }

    static SocialityWindow Window => WindowDatabase.GetWindow<SocialityWindow>()!;

    /// <summary>As it stands in the window from top to bottom.</summary>
    static string Shown
    {
        get
        {
            var page = Window.Node.GetBelow<SocialityMemberPage>()!;
            // Sorting by sibling index gives the order on the screen, whatever the order within
            // viewItemList.
            var rows = page.memberListView.viewItemList.OrderBy(static item => item.Node.SiblingIndex).Cast<SocialityPlayerListViewItem>();
            return $"{page.memberCounterText!.text} {string.Join(' ', rows.Select(static row => row.nameText!.text))}";
        }
    }

    [Fact]
    public void Who_is_here_comes_first_and_moves_when_that_changes()
    {
        foreach (var (uid, state) in ((string, PlayerState)[])[("away", PlayerState.offline), ("old", PlayerState.online), ("new", PlayerState.online), ("busy", PlayerState.inbattle), ("met", PlayerState.online)])
        {
            Watch(uid, state);
            Relate(uid, uid == "met" ? SocialityGroup.stranger : SocialityGroup.friends, time: uid == "new" ? 46001 : 46000);
        }
        WindowDatabase.ShowWindow<SocialityWindow>();
        _client.StepUntil(static () => WindowDatabase.GetWindow<SocialityWindow>() is { IsShow: true });
        // Online comes before in battle, and that before offline. Somebody in battle counts as
        // present, which makes 3 of 4. The later time, 46001, puts "new" before "old", and the
        // stranger "met" is left out.
        Assert.Equal("3/4 ‹b>new ‹b>old ‹b>busy ‹b>away", Shown);

        Change(PlayerRec.attention_rec, "new", AttentionRecColumn.state, (int)PlayerState.offline);
        // Among those who are away the later time does not help "new", who now stands behind
        // "away".
        Assert.Equal("2/4 ‹b>old ‹b>busy ‹b>away ‹b>new", Shown);

        Change(PlayerRec.sociality_rec, "met", SocialityRecColumn.group, (int)SocialityGroup.friends);
        // Becoming a friend raises both numbers, from 2/4 to 3/5.
        Assert.Equal("3/5 ‹b>old ‹b>met ‹b>busy ‹b>away ‹b>new", Shown);

        Change(PlayerRec.sociality_rec, "busy", SocialityRecColumn.group, (int)SocialityGroup.blackList);
        Assert.Equal("2/4 ‹b>old ‹b>met ‹b>away ‹b>new", Shown);

        // The page with index 3 lists the blocked players, with a counter of its own.
        Window.pageContainer.currentPageIndex = 3;
        Assert.Equal("1/1 ‹b>busy", Shown);
    }

    [Fact]
    public void Who_blocks_the_player_seems_to_be_away_since_then()
    {
        Watch("former", PlayerState.online, isBlocked: true);
        // The snapshot gives name, level and time of logout as its first, third and last values.
        // They win over the live row, which says online and has another name.
        Relate("former", SocialityGroup.friends, snapshot: "Former,3,7,1,2,45000.5");
        Watch("stranger", PlayerState.online, isBlocked: true);

        var (former, stranger) = (NetAttentionPlayerInfo.Instance.GetPlayerInfo("former")!, NetAttentionPlayerInfo.Instance.GetPlayerInfo("stranger")!);
        Assert.Equal(("Former", 7, PlayerState.offline, DateTime.FromOADate(45000.5)), (former.name, former.level, former.state, former.logoutTime));
        // Without a relation there is no snapshot to fall back on, so the live state stays.
        Assert.Equal(PlayerState.online, stranger.state);
    }

    [Fact]
    public void Who_is_looked_for_too_soon_is_looked_for_a_little_later()
    {
        using var web = new TestWebApi(_client);
        web.Answers["SearchPlayer"] = """{ "res": 0, "uids": [] }""";
        WindowDatabase.ShowWindow<SocialityWindow>();
        _client.StepUntil(static () => WindowDatabase.GetWindow<SocialityWindow>() is { IsShow: true });
        Window.pageContainer.currentPageIndex = 1;
        // Opening the page sends a first search by itself, which makes the next one come too soon.
        _client.WaitFor(() => web.Asked.Length == 1);

        var field = Window.Node.GetBelow<SocialityInvitePage>()!.searchInput;
        field.Activate();
        field.text = "ann";
        // The key stays down for one step, so that the client sees it pressed before it is
        // released.
        InputFeed.KeyDown(Key.Enter);
        _client.Step();
        InputFeed.KeyUp(Key.Enter);
        // What he writes meanwhile is for the next search.
        field.text = "";
        Assert.Single(web.Asked);
        _client.Step(3);
        _client.StepUntil(() => web.Asked.Length == 2);
        // In a form "%25" stands for a percent sign, so the search is for "ann%". The field was
        // emptied before this was sent, which proves that the text was taken when Enter was
        // pressed.
        Assert.Contains("pattern=ann%25", web.Asked[1].Body);
    }

    /// <summary>
    /// Years, months and days go down: 380 days are a year and 15 days, too few for a month, and
    /// 29.9 become 29. Hours and minutes go up and may reach the next unit: 0.99 days are 23.76
    /// hours, thus 24, thus 1 d, and 59.5 minutes become 1 h. The least is one minute, also for
    /// negative spans.
    /// </summary>
    [Theory]
    [InlineData(400, "1 y 1 mo")]
    [InlineData(380, "1 y")]
    [InlineData(29.9, "29 d")]
    [InlineData(0.99, "1 d")]
    [InlineData(1.5 / 24, "2 h")]
    [InlineData(59.5 / 1440, "1 h")]
    [InlineData(-1, "1 min")]         // clocks differ
    public void Absence_is_told_in_the_largest_unit(double days, string text) => Assert.Equal(text, SocialityData.GetTimeString(TimeSpan.FromDays(days)));

    [Fact]
    public void Absence_counts_by_the_clock_of_the_server()
    {
        TimeUtility.ServerTime = static () => DateTime.FromOADate(46000).AddMinutes(4.5);
        // The server's clock is 4.5 minutes ahead of the login, and that goes up to 5.
        Assert.Equal("5 min", SocialityData.GetLastLoginTimeString(DateTime.FromOADate(46000)));
    }

    [Fact]
    public void Report_gives_up_to_three_reasons_or_own_words()
    {
        var answers = new List<(bool, string)>();
        ReportWindow.Ask("Ben", (isConfirmed, reason) => answers.Add((isConfirmed, reason)));
        _client.StepUntil(static () => WindowDatabase.GetWindow<ReportWindow>() is { IsShow: true });
        var window = WindowDatabase.GetWindow<ReportWindow>()!;
        var toggles = window.optionItems.Select(static item => item.optionToggle).ToList();

        foreach (var chosen in toggles[..3]) chosen.isOn = true;
        // With three chosen the other four are locked, while the chosen ones stay free so that
        // they can be taken back.
        Assert.Equal([true, true, true, false, false, false, false], toggles.Select(static toggle => toggle.interactable));
        toggles[1].isOn = false;
        Assert.All(toggles, static toggle => Assert.True(toggle.interactable));

        window.customToggle.isOn = true;
        // Toggles 0 and 2 were still on. Choosing own words clears the ready reasons.
        Assert.Single(toggles, static toggle => toggle.isOn);
        Assert.True(window.inputField.isFocused);
        _client.Tap(window.okButton.Node);
        Assert.Empty(answers);                          // without a word
        window.customToggle.isOn = false;
        toggles[0].isOn = toggles[2].isOn = true;
        _client.Tap(window.okButton.Node);
        // The reasons are joined by a bar in the order of the list. A single entry also proves
        // that the earlier tap on OK gave no answer.
        Assert.Equal([(true, $"{window.optionItems[0].optionText.text}|{window.optionItems[2].optionText.text}")], answers);
    }
}
