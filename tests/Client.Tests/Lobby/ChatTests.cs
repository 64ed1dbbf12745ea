/*
 * Checks the chat from the line that arrives to the page that shows it: cleaning of text, unread
 * counts, talks with strangers and friends, scrolling, drafts, the Escape key and the announcement
 * bar. The constructor enters the lobby with the real chat window, a short list of forbidden words
 * and the records of relations. Hear puts a line straight into NetChatInfo, while _lobby.Say sends
 * one through the connection. Open shows the window on a page and lets it settle, and Lines reads
 * what is listed there. Chat is one shared instance, so the tests compare ids and counts with what
 * it held before.
 */
using Skarn.Net;
using Skarn.Platform;
using static Skarn.Client.NetChatInfo;

namespace Skarn.Client.Tests;

public sealed class ChatTests : IDisposable
{
    readonly TestClient _client = new();
    readonly TestLobby _lobby = new();

    public ChatTests()
    {
        foreach (var bundle in (string[])["scenes/lobby", "windows/mainwindow", "windows/chatwindow"]) _client.AddBuilt(bundle);
        _client.AddMessageBox();
        _client.AddWindow<PopInfoWindow>("<Node><Rect /><Node id='toast'><Label /></Node><PopItemControl template='#toast' /><PopInfoWindow /></Node>");
        // Expression 3 has a text and 99 has none, which decides whether such a word in a line
        // becomes a face.
        _client.LoadTexts("ChatExpression_3=[Wink]\nSocialityAddBlackListQuestion=No more from {0}?");
        // The same word in Latin, simplified and traditional letters. The tests also write it in
        // capitals and with a soft hyphen inside, and it must still be found.
        IllegalWordDetection.Init(["fudge", "软糖", "軟糖"]);
        _lobby.Enter();
        _client.StepUntil(static () => WindowDatabase.GetWindow<MainWindow>() is { IsShow: true });
        var player = TestLobby.Player;
        // Six columns, in the order in which Relate fills them: the player's uid comes first and
        // the group second.
        player.AddRecord(PlayerRec.sociality_rec, [VarType.String, VarType.Int32, VarType.String, VarType.Double, VarType.String, VarType.Boolean], true, true);
        player.AddRecord(
            PlayerRec.attention_rec, [VarType.String, VarType.String, VarType.String, .. Enumerable.Repeat(VarType.Int32, 6), VarType.Double, VarType.Boolean], true, true);
    }

    public void Dispose()
    {
        _client.Dispose();
        _lobby.Dispose();
    }

    static NetChatInfo Chat => Instance;

    static ChatWindow Window => WindowDatabase.GetWindow<ChatWindow>()!;

    /// <summary>Somebody writes.</summary>
    static void Hear(NetClient.ChatType type, string line, string uid = "ben", bool isOffline = false) =>
        Chat.AddChatItem(type, line, DateTime.Now, isOffline, uid, uid, uid, 3, 1);

    void Open(ShowCategoryType page)
    {
        // The page is chosen in the callback, so the window opens on it and needs no switch
        // afterwards.
        WindowDatabase.ShowWindow<ChatWindow>(window => window.Show(null, page));
        _client.StepUntil(static () => WindowDatabase.GetWindow<ChatWindow>() is { IsShow: true });
        // A new list finds its place a moment later.
        for (var step = 0; step < 30; step++) _client.Step();
    }

    /// <summary>From top to bottom.</summary>
    static IEnumerable<string> Lines => Window.chatListView.viewItemList.Cast<ChatContentViewItem>().Select(static line => line.content.text);

    static void Relate(string uid, SocialityGroup group) =>
        TestLobby.Player.AddRecordRow(PlayerRec.sociality_rec, -1, VarList.Of(uid, (int)group, "", 46000.0, "", false));

    /// <summary>
    /// A bracket that would open a tag becomes another sign, while "&lt;3" and "1 &lt; 2" stay as
    /// written. A voice line is @@, a number and a length in seconds: without a length, with an
    /// absurd one or with a third part it is refused. Each forbidden letter becomes one star, and
    /// the soft hyphen gets none.
    /// </summary>
    [Theory]
    [InlineData("I <3 you, 1 < 2", "I <3 you, 1 < 2")]
    [InlineData("<color=#FF0000>I am<br>the server", "‹color=#FF0000>I am‹br>the server")]
    [InlineData("FUDGE, 软糖 and 軟\u00AD糖", "*****, ** and **")]
    [InlineData("look ChatExpression_3 here", "<br><br><sprite name=ChatExpression_3>  <br><br>")]
    [InlineData("ChatExpression_99 <br>", "ChatExpression_99 ‹br>")]
    [InlineData("@@7|3.5", "<sprite name=\"chat_icon_voice\"><space=2em>3.5s")]
    [InlineData("@@7", null)]
    [InlineData("@@7|1e30", null)]
    [InlineData("@@7|3.5|<b>", null)]
    public void Only_faces_and_voices_stand_between_the_words_of_others(string written, string? read)
    {
        // Ids go up by one with each accepted line. A refused line uses none, so LastId stays and
        // nothing is found under the next id.
        var before = Chat.LastId;
        Hear(NetClient.ChatType.world, written);
        Assert.Equal(read == null ? before : before + 1, Chat.LastId);
        Assert.Equal(read, Chat.GetChatItem(before + 1, ChatFaceShowType.ChatFaceShowImage)?.content);
        // Errors left by a refused line belong to the case and are taken away here.
        if (read == null) _client.TakeErrors();
    }

    [Fact]
    public void A_talk_follows_a_stranger_who_becomes_a_friend_and_ends_with_the_black_list()
    {
        var told = new List<string>();
        Chat.onAddShowItem += id => told.Add($"line {id}");
        Chat.onUnReadChanged += (page, uid) => told.Add($"{page} {uid} {Chat.GetUnreadeCount(page)}");
        Hear(NetClient.ChatType.whisper, "hi", "carl");
        Hear(NetClient.ChatType.whisper, "hi", isOffline: true);
        // The count is that of the whole page: carl's line makes 1 and ben's makes 2.
        Assert.Equal(["line 0", "stranger carl 1", "line 1", "stranger ben 2"], told);
        // Whoever wrote last comes first.
        Assert.Equal(["ben", "carl"], Chat.GetPlayers(ShowCategoryType.stranger));
        _lobby.UntilHeard("playerInfo addAttention,ben");

        Relate("ben", SocialityGroup.friends);
        // ben's unread line moves with him to the friends, and carl's stays with the strangers.
        Assert.Equal((1, 1), (Chat.GetUnreadeCount(ShowCategoryType.friends), Chat.GetUnreadeCount(ShowCategoryType.stranger)));

        told.Clear();
        // The row stays and only its group changes. That must end the talk, set its unread count
        // to 0 and have the server drop the lines it kept for ben.
        TestLobby.Player.UpdateRecordGrid(PlayerRec.sociality_rec, 0, (int)SocialityRecColumn.group, (int)SocialityGroup.blackList);
        Assert.Empty(Chat.GetPlayers(ShowCategoryType.friends)!);
        Assert.Equal(["friends ben 0"], told);
        _lobby.UntilHeard("chat clearOffline,ben");
    }

    [Fact]
    public void A_line_that_waited_is_shown_once_also_when_it_comes_again_after_a_reconnect()
    {
        // The first was told before the connection broke.
        foreach (var (time, isOffline) in ((double, bool)[])[(46000, false), (46001, true), (46000, true), (46001, true)])
        {
            // The fields are written in the order in which the client reads them. Sender and text
            // are the same each time, so only the time tells the lines apart: 46000 and 46001 are
            // new once, and their repeats are dropped, which leaves 2.
            _lobby.Say(ServerMessage.chat, writer =>
            {
                writer.WriteInt8((byte)NetClient.ChatType.whisper);
                writer.WriteString("hi");
                writer.WriteDouble(time);
                writer.WriteBoolean(isOffline);
                writer.WriteString("ben");
                writer.WriteString("Ben");
                writer.WriteInt32(3);
                writer.WriteInt32(1);
            });
        }
        // Messages arrive in the order they were sent, so once this later one of another kind has
        // been handled, the four lines have been too. Counting earlier could miss a repeat that is
        // still on its way.
        var hasHeardAll = false;
        NetManager.Instance.regCustomHandler(ServerCustom.team, _ => hasHeardAll = true);
        _lobby.SayCustom((int)ServerCustom.team);
        _lobby.Until(() => hasHeardAll);
        Assert.Equal(2, Chat.GetUnreadeCount(ShowCategoryType.stranger));
    }

    [Fact]
    public void A_busy_page_shows_its_newest_lines_and_older_ones_on_demand()
    {
        for (var line = 0; line < 250; line++) Hear(NetClient.ChatType.world, $"{line}");
        Open(ShowCategoryType.all);
        Assert.Equal(Enumerable.Range(150, 100).Select(static line => $"{line}"), Lines);
        Assert.Equal(0, Chat.GetUnreadeCount(ShowCategoryType.all));

        // Whoever reads along sees each new line, and the oldest one goes.
        Hear(NetClient.ChatType.world, "250");
        Assert.Equal(("151", "250", 100), (Lines.First(), Lines.Last(), Lines.Count()));

        // 1 is the top of the list. Reaching it brings 20 older lines: 151 - 20 = 131 is now the
        // first, and 100 + 20 = 120 are listed.
        Window.chatListView.verticalPosition = 1;
        _client.Step();
        Assert.Equal(("131", 120), (Lines.First(), Lines.Count()));
        // The position must move off the top, as the lines read before now lie below the new ones.
        // Staying at 1 would make the list jump.
        Assert.InRange(Window.chatListView.verticalPosition, 0.5f, 0.95f);

        // Who reads older lines is not disturbed, but told.
        Hear(NetClient.ChatType.world, "251");
        Assert.Equal("250", Lines.Last());
        Assert.True(Window.chatContentView.unreadMessageButton.Node.Active);
        Window.chatContentView.unreadMessageButton.Click();
        Assert.Equal(("251", 0), (Lines.Last(), Chat.GetUnreadeCount(ShowCategoryType.all)));
        Assert.False(Window.chatContentView.unreadMessageButton.Node.Active);
    }

    [Fact]
    public void Escape_leaves_the_chat_and_not_the_game()
    {
        Open(ShowCategoryType.friends);
        // Press and release each get a step of their own, so the client meets them as two separate
        // changes.
        InputFeed.KeyDown(Key.Escape);
        _client.Step();
        InputFeed.KeyUp(Key.Escape);
        _client.Step();
        Assert.False(Window.IsShow);
        // The key must be used up by the chat; otherwise the question about leaving the game would
        // appear as well.
        Assert.Empty(TestClient.Boxes);
    }

    [Fact]
    public void Escape_answers_a_question_over_the_chat_and_leaves_the_chat_open()
    {
        Open(ShowCategoryType.all);
        Window.playerInfoWindow.Show("dan", "Dan", 3, 1);
        Window.playerInfoWindow.addBlackListButton.Click();
        // The name fills {0} of the text loaded in the constructor.
        Assert.Equal("No more from Dan?", TestClient.Boxes.Single().Message1!.text);

        InputFeed.KeyDown(Key.Escape);
        _client.Step();
        InputFeed.KeyUp(Key.Escape);
        _client.Step();
        // The key closes the question and goes no further, so the chat under it remains.
        Assert.Equal((true, false), (Window.IsShow, TestClient.Boxes.Any(static box => box.IsShow)));
    }

    [Theory]
    [InlineData(nameof(PlayerBattleInfoWindow), true)]
    [InlineData(nameof(EnrollReadyWindow), false)]      // it cannot be closed, so the key asks whether to leave the game
    public void Escape_is_for_what_lies_over_the_chat(string name, bool closes)
    {
        // The bundle bears the window's name in small letters.
        _client.AddBuilt("windows/" + name.ToLowerInvariant());
        Open(ShowCategoryType.all);
        WindowDatabase.ShowWindow(name);
        _client.StepUntil(() => WindowDatabase.GetWindowByName(name) is { IsShow: true });
        _client.Step();
        InputFeed.KeyDown(Key.Escape);
        _client.Step();
        InputFeed.KeyUp(Key.Escape);
        _client.Step();
        // The chat stays open either way. A window that can be closed goes and no question
        // appears; one that cannot stays, and the question comes up.
        Assert.Equal((true, !closes, !closes), (Window.IsShow, WindowDatabase.GetWindowByName(name) is { IsShow: true }, TestClient.Boxes.Any(static box => box.IsShow)));
    }

    [Fact]
    public void A_whisper_goes_to_the_chosen_player_and_each_talk_keeps_its_draft()
    {
        foreach (var attribute in (string[])[PlayerAttr.iconIndex, PlayerAttr.level]) if (!TestLobby.Player.ExistsAttr(attribute)) TestLobby.Player.AddAttr(attribute, VarType.Int32);
        if (!TestLobby.Player.ExistsAttr(PlayerAttr.name)) TestLobby.Player.AddAttr(PlayerAttr.name, VarType.String);
        Relate("carl", SocialityGroup.friends);
        Open(ShowCategoryType.friends);
        Window.inputWindow.content = "for carl %3%";
        // ben is no friend, so the page changes to the strangers. The field is empty because the
        // words for carl are put away with his talk.
        Window.Whisper("ben", "Ben", 3, 1, PlayerState.online);
        Assert.Equal(("", ShowCategoryType.stranger), (Window.inputWindow.content, (ShowCategoryType)Window.pageContainer.currentPageIndex));

        Window.inputWindow.content = "for ben";
        Window.inputWindow.confirmButton.Click();
        _lobby.UntilHeard("whisper for ben to ben");
        // The player's own line stands in the talk as well.
        Assert.Equal(["for ben"], Lines);

        Window.Whisper("carl", "", 0, 0, PlayerState.offline);
        // Back at carl, his draft returns. A face is %3% in the content that would be sent and a
        // sprite tag in the field that shows it.
        Assert.Equal(("for carl %3%", "for carl <sprite=3>"), (Window.inputWindow.content, Window.inputWindow.inputField.text));
    }

    [Fact]
    public void What_others_have_written_stays_unread_when_the_player_turns_to_one_of_them()
    {
        Hear(NetClient.ChatType.whisper, "hi", "carl");
        Hear(NetClient.ChatType.whisper, "hi");
        // The page for everything is opened first, and it must not mark the two whispers as read.
        Open(ShowCategoryType.all);
        ChatWindow.TalkTo("carl");
        _client.Step();
        // Both wrote the same word, so a single line shows that only carl's talk is listed.
        Assert.Equal(["hi"], Lines);
        Assert.Equal((0, 1), (Unread("carl"), Unread("ben")));

        static int Unread(string uid) => Chat.GetPlayersShowCategory(ShowCategoryType.stranger)![uid].unreadedCount;
    }

    [Theory]
    [InlineData("  ", "ChatNothing")]
    [InlineData("@@1|1", "ChatUnfit")]
    [InlineData(null, "ChatTooLong")]
    public void Lines_that_cannot_be_sent_stay_in_the_field(string? line, string problem)
    {
        Open(ShowCategoryType.all);
        // An attribute cannot hold a computed text, so null means a line that is one letter too
        // long.
        line ??= new('x', ChatLine.Longest + 1);
        Window.inputWindow.content = line;
        Window.inputWindow.confirmButton.Click();
        // No text is loaded for these problems, so the error window shows the key itself. The line
        // stays in the field, where the player can change it.
        Assert.Equal((problem, line), (Window.errorWindow.content.text, Window.inputWindow.content));
        Assert.True(Window.errorWindow.Node.Active);
    }

    [Fact]
    public void Announcements_pass_one_after_the_other()
    {
        _lobby.Say(ServerMessage.info, static writer =>
        {
            writer.WriteInt8((byte)NetClient.InfoType.broadcast);
            writer.WriteString("Cherry Summer!");
        });
        // The announcement also becomes a chat line, which shows that it has arrived before the
        // others are added.
        _lobby.Until(static () => Chat.LastId >= 0);
        var bar = WindowDatabase.GetWindow<MainWindow>()!.Node.GetBelow<RollText>()!;
        bar.AddItem(0, "later", 1);
        // The first number is the rank: 5 goes ahead of the others although it is added last.
        bar.AddItem(5, "urgent", 1);
        List<string> passing = [];
        // The first ten steps run even while the bar is still hidden, as it may need a moment to
        // appear. After that the loop ends when the bar goes, and 3000 steps are the limit if it
        // never does.
        for (var step = 0; step < 3000 && (step < 10 || bar.background!.Active); step++)
        {
            _client.Step();
            var shown = bar.Node.GetAllBelow<Label>();
            foreach (var label in shown) if (!passing.Contains(label.text)) passing.Add(label.text);
            // Sorted by left edge, each text must begin to the right of the end of the one before,
            // so no two overlap at any step.
            var places = shown.Select(static label => (label.rect.x, End: label.rect.x + label.rect.width)).Order().ToList();
            for (var next = 1; next < places.Count; next++) Assert.True(places[next].x > places[next - 1].End);
        }
        // Texts are noted when first seen, so this is the order in which they came into view.
        Assert.Equal(["urgent", "Cherry Summer!", "later"], passing);
        Assert.False(bar.background!.Active);
    }
}
