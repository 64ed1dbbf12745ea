/*
 * Checks the cache of letters behind NetLetterInfo.Instance and the window that shows it. Tests
 * speak as the server through Say and List, which return once the client has handled the message,
 * so the cache can be examined at once. Requests that the client makes are looked for in what the
 * lobby has heard. The window's own tests show it first and then send letters, so that it has to
 * follow the cache.
 */
using Skarn.Net;
using static Skarn.Client.NetLetterInfo;
using Rect = Skarn.Platform.Rect;

namespace Skarn.Client.Tests;

public sealed class LetterTests : IDisposable
{
    /// <summary>
    /// The backslashes are really part of this raw literal: the text is put inside a JSON string,
    /// where its quotes must be escaped.
    /// </summary>
    const string Gift = """[{\"id\":\"Gold\",\"amount\":5}]""";

    readonly TestClient _client = new();
    readonly TestLobby _lobby = new();

    public LetterTests()
    {
        foreach (var bundle in (string[])["scenes/lobby", "windows/mainwindow", "windows/letterwindow"]) _client.AddBuilt(bundle);
        _client.AddWindow<PopInfoWindow>("<Node><Rect /><Node id='toast'><Label /></Node><PopItemControl template='#toast' /><PopInfoWindow /></Node>");
        _client.LoadTexts("letterAmount={0}/{1}\nGold=coins\nbeRequestGiftContent={0} wants {1}. {2}");
        _lobby.Enter();
        _client.StepUntil(static () => WindowDatabase.GetWindow<MainWindow>() is { IsShow: true });
    }

    public void Dispose()
    {
        _client.Dispose();
        _lobby.Dispose();
    }

    /// <summary>
    /// Registers a handler of its own for the time of one message and waits until it has been
    /// called. Without that wait a test could look at the cache before the letter message has
    /// arrived.
    /// </summary>
    void Say(params VarData[] args)
    {
        var isHeard = false;
        bool Hear(VarList heard) => isHeard = true;
        NetManager.Instance.regCustomHandler(ServerCustom.letter, Hear);
        _lobby.SayCustom((int)ServerCustom.letter, args);
        _lobby.Until(() => isHeard);
        NetManager.Instance.unregCustomHandler(ServerCustom.letter, Hear);
    }

    /// <summary>Letters with these numbers, as the server lists them.</summary>
    void List(LetterType type, IEnumerable<int> serials, string gift = "", bool isRead = false) => Say("list", (byte)type, $"[{string.Join(',', serials.Select(serial =>
        $"""[{serial},46000.5,"","<b>Ben",{(int)type},"title {serial}","<i>text","{gift}",{(isRead ? "true" : "false")},{(gift == "" ? "true" : "false")}]"""))}]");

    /// <summary>
    /// Gives the serial numbers in cached order, such as "12 11 9". Reading the list can also make
    /// the client ask the server for more.
    /// </summary>
    static string Cached(LetterType type) => string.Join(' ', Instance.GetLetterList(type).Select(static letter => letter.serialNo));

    [Fact]
    public void Pages_go_on_after_the_newest_letter()
    {
        Assert.Equal("", Cached(LetterType.Give));
        // With nothing cached the client asks from 0 for a full page of 100.
        _lobby.UntilHeard("letter list,2,0,100");
        List(LetterType.Give, [9, 8, 7]);
        List(LetterType.Give, [12, 11]);
        Assert.Equal("12 11 9 8 7", Cached(LetterType.Give));
        // The reading just before this came too soon after the last request to cause another.
        // After five seconds the next one does.
        _client.Step(5.1f);
        Assert.Equal("12 11 9 8 7", Cached(LetterType.Give));
        // The newest is 12 and five are held, so it asks from 13 for the 95 that still fit.
        _lobby.UntilHeard("letter list,2,13,95");
        Assert.Equal(2, _lobby.Heard.Count(static heard => heard.StartsWith("letter list,2")));

        // The server keeps more than a page.
        List(LetterType.System, Enumerable.Range(101, 100).Reverse());
        Say("delete", 150L);
        _lobby.UntilHeard("letter list,4,201,1");
    }

    [Fact]
    public void A_letter_that_comes_right_after_a_list_is_asked_for_later()
    {
        Instance.GetLetterList(LetterType.Give);
        List(LetterType.Give, [1]);
        // Word of a new letter comes within the wait that follows a request. It must not be lost:
        // once the wait is over the client asks by itself from 2, for 99.
        Say("new", (byte)LetterType.Give);
        _client.Step(5.2f);
        _lobby.UntilHeard("letter list,2,2,99");
    }

    [Fact]
    public void Broken_lists_leave_what_is_sound()
    {
        List(LetterType.Give, [2, 1]);
        // 2 is already there and is reported, but 3 from the same list is kept.
        List(LetterType.Give, [3, 2]);
        Assert.Equal("letter list failed, exist same serialNo, 2", _client.TakeErrors());
        // The first entry is too short and is left out; letter 4 after it is taken, though its
        // gift is no list. That shows only when the gift is read below, which gives null and an
        // error.
        Say("list", (byte)LetterType.Give, "[[5],[4,46000,\"\",\"\",2,\"\",\"\",\"no list\",true,true]]");
        Assert.StartsWith("letter list failed, ", _client.TakeErrors());
        Say("list", (byte)9, "[]");
        Assert.NotEmpty(_client.TakeErrors());
        Assert.Equal("4 3 2 1", Cached(LetterType.Give));
        Assert.Null(Instance.GetLetter(4)!.appendixList);
        Assert.NotEmpty(_client.TakeErrors());
    }

    [Fact]
    public void A_letter_is_new_until_its_gift_is_taken()
    {
        Say("unread", (int)LetterType.System, 2);
        List(LetterType.System, [1], Gift);
        List(LetterType.System, [2]);
        // Two are unread. Letter 2 is done by reading, letter 1 still has its gift, and 99 is
        // unknown and changes nothing, so 1 remains.
        Say("readed", 1L, 2L, 99L);
        Assert.Equal(1, Instance.GetAllUnreadCount());
        Say("getAppendix", 1L);
        // Told twice, the taking must be counted once, or the count would fall below zero.
        Say("getAppendix", 1L);
        Assert.Equal(0, Instance.GetAllUnreadCount());
        Say("new", (byte)LetterType.Give);
        Assert.Equal(1, Instance.GetUnreadCount(LetterType.Give));
    }

    [Fact]
    public void What_others_write_is_shown_as_they_wrote_it()
    {
        List(LetterType.Request, [1], Gift);
        var letter = Instance.GetLetter(1)!;
        // The opening brackets are exchanged for a similar sign, so that markup in a name or text
        // is not carried out.
        Assert.Equal("‹b>Ben wants coins. ‹i>text", letter.showContent);
        // In a request the gift is what the other player asks for, so there is nothing to take.
        Assert.Equal(AppendixState.None, letter.appendixState);
    }

    /// <summary>As many as a season can leave.</summary>
    [Fact]
    public void Ten_gifts_lie_on_the_sheet_below_the_words()
    {
        WindowDatabase.ShowWindow<LetterWindow>();
        _client.StepUntil(static () => WindowDatabase.GetWindow<LetterWindow>() is { IsShow: true });
        var window = WindowDatabase.GetWindow<LetterWindow>()!;
        // Without its outer brackets Gift is a single object, and ten of them joined make one
        // array.
        List(LetterType.System, [1], $"[{string.Join(',', Enumerable.Repeat(Gift[1..^1], 10))}]");
        window.listView.onItemClick.Raise(window.listView.GetItem(1L)!);
        _client.Step(0.1f);

        var form = window.letterInfoForm;
        var sheet = form.Node.Get<Rect>()!;
        var words = form.page!.Node.Get<Rect>()!.BoundsIn(sheet);
        var gifts = form.Node.GetAllBelow<AppendixItem>().ConvertAll(gift => gift.Node.Get<Rect>()!.BoundsIn(sheet));
        Assert.Equal(10, gifts.Count);
        // Y grows upwards here: a gift lies below the words when its top is under their lower
        // edge.
        Assert.All(gifts, gift => Assert.True(gift.X > sheet.area.X && gift.Right < sheet.area.Right && gift.Top < words.Y));
        Assert.True(words.Height > 3 * form.content!.size);
    }

    [Fact]
    public void The_window_does_for_all_only_what_can_be_done()
    {
        WindowDatabase.ShowWindow<LetterWindow>();
        _client.StepUntil(static () => WindowDatabase.GetWindow<LetterWindow>() is { IsShow: true });
        var window = WindowDatabase.GetWindow<LetterWindow>()!;
        List(LetterType.System, [1], Gift, isRead: true);       // waits
        List(LetterType.System, [2], isRead: true);
        List(LetterType.System, [3]);
        Assert.Equal("3/100", window.letterAmount!.text);

        window.getAllAppendixButton!.onClick.Raise();
        _lobby.UntilHeard("letter getAppendix,1");
        _lobby.UntilHeard("letter readed,3");
        // Only letter 2 may go: 1 still holds its gift, and the server has not confirmed that 3 is
        // read.
        window.deleteAllLetterButton!.onClick.Raise();
        _lobby.UntilHeard("letter delete,2");

        window.listView.onItemClick.Raise(window.listView.GetItem(1L)!);
        var form = window.letterInfoForm;
        // While the gift waits the letter can be closed or its gift taken, but it cannot be
        // deleted. Once it is taken, deleting replaces taking.
        Assert.Equal((true, false, true), (form.closeButton!.Node.Active, form.deleteButton!.Node.Active, form.getAppendixButton!.Node.Active));
        Say("getAppendix", 1L);
        Assert.Equal((true, true, false), (form.closeButton.Node.Active, form.deleteButton.Node.Active, form.getAppendixButton.Node.Active));
        // The open letter is among the deleted, so its form must close. Only letter 3 is left.
        Say("delete", 1L, 2L);
        Assert.False(form.Node.Active);
        Assert.Equal("1/100", window.letterAmount.text);

        window.mainPageContainer.currentPageIndex = 2;
        Assert.Equal(LetterType.Request, window.GetCurrentLetterType());
        Assert.Equal((false, true), (window.deleteAllLetterButton.Node.Active, window.refusal!.Active));
    }
}
