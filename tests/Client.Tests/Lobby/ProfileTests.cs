/*
 * Checks what concerns the player himself: his name and its price, his signature, his portrait,
 * and the end of the game for children. The constructor only prepares bundles and texts; each test
 * calls Enter, which sets name, cards and gold before the main window appears, because that
 * window's start depends on them. Set plays the server, which alone changes a player's attributes.
 * Texts that were not loaded appear as their keys, and the tests compare those.
 */
using Skarn.Net;
using Skarn.Platform;

namespace Skarn.Client.Tests;

public sealed class ProfileTests : IDisposable
{
    readonly TestClient _client = new();
    readonly TestLobby _lobby = new();

    public ProfileTests()
    {
        foreach (var bundle in (string[])["scenes/lobby", "windows/mainwindow", "windows/changenamewindow", "windows/idcardwindow", "windows/personalinformationwindow"])
            _client.AddBuilt(bundle);
        _client.AddMessageBox();
        _client.AddWindow<PopInfoWindow>("<Node><Rect /><Node id='toast'><Label /></Node><PopItemControl template='#toast' /><PopInfoWindow /></Node>");
        _client.LoadTexts("reNameExpense={0} {1}");
    }

    public void Dispose()
    {
        _client.Dispose();
        _lobby.Dispose();
    }

    static ChangeNameWindow Naming => WindowDatabase.GetWindow<ChangeNameWindow>()!;

    static bool IsNaming => WindowDatabase.GetWindow<ChangeNameWindow>() is { IsShow: true };

    static void Set(string attribute, VarData value)
    {
        // Adds the attribute with the type of the first value given, so a long makes it a 64-bit
        // one.
        if (!TestLobby.Player.ExistsAttr(attribute)) TestLobby.Player.AddAttr(attribute, value.nType);
        TestLobby.Player.SetAttr(attribute, value);
    }

    /// <summary>The lobby, with a player who has this much.</summary>
    void Enter(string name, long cards = 0, long gold = 0)
    {
        _lobby.Enter();
        Set(PlayerAttr.name, name);
        Set(CapitalName.rename, cards);
        Set(CapitalName.gold, gold);
        _client.StepUntil(static () => WindowDatabase.GetWindow<MainWindow>() is { IsShow: true });
    }

    [Fact]
    public void Who_has_no_name_must_choose_one()
    {
        Enter("", cards: 1);
        _client.StepUntil(static () => IsNaming);
        // Without a name the window offers no way out and shows no price.
        Assert.Equal((false, "OK"), (Naming.cancelBut.Node.Active, Naming.sureTipText.text));
        // Fifteen Latin letters are too long, and so are eight Chinese characters, while the seven
        // used below pass. That fits a limit of 14 in which a Chinese character counts twice.
        foreach (var (name, problem) in ((string, string)[])[("An na", "hasSpace"), ("Annabellaannabe", "nameIsTooLong"), ("糖糖糖糖糖糖糖糖", "nameIsTooLong"), ("", "nameIsNull")])
        {
            Naming.inputField.text = name;
            Assert.Equal((problem, false), (Naming.tipsText!.text, Naming.sureBut.interactable));
        }
        Naming.inputField.text = "糖糖糖糖糖糖糖";
        Naming.sureBut.Click();
        // The old name comes first and is empty here; compare "account rename,Ann,Anna" further
        // down.
        _lobby.UntilHeard("account rename,,糖糖糖糖糖糖糖");
        // The window closes when the new name arrives in the player's attributes, without a
        // further step.
        Set(PlayerAttr.name, "糖糖糖糖糖糖糖");
        Assert.False(IsNaming);
    }

    [Fact]
    public void Nobody_reads_words_about_a_player_that_he_has_taken_back()
    {
        Enter("Ann");
        // The window looks how he has logged in, and as the device knows nothing of it the web is asked.
        using var web = new TestWebApi(_client) { Answers = { ["CheckIdentify"] = """{ "res": 0, "items": [] }""" } };
        Set(PlayerAttr.signature, "sweet");
        WindowDatabase.ShowWindow<PersonalInformationWindow>();
        _client.StepUntil(static () => WindowDatabase.GetWindow<PersonalInformationWindow>() is { IsShow: true } && SettingsStore.Current.Has("LoginInfo"));
        var field = WindowDatabase.GetWindow<PersonalInformationWindow>()!.DescInput!;
        // Escape must drop " as" and bring back "sweet". If it did not, the second round would
        // send "sweet as as sugar".
        foreach (var (words, end) in ((string, Key)[])[(" as", Key.Escape), (" as sugar", Key.Enter)])
        {
            field.Activate();
            InputFeed.Type(words);
            InputFeed.KeyDown(end);
            InputFeed.KeyUp(end);
            _client.Step();
        }
        _lobby.UntilHeard("account signature,sweet as sugar");
        // Leaving the field with Escape must not send anything either.
        Assert.Single(_lobby.Heard, static heard => heard.StartsWith("account signature"));
        Assert.Empty(TestClient.Boxes);
    }

    [Theory]
    [InlineData(0, 199, "LackGold")]
    [InlineData(0, 200, null)]
    [InlineData(1, 0, null)]        // with a card
    public void Another_name_has_the_price_that_the_server_says(long cards, long gold, string? refused)
    {
        Enter("Ann", cards, gold);
        Assert.False(IsNaming);
        ChangeNameManager.current!.SendQueryRenameInfo();
        ChangeNameManager.current.ShowWindow();
        _client.StepUntil(static () => IsNaming);
        // The price comes from the server, here 200 gold. It must have arrived before the text is
        // compared, hence the wait for m_isQueryOver.
        _lobby.SayCustom((int)ServerCustom.onQueryRenameInfo, (int)CapitalType.gold, 200);
        _lobby.Until(static () => ChangeNameManager.m_isQueryOver);
        _client.Step(0.1f);
        // A card makes the change free, whatever the price. Otherwise the loaded text "{0} {1}"
        // gives "gold 200".
        Assert.Equal(cards > 0 ? "reNameFree" : "gold 200", Naming.sureTipText.text);

        Naming.inputField.text = "Anna";
        Naming.sureBut.Click();
        if (refused == null) _lobby.UntilHeard("account rename,Ann,Anna");
        else _client.StepUntil(() => WindowDatabase.GetWindow<PopInfoWindow>()?.Node.GetBelow<Label>()?.text == refused);
    }

    [Fact]
    public void Only_portraits_that_one_owns_can_be_taken()
    {
        Enter("Ann");
        Set(PlayerAttr.iconIndex, 3);
        TestLobby.Player.AddRecord(PlayerRec.player_icon_rec, [VarType.Int64], true, true);
        // Bit n stands for portrait n.
        TestLobby.Player.AddRecordRow(PlayerRec.player_icon_rec, 0, VarList.Of(0b1010L));      // 1 and 3
        var data = new ChangeIconWindowData(static () => { });
        data.OnShow();
        List<int> takeable = [];
        // Selects one portrait after another and asks whether it could be taken. Portrait 3 is
        // owned but already worn, so only 1 remains.
        foreach (var icon in data.GetArrayData("Icons")!)
        {
            icon.GetAction("Select")!(icon.GetString("ID"));
            if (data.GetBool("CanChange")) takeable.Add(int.Parse(icon.GetString("ID")));
        }
        Assert.Equal([1], takeable);
    }

    [Theory]
    [InlineData(0, null)]
    [InlineData(1, "AntiIndulgenceNoVerify")]       // who does not say who he is
    [InlineData(2, "TooLong")]
    public void The_server_can_end_the_game_for_children(byte state, string? told)
    {
        Enter("Ann");
        // Set before the message, as the client decides by this state what the message leads to.
        Set(PlayerAttr.antiIndulgence, state);
        _lobby.SayCustom((int)ServerCustom.antiIndulgence, "TooLong");
        if (state == 1)
        {
            // The window opens only as the client runs, so each try also makes a step.
            _lobby.Until(() =>
            {
                _client.Step();
                return WindowDatabase.GetWindow<IdCardWindow>() is { IsShow: true };
            });
            WindowDatabase.GetWindow<IdCardWindow>()!.cancelButton.Click();
        }
        else
        {
            // In state 0 nothing visible happens that could be waited for. Messages are handled in
            // order, so once this second one is told the first has been dealt with.
            var isTold = false;
            NetManager.Instance.regCustomHandler(ServerCustom.GM_helpInfos, _ => isTold = true);
            _lobby.SayCustom((int)ServerCustom.GM_helpInfos);
            _lobby.Until(() => isTold);
        }
        var box = TestClient.Boxes.FirstOrDefault(static box => box.IsShow);
        // In state 0 there is no box, and null is compared with null.
        Assert.Equal(told, box?.Message1!.text);
        box?.Button.Click();
        // The game ends only after the box was confirmed; where no box came it must go on.
        Assert.Equal(told != null, Application.WantsToQuit);
    }
}
