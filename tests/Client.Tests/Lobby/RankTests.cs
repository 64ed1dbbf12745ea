/*
 * Checks the rank screens: the track of prizes for score, the celebration of a new rank, and the
 * lists of friends and of the world. The constructor enters the lobby and adds the table of taken
 * prizes. ShowHome then sets a score and waits for the main window, and Show opens one of the
 * others. Afterwards the tests change score and tables as the server would, and read the result
 * from the windows and from NetRankInfo.
 */
using Skarn.Net;
using Skarn.Platform;
using Rect = Skarn.Platform.Rect;

namespace Skarn.Client.Tests;

public sealed class RankTests : IDisposable
{
    readonly TestClient _client = new();
    readonly TestLobby _lobby = new();

    public RankTests()
    {
        foreach (var bundle in (string[])["scenes/lobby", "windows/mainwindow", "windows/rankrewardwindow", "windows/rankchangeanimewindow", "windows/ranklistwindow"]) _client.AddBuilt(bundle);
        _client.AddMessageBox();
        _client.LoadTexts("RankBiscuit1=Biscuit I\nRankBiscuit2=Biscuit II");
        _lobby.Enter();
        TestLobby.Player.AddRecord(PlayerRec.rank_score_reward_rec, [VarType.Int64], true, true);
        Set(PlayerAttr.name, "Ann");
    }

    public void Dispose()
    {
        _client.Dispose();
        _lobby.Dispose();
    }

    static void Set(string attribute, VarData value)
    {
        if (!TestLobby.Player.ExistsAttr(attribute)) TestLobby.Player.AddAttr(attribute, value.nType);
        TestLobby.Player.SetAttr(attribute, value);
    }

    /// <summary>
    /// The score is set before the main window is awaited, so that it counts as the starting rank
    /// and is not celebrated as a new one.
    /// </summary>
    void ShowHome(int score)
    {
        Set(PlayerAttr.rankScore, score);
        _client.StepUntil(static () => WindowDatabase.GetWindow<MainWindow>() is { IsShow: true });
        _client.Step(0.2f);
    }

    T Show<T>() where T : Window
    {
        WindowDatabase.ShowWindow<T>();
        _client.StepUntil(static () => WindowDatabase.GetWindow<T>() is { IsShow: true });
        // Gives the window time to lay out its content, on which the tests measure positions.
        _client.Step(0.2f);
        return WindowDatabase.GetWindow<T>()!;
    }

    [Fact]
    public void Track_begins_at_the_first_prize_that_waits_and_a_touch_takes_it()
    {
        // Bit n tells that the prize of section n was taken, here 0 to 6. The first one that waits
        // is therefore 7.
        const int taken = 0b111_1111;
        TestLobby.Player.AddRecordRow(PlayerRec.rank_score_reward_rec, -1, VarList.Of((long)taken));
        ShowHome(1240);
        var ranks = NetRankInfo.Instance;
        Assert.Equal([NetRankInfo.RewardStateHasGet, NetRankInfo.RewardStateCanGet, NetRankInfo.RewardStateLock], new[] { 6, 8, 9 }.Select(ranks.GetScoreSectionRewardState));

        var window = Show<RankRewardWindow>();
        var track = window.Node.GetBelow<ScrollView>()!;
        var place = track.Node.Get<Rect>()!;
        // Child 7 must begin at the left edge of the visible part, to within one unit.
        Assert.Equal(place.area.X, track.content!.Node.Children[7].Get<Rect>()!.BoundsIn(place).X, 1f);

        Button PrizeAt(int section) => track.content!.Node.Children[section].GetBelow<Button>()!;
        // 6 is already taken and 9 is still locked, so neither click may send anything; only 7
        // asks for its prize.
        PrizeAt(6).Click();
        PrizeAt(9).Click();
        PrizeAt(7).Click();
        _lobby.Until(() => _lobby.Heard.Exists(static heard => heard.StartsWith("ranking")));
        // Single fails if there is more than one ranking request, and otherwise returns it for the
        // comparison.
        Assert.EndsWith("getScoreReward,7", Assert.Single(_lobby.Heard, static heard => heard.StartsWith("ranking")));

        // Up to the next rank.
        Set(PlayerAttr.rankScore, 1300);
        // At 1240 this section was locked; 1300 opens it while the window stays open, and the
        // track moves on with the score.
        Assert.Equal(NetRankInfo.RewardStateCanGet, ranks.GetScoreSectionRewardState(9));
        _client.Step(0.2f);
        Assert.True(track.horizontalPosition > 8.9f / 18);

        // The last prize stands at the end.
        TestLobby.Player.UpdateRecordGrid(PlayerRec.rank_score_reward_rec, 0, 0, (long)0x1FFFF);
        Set(PlayerAttr.rankScore, 100_000);
        // The place where the track begins is chosen on opening, so the window is closed and shown
        // again.
        window.Close();
        _client.Step();
        track = Show<RankRewardWindow>().Node.GetBelow<ScrollView>()!;
        _client.Step();
        Assert.Equal(1, track.horizontalPosition, 0.01f);
    }

    [Fact]
    public void New_rank_is_celebrated_at_home_once()
    {
        ShowHome(90);
        // Merely coming home with a score is no new rank.
        Assert.Null(WindowDatabase.GetWindow<RankChangeAnimeWindow>());
        Set(PlayerAttr.rankScore, 110);
        _client.StepUntil(static () => WindowDatabase.GetWindow<RankChangeAnimeWindow>() is { IsShow: true });
        var window = WindowDatabase.GetWindow<RankChangeAnimeWindow>()!;
        Assert.Equal(("Biscuit I", "Biscuit II"), (window.lastRankText!.text, window.curRankText!.text));
        window.CloseBtn!.Click();
        _client.StepUntil(static () => !WindowDatabase.GetWindow<RankChangeAnimeWindow>());

        // Down and up within the rank.
        Set(PlayerAttr.rankScore, 100);
        Set(PlayerAttr.rankScore, 130);
        _client.Step(0.5f);
        Assert.Null(WindowDatabase.GetWindow<RankChangeAnimeWindow>());
    }

    [Fact]
    public void Player_stands_among_friends_and_in_the_world()
    {
        using var web = new TestWebApi(_client);
        // The answer must be ready before the window opens and asks for it. The player's own entry
        // gets his real account, by which he is recognised.
        web.Answers["QueryWorldRanking"] = """
            { "res": 0, "items": [{ "accUid": "", "name": "Computer", "icon": 3, "rank": 4, "score": 700 }, { "accUid": "me", "name": "Ann", "icon": 3, "rank": 0, "score": 90 }] }
            """.Replace("\"me\"", $"\"{NetManager.Instance.AccUid}\"");
        var player = TestLobby.Player;
        player.AddRecord(PlayerRec.sociality_rec, [VarType.String, VarType.Int32, VarType.String, VarType.Double, VarType.String, VarType.Boolean], true, true);
        player.AddRecord(
            PlayerRec.attention_rec, [VarType.String, VarType.String, VarType.String, .. Enumerable.Repeat(VarType.Int32, 6), VarType.Double, VarType.Boolean], true, true);
        // The score stands in one table and the friendship in the other, so a friend needs a row
        // in both. The lower score is added first to show that the list is sorted.
        foreach (var (uid, score) in ((string, int)[])[("low", 20), ("high", 800)])
        {
            player.AddRecordRow(PlayerRec.attention_rec, -1, VarList.Of(uid, uid, "", 1, 5, 0, score, 0, (int)PlayerState.online, 46000.0, false));
            player.AddRecordRow(PlayerRec.sociality_rec, -1, VarList.Of(uid, (int)SocialityGroup.friends, "", 46000.0, "", false));
        }
        ShowHome(90);
        var window = Show<RankListWindow>();
        window.playerPageContainer.currentPageIndex = 1;
        Assert.Equal(["1 high 800", "2 Ann 90", "3 low 20"], window.playerListView.viewItemList.Cast<RankListViewItem>().Select(Describe));
        Assert.Equal("2 Ann 90", Describe(window.myRankListViewItem));

        // The answer for the world must not come into this page.
        _client.StepUntil(static () => NetRankInfo.Instance.isQueryOver);
        _client.Step(0.2f);
        Assert.Equal(3, window.playerListView.viewItemList.Count);
        window.playerPageContainer.currentPageIndex = 0;
        var world = window.playerListView.viewItemList.Cast<RankListViewItem>().ToList();
        // The number in front is the place in the list: Computer is 1, although its "rank" field
        // is 4.
        Assert.Equal(["1 Computer 700", "2 Ann 90"], world.Select(Describe));
        // Neither a computer player nor oneself can be a friend.
        Assert.All(world, static row => Assert.False(row.inviteButton!.Node.Active));

        static string Describe(RankListViewItem row) => $"{row.orderNum!.text} {row.nameText!.text} {row.rankStateText!.text}";
    }
}
