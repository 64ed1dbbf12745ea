/*
 * Checks the game masters' tools: who sees them, how node names become commands, and how answers
 * are counted and shown. Tests that need the tools call Enter, which sets the account type and
 * clones the GMClient template, and then Open, which clicks the tool's button and waits for the
 * window. From there they click rows as a user would and look at what TestLobby heard, or let it
 * speak and look at the labels.
 */
using Skarn.Net;
using Skarn.Platform;

namespace Skarn.Client.Tests;

public sealed class GameMasterTests : IDisposable
{
    readonly TestClient _client = new();
    readonly TestLobby _lobby = new();

    public GameMasterTests()
    {
        _client.AddBuilt("tools");
        _client.AddBuilt("windows/gminputwindow");
        _client.AddBundle("scenes/lobby", ("Lobby", nameof(Template), "<Scene />"));
        _client.LoadTexts("GMTime=HH:mm>>\nGMUpdated='at 'HH:mm");
    }

    public void Dispose()
    {
        _client.Dispose();
        _lobby.Dispose();
    }

    static GMClient Tools => GMClient.current!;

    static GMInputWindow Window => WindowDatabase.GetWindow<GMInputWindow>()!;

    /// <summary>
    /// The account type is set before the tools are cloned, so they find it when they first run.
    /// The step at the end gives them that run, after which Tools may be used.
    /// </summary>
    void Enter(int accType)
    {
        _lobby.Enter();
        TestLobby.Player.AddAttr(PlayerAttr.accType, VarType.Int32);
        TestLobby.Player.SetAttr(PlayerAttr.accType, accType);
        var load = AssetBundleManager.LoadAssetAsync("tools", "GMClient", typeof(Template));
        _client.StepUntil(() => load.IsDone);
        load.GetAsset<Template>()!.Clone();
        _client.Step();
    }

    void Open()
    {
        Tools.showButton.Click();
        _client.StepUntil(static () => WindowDatabase.GetWindow<GMInputWindow>() is { IsShow: true });
    }

    [Theory]
    [InlineData("plain", "<string>[]:plain", "plain", false)]
    [InlineData("<int32>[count]:5", "<int32>[count]:5", 5, true)]
    [InlineData("[count]5", "<string>[count]:5", "5", false)]
    [InlineData("<int64>5", "<int64>[]:5", 5L, false)]
    [InlineData("<float>:1.5", "<float>[]:1.5", 1.5f, true)]
    [InlineData("<>x", "<>[]:x", "x", false)]
    [InlineData(">a<b", ">[]:a<b", "a<b", false)]
    public void Names_of_nodes_say_what_is_sent(string name, string label, object value, bool isEditable)
    {
        // A name may hold a type in <>, a label in [] and a value. In these rows a missing type
        // means string, and a colon in the name makes the value editable: "<int64>5" is a fixed 5,
        // "<float>:1.5" can be changed.
        var word = new GMParameter(name);
        Assert.Equal((label, $"{value}", isEditable), (word.label, $"{word.Read()}", word.isEditable));
        Assert.Equal(value.GetType().Name, $"{word.Read().nType}".Replace("Float", "Single"));
        // Renaming keeps the text up to the first colon and takes the rest as it is, so
        // "<int32>[count]:5" becomes "<int32>[count]:7:8".
        if (isEditable) Assert.Equal(name[..(name.IndexOf(':') + 1)] + "7:8", word.Rename("7:8"));
    }

    [Fact]
    public void Only_game_masters_see_the_tools()
    {
        Enter(accType: 0);
        Assert.False(Tools.Enabled || Tools.showButton.Node.Active || Tools.m_GMWindow!.Active);

        TestLobby.Player.SetAttr(PlayerAttr.accType, 1);
        // The new account type is not noticed here by itself; Refresh reads it again.
        Tools.Refresh();
        Assert.True(Tools.Enabled && Tools.showButton.Node.Active && Tools.m_GMWindow.Active);
        Open();
        var window = Window;
        // Without a known connection the window and its button go, while the node m_GMWindow stays
        // active.
        Tools.RefreshEnabled(NetStatus.unknown);
        Assert.Equal((false, false, true), (window.IsShow, Tools.showButton.Node.Active, Tools.m_GMWindow.Active));
    }

    /// <summary>Who does not answer in time loses his place in the battle.</summary>
    [Theory]
    [InlineData(nameof(GMInputWindow))]
    [InlineData(nameof(PlayBattleWindow))]
    public void A_battle_that_is_found_is_seen_over_the_tools(string tool)
    {
        Assert.True(OrderOf(tool) < OrderOf(nameof(EnrollReadyWindow)));

        // Loads the window's template and takes its layer from the callback. The lower order is
        // drawn beneath, so the tools must stay below the window that asks the player to be ready.
        int OrderOf(string name)
        {
            _client.AddBuilt("windows/" + name.ToLowerInvariant());
            var order = 0;
            _client.Run(WindowDatabase.LoadWindowPrefab(name, template => order = template.orderInLayer));
            return order;
        }
    }

    [Fact]
    public void The_chosen_command_is_sent_when_it_is_whole()
    {
        Enter(accType: 1);
        Open();
        Choose("battle");
        Choose("setPlayerProperty");
        Choose("6");
        // The command still lacks its last value, so this click must send nothing. The count at
        // the end would show it.
        Window.sendButton.Click();
        Choose("100");
        var size = ((GMRow)Window.path.viewItemList[^1]).input!;
        // Text that is no number fails on sending with a FormatException, and the window stays
        // usable. After that, 200 takes the place of the chosen 100.
        size.text = "much";
        Window.sendButton.Click();
        Assert.Contains("FormatException", _client.TakeErrors());
        size.text = "200";
        Window.sendButton.Click();
        Window.bars.currentPageIndex = 1;
        Window.dataBars.currentPageIndex = 2;
        Window.refreshTable.Click();

        // This request was made last, so once it is heard the earlier ones have arrived too and
        // can be counted.
        _lobby.UntilHeard("GMInput player,record,show,player_hero_rec,");
        Assert.Equal(["GMInput battle,setPlayerProperty,6,200"], _lobby.Heard.Where(static heard => heard.StartsWith("GMInput battle")));

        // Finds the row by the value in its node's name, and fails if the choice is not offered at
        // this point of the path.
        static void Choose(string value) =>
            Window.choices.viewItemList.First(row => new GMParameter(((Node)row.key!).Name).value == value).onClick.Raise();
    }

    [Fact]
    public void Answers_are_counted_until_they_are_seen()
    {
        Enter(accType: 1);
        Open();
        for (var line = 1; line <= 26; line++) _lobby.SayCustom((int)ServerCustom.GM_helpInfos, "line", line);
        // The table's name is followed by its number of columns and then the cells: three columns
        // here, for four cells.
        _lobby.SayCustom((int)ServerCustom.GM_Record, "heroes", 3, 1, "two", 3, 4);
        _lobby.Until(static () => Tools.curRecord is ["1", "two", "3", "4"]);
        // 26 lines and one table make 27 for the button, with the parts counted on their own.
        // Rooms have nothing new and show "***".
        Assert.Equal(("!27", "!26", "***", "!1"), (Window.newData.text, Window.newFeedback.text, Window.newRooms.text, Window.newTables.text));

        Window.bars.currentPageIndex = 1;
        Assert.Equal(25, Window.feedback.viewItemList.Count);
        Assert.EndsWith(">>line/2/", ((GMRow)Window.feedback.viewItemList[0]).input!.text);
        Window.dataBars.currentPageIndex = 2;
        Assert.Equal(("***", 3), (Window.newData.text, Window.cells.columns));
        Assert.StartsWith("heroesat ", Window.tableTitle.text);
        Window.table.viewItemList[1].onClick.Raise();
        Assert.Equal("two", Clipboard.Text);
    }

    [Fact]
    public void The_frame_rate_is_that_of_the_last_two_seconds()
    {
        Assert.Same(ShowFPS.current, ShowFPS.current);
        // Until two full seconds are over there is no rate, and 0 is returned. The next step
        // brings the time to 2.1 seconds.
        _client.Step(1.9f);
        Assert.Equal(0, ShowFPS.current.GetFps());
        _client.Step(0.2f);
        Assert.InRange(ShowFPS.current.GetFps(), 49, 50);
    }
}
