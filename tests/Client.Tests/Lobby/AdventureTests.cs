/*
 * Checks the adventure, with its free and golden prizes for each level, the purchase of a level
 * and the list of tasks. The constructor enters the lobby and creates the reward and task records,
 * which must exist before a test adds rows. Show sets the adventure value, waits for the main
 * window, opens the reward window and returns it; the tests then click in it or read its labels.
 * What the client asks of the server is found in _lobby.Heard, and the server's side is played by
 * writing attributes and records.
 */
using Skarn.Net;
using Skarn.Platform;

namespace Skarn.Client.Tests;

public sealed class AdventureTests : IDisposable
{
    /// <summary>
    /// Ids of the tasks that lead to the three texts loaded in the constructor.
    /// </summary>
    const int PlayBattles = 1, PlayTheHero = 9, KnockOut = 22;
    const int Day = 1, Week = 2;
    /// <summary>
    /// States as the task record stores them: Finished has reached its goal, and Submitted no
    /// longer appears in the list.
    /// </summary>
    const int Accepted = 1, Finished = 2, Submitted = 3;

    readonly TestClient _client = new();
    readonly TestLobby _lobby = new();

    public AdventureTests()
    {
        foreach (var bundle in (string[])["scenes/lobby", "windows/mainwindow", "windows/adventurerewardwindow"]) _client.AddBuilt(bundle);
        _client.AddMessageBox();
        // {1} becomes the task's goal and {0} the hero's name.
        _client.LoadTexts("TaskBattles=Play {1}\nTaskHero=Play {1} with {0}\nTaskKills=Knock out {1}");
        _lobby.Enter();
        foreach (var record in (string[])[PlayerRec.adventure_free_reward_rec, PlayerRec.adventure_vip_reward_rec]) Player.AddRecord(record, [VarType.Int64], true, true);
        // Twelve columns, whose order and types must match the values that AddTask puts into a
        // row.
        Player.AddRecord(PlayerRec.task_rec,
            [
                VarType.Int32, VarType.Int32, VarType.Double, VarType.Int8, VarType.Int8, VarType.Int8, VarType.Int32, VarType.Int32, VarType.Boolean, VarType.Double,
                VarType.Double, VarType.Int32,
            ], true, true);
        Set(PlayerAttr.name, "Ann");
        Set(PlayerAttr.adventureVip, false);
    }

    public void Dispose()
    {
        _client.Dispose();
        _lobby.Dispose();
    }

    static NetClient.NetGameObj Player => TestLobby.Player;

    static void Set(string attribute, VarData value)
    {
        // A missing attribute is added with the type of the value given, so tests need not declare
        // it first.
        if (!Player.ExistsAttr(attribute)) Player.AddAttr(attribute, value.nType);
        Player.SetAttr(attribute, value);
    }

    static void AddTask(int id, int refresh, int state, int progress, int max) =>
        Player.AddRecordRow(PlayerRec.task_rec, -1, VarList.Of(id, -1, 46000.0, (byte)refresh, (byte)refresh, (byte)state, progress, max, false, 0.0, 0.0, 3));

    AdventureRewardWindow Show(int value)
    {
        // The value is set before the window opens, so the window is built from it. The last step
        // gives its contents time to appear.
        Set(PlayerAttr.adventureValue, value);
        _client.StepUntil(static () => WindowDatabase.GetWindow<MainWindow>() is { IsShow: true });
        WindowDatabase.ShowWindow<AdventureRewardWindow>();
        _client.StepUntil(static () => WindowDatabase.GetWindow<AdventureRewardWindow>() is { IsShow: true });
        _client.Step(0.2f);
        return WindowDatabase.GetWindow<AdventureRewardWindow>()!;
    }

    /// <summary>All that is written on something and can be seen.</summary>
    static string[] Read(Node node) => [.. node.GetAllBelow<Label>().Select(static label => label.text).Where(static text => text != "")];

    [Fact]
    public void Touch_takes_the_prize_that_waits_and_golden_ones_wait_for_who_has_paid()
    {
        // The first level's prize is taken; 10 begins the second, 25 the third.
        Player.AddRecordRow(PlayerRec.adventure_free_reward_rec, -1, VarList.Of(1L));
        var window = Show(10);
        var adventure = NetAdventure.Instance;
        // Levels count from 0 here: with the value 10 the first is taken, the second can be taken
        // and the third is locked.
        Assert.Equal([NetAdventure.RewardStateHasGet, NetAdventure.RewardStateCanGet, NetAdventure.RewardStateLock], new[] { 0, 1, 2 }.Select(adventure.getFreeRewardState));
        // Level 0 is reached, so the missing payment alone keeps its golden prize locked.
        Assert.Equal(NetAdventure.RewardStateLock, adventure.getVipRewardState(0));
        Set(PlayerAttr.adventureVip, true);
        Assert.Equal(NetAdventure.RewardStateCanGet, adventure.getVipRewardState(0));

        var levels = window.Node.GetBelow<ScrollView>()!.content!.Node.Children;
        // The first two clicks hit a taken and a locked prize and must send nothing. They come
        // before the valid ones, so a wrong request from either would stand at the head of the
        // list compared below.
        Touch(0, "Free");
        Touch(2, "Free");
        Touch(1, "Free");
        Touch(0, "Golden");
        _lobby.Until(() => _lobby.Heard.Count(static heard => heard.StartsWith("adventure")) == 2);
        Assert.Equal(["getFreeReward,1", "getVipReward,0"], from heard in _lobby.Heard where heard.StartsWith("adventure") select heard[heard.IndexOf("get")..]);

        void Touch(int level, string row) => levels[level].Children.First(child => child.Name == row).GetBelow<Button>()!.Click();
    }

    [Fact]
    public void Whoever_pays_sees_at_once_that_the_last_golden_prize_waits_too()
    {
        // 5000 lies far past the last level, so only the payment is missing for its golden prize.
        var last = Show(5000).Node.GetBelow<ScrollView>()!.content!.Node.Children[^1].Children.First(static child => child.Name == "Golden");
        Assert.Equal(0, Waiting());
        Set(PlayerAttr.adventureVip, true);
        // No step lies between the payment and this count: the open window has to react to the
        // attribute itself.
        Assert.NotEqual(0, Waiting());

        int Waiting() => last.GetAllBelow<BindBoolValueToActive>().Count(static bind => bind.key == "CanTake" && bind.Node.Active);
    }

    [Fact]
    public void Purchase_is_not_offered_again_when_its_answer_got_lost()
    {
        var window = Show(12);
        var offer = window.Node.Children.Last(static child => child.Name == "Purchase");
        // 12 lies in the second level, which begins at 10; the button named Here in that level
        // brings up the offer.
        window.Node.GetBelow<ScrollView>()!.content!.Node.Children[1].Children.First(static child => child.Name == "Here").GetBelow<Button>()!.Click();
        Assert.True(offer.Active);
        offer.GetAllBelow<Button>().Last().Click();
        _lobby.Until(() => _lobby.Heard.Exists(static heard => heard.EndsWith("buyNextLevelValue")));

        // The request has arrived, but the connection breaks before it is answered. After the new
        // login the offer must be gone, or the player might buy twice.
        _lobby.Break();
        _lobby.Until(NetStatus.connecting);
        _lobby.LetIn();
        Assert.False(offer.Active);
        // The break is expected to leave this error, which means network error.
        Assert.Contains("网络错误", _client.TakeErrors());
    }

    [Fact]
    public void Last_level_stays_the_last_however_far_somebody_goes()
    {
        // The table has 30 levels. A value beyond them leaves the level at 30 and its bar full at
        // 40/40.
        var table = Show(5000).Node.GetBelow<ScrollView>()!.content!.Node.Children.Count;
        Assert.Equal(("30", "40/40"), (Find("Level"), Find("ValueText")));
        Assert.Equal(30, table);

        static string Find(string key)
        {
            // Filled from the player's present data on each call, apart from the window.
            var panel = new AdventureRewardPanelData();
            panel.Refresh();
            return panel.GetString(key);
        }
    }

    [Fact]
    public void Tasks_stand_with_the_done_ones_first_and_follow_the_battles()
    {
        // The tasks are added out of order on purpose: the finished one comes last here and must
        // be listed first. KnockOut is row 0 and PlayTheHero row 1 for the updates below.
        AddTask(KnockOut, Week, Accepted, 9, 40);
        AddTask(PlayTheHero, Day, Accepted, 1, 2);
        AddTask(PlayBattles, Day, Submitted, 2, 2);
        AddTask(PlayBattles, Day, Finished, 4, 4);
        var window = Show(0);
        var tabs = window.Node.GetAllBelow<PageButton>().ToArray();
        tabs[1].OnPointerClick(null!);
        _client.Step(0.2f);
        Assert.Equal([false, true], tabs.Select(static tab => tab.isOn));
        var hero = RoleNameDatabase.GetRoleName(3);
        // The submitted task is missing, the finished one leads and the two accepted ones follow.
        Assert.Equal(["Play 4 4/4", $"Play 2 with {hero} 1/2", "Knock out 40 9/40"], Tasks());

        // A change is shown only after a quiet while. The second one comes 0.8 after the first and
        // starts the wait again, so 1.6 after the first the list still says 9/40; another 0.4,
        // which is 1.2 after the last change, brings both.
        Player.UpdateRecordGrid(PlayerRec.task_rec, 0, (int)RecTaskColumn.progress, 12);
        _client.Step(0.8f);
        Player.UpdateRecordGrid(PlayerRec.task_rec, 1, (int)RecTaskColumn.progress, 0);
        _client.Step(0.8f);
        Assert.EndsWith("9/40", Tasks()[2]);
        _client.Step(0.4f);
        Assert.Equal(["Play 4 4/4", $"Play 2 with {hero} 0/2", "Knock out 40 12/40"], Tasks());

        // Hidden entries are skipped. The first text of an entry is its description, and the first
        // one with a slash is its progress.
        string[] Tasks() =>
        [
            .. from task in window.Node.GetBelow<ScrollView>()!.content!.Node.Children
               where task.Active
               let words = Read(task)
               select $"{words[0]} {words.First(static word => word.Contains('/'))}",
        ];
    }
}
