/*
 * Follows achievements and worn titles through the lobby, from the player's data to the mark at
 * home, the rows of the window and the requests sent. The constructor enters the lobby, adds a
 * level and the record of taken rewards, and waits for the main window. The tests then change the
 * level or the record in the way the server would, and compare what the windows and
 * AchieveDatabase make of it. IsMarked and Rows look at the windows anew on each use, so they can
 * be asked again after every change.
 */
using Skarn.Net;
using Skarn.Platform;

namespace Skarn.Client.Tests;

/// <summary>With the game's own table: achievements 50 to 53 are reached with the levels 5, 10, 20 and 30.</summary>
public sealed class AchievementTests : IDisposable
{
    const string Record = PlayerRec.player_achievement_rec;

    readonly TestClient _client = new();
    readonly TestLobby _lobby = new();

    public AchievementTests()
    {
        foreach (var bundle in (string[])["scenes/lobby", "windows/mainwindow", "windows/achievewindow"]) _client.AddBuilt(bundle);
        _client.AddMessageBox();
        _client.AddWindow<PopInfoWindow>("<Node><Rect /><Node id='toast'><Label /></Node><PopItemControl template='#toast' /><PopInfoWindow /></Node>");
        _lobby.Enter();
        TestLobby.Player.AddAttr(PlayerAttr.level, VarType.Int32);
        TestLobby.Player.AddRecord(Record, [VarType.Int64], true, true);
        // The row's single 64-bit value has one bit for each achievement, numbered by its id. A
        // set bit means that the reward is taken, so 0 means none is.
        TestLobby.Player.AddRecordRow(Record, 0, VarList.Of(0L));
        _client.StepUntil(static () => WindowDatabase.GetWindow<MainWindow>() is { IsShow: true });
    }

    public void Dispose()
    {
        _client.Dispose();
        _lobby.Dispose();
    }

    static bool IsMarked => WindowDatabase.GetWindow<MainWindow>()!.Node.GetBelow<AchieveControl>()!.mark.Node.Active;

    /// <summary>
    /// Hidden rows are left out, since the tests count what the player sees.
    /// </summary>
    static AchieveItemUI[] Rows => [.. WindowDatabase.GetWindow<AchieveWindow>()!.Node.GetAllBelow<AchieveItemUI>().Where(static row => row.Node.ActiveInTree)];

    [Fact]
    public void What_is_reached_is_marked_at_home_until_its_reward_is_taken()
    {
        Assert.False(IsMarked);
        // 12 is past 5 and 10 but short of 20, so exactly 50 and 51 are reached.
        TestLobby.Player.SetAttr(PlayerAttr.level, 12);
        Assert.True(IsMarked);

        WindowDatabase.ShowWindow<AchieveWindow>();
        _client.StepUntil(static () => WindowDatabase.GetWindow<AchieveWindow>() is { IsShow: true });
        Assert.Equal([50, 51], Rows.Select(static row => row.m_data!.id));
        var button = Rows[0].getButton;
        button.Click();
        // Clicked again at once, while the first request has no answer yet. The button must then
        // be locked.
        button.Click();
        _lobby.UntilHeard("achievement 50");
        Assert.False(button.interactable);

        // Refused; then without any answer.
        _lobby.SayCustom((int)ServerCustom.achievement, 50, false);
        // The refusal travels over the connection, so the client is stepped until it has unlocked
        // the button.
        _lobby.Until(() =>
        {
            _client.Step();
            return button.interactable;
        });
        button.Click();
        // Nobody answers this time; after 11 seconds the button must have come back by itself.
        _client.Step(11);
        Assert.True(button.interactable);

        var completed = 0;
        AchieveManager.achieveCompleted += () => completed++;
        // Both bits are set in one write, so achieveCompleted is expected once and not once for
        // each achievement.
        TestLobby.Player.UpdateRecordGrid(Record, 0, 0, 1L << 50 | 1L << 51);
        _client.Step();
        Assert.Equal((1, false, 0), (completed, IsMarked, Rows.Length));
        // The value counts what is reached, one for each, and taking the rewards does not lower
        // it.
        Assert.Equal(2, AchieveDatabase.current.GetCurAchievementValue());
    }

    [Fact]
    public void After_the_training_ground_the_home_knows_what_is_reached()
    {
        TestLobby.Player.SetAttr(PlayerAttr.level, 12);
        _client.AddBundle("scenes/trainscenemochi", ("TrainSceneMochi", nameof(Template), """<Scene><Node><Director /><TrainScene /></Node></Scene>"""));
        // Fetched before the scenes change, because the wait further down asks this same window
        // whether it is shown again.
        var home = WindowDatabase.GetWindow<MainWindow>()!;
        WindowDatabase.CloseAllScreen();
        TrainSceneManager.current.EnterTrainScene("TrainSceneMochi");
        _client.StepUntil(static () => SceneLoadManager.IsDone);
        // A scene without tasks does not end by itself.
        SceneLoadManager.LoadScene("Lobby");
        _client.StepUntil(() => home.IsShow);
        Assert.True(IsMarked);
        // 20 reaches 50, 51 and 52, so the value is 3 although no reward has been taken. It also
        // shows that the database still follows the level after the change of scenes.
        TestLobby.Player.SetAttr(PlayerAttr.level, 20);
        Assert.Equal(3, AchieveDatabase.current.GetCurAchievementValue());
    }

    [Fact]
    public void Only_titles_that_one_owns_are_worn()
    {
        TestLobby.Player.AddAttr(PlayerAttr.displayTitle, VarType.Int32);
        TestLobby.Player.AddRecord(PlayerRec.player_title_rec, [VarType.Int64], true, true);
        TestLobby.Player.AddRecordRow(PlayerRec.player_title_rec, 0, VarList.Of(0b10010L));      // 1 and 4
        TestLobby.Player.SetAttr(PlayerAttr.displayTitle, 1);
        // 1 is worn already, 2 is not owned and 99 lies beyond the 64 bits, so none of these is
        // sent. 4 is owned, and 0 takes the title off.
        foreach (var title in (int[])[1, 2, 99, 4, 0])
        {
            NetManager.Instance.SendDisplayTitle(title);
            _client.Step(1.1f);
        }
        // 0 goes out last; once it is heard, whatever was sent before it has been heard too, and
        // the whole list can be compared.
        _lobby.UntilHeard("title setPlayerTitle,0");
        Assert.Equal(["title setPlayerTitle,4", "title setPlayerTitle,0"], _lobby.Heard.Where(static heard => heard.StartsWith("title")));
    }

    [Fact]
    public void Groups_list_what_can_be_taken_first_and_what_is_complete_last()
    {
        TestLobby.Player.SetAttr(PlayerAttr.level, 12);
        // With 50 taken at level 12, 51 can be taken, 52 and 53 are still out of reach, and 50 is
        // complete.
        TestLobby.Player.UpdateRecordGrid(Record, 0, 0, 1L << 50);
        var group = AchieveDatabase.current.groups.Single(static group => group!.FindAchieve(50) != null)!;
        Assert.Equal([51, 52, 53, 50], group.QuerySortedAchieves().Select(static achieve => achieve.id));
        // Two of the group's four are reached, and the taken one counts among them.
        Assert.Equal((2, 4), (group.curPoint, group.maxPoint));
    }
}
