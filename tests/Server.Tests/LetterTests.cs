/*
 * Sends letters through a running test server and checks how they are listed, read, emptied,
 * deleted and granted. WriteToAll lets one player write to everybody as game master; letters with
 * gifts arrive as System and those without as News. Ask puts a question about letters and waits
 * for its answer, and List turns such an answer into JSON arrays, newest letter first. Serial
 * reads the number by which a letter is named in later questions. Tests that look at another
 * player's letters first wait until that player has heard of them.
 */
using System.Text.Json;

namespace Skarn.Server.Tests;

public sealed class LetterTests : IDisposable
{
    readonly TestGame _game = new();

    public void Dispose() => _game.Dispose();

    const byte Request = 1, Give = 2, News = 3, System = 4;

    /// <summary>Asks for something about letters, and returns what the server says about them.</summary>
    List<string> Ask(TestPlayer player, params VarData[] args)
    {
        // Earlier lines must go first, or an old answer of the same kind would end the wait at
        // once. The list returned is the player's own Heard: it goes on growing, and the next Ask
        // empties it.
        player.Heard.Clear();
        player.Custom(ClientCustom.letter, args);
        _game.Until(() => player.Heard.Exists(heard => heard.StartsWith($"letter {args[0]}")));
        return player.Heard;
    }

    /// <summary>
    /// Without other arguments it asks for up to 100 letters from the top. In the arrays returned,
    /// value 0 is the serial, 5 the title and 7 the gifts as JSON text.
    /// </summary>
    List<JsonElement> List(TestPlayer player, byte type, long first = 0, int count = 100)
    {
        var answer = Ask(player, "list", type, first, count).Find(static heard => heard.StartsWith("letter list,"))!;
        return [.. JsonDocument.Parse(answer[$"letter list,{type},".Length..]).RootElement.EnumerateArray()];
    }

    static long Serial(JsonElement letter) => letter[0].GetInt64();

    static long Gold(TestPlayer player) => (long)player.Me!.QueryAttr(CapitalName.gold);

    /// <summary>
    /// Gifts are pairs of item and amount. It does not wait for anything, so callers have to wait
    /// for the notice or ask something themselves.
    /// </summary>
    void WriteToAll(TestPlayer master, string title, params VarData[] gifts) => master.Custom(ClientCustom.GMInput, ["player", "letter", title, "text", .. gifts]);

    [Fact]
    public void A_gift_is_taken_once_also_when_the_answer_was_lost()
    {
        var (gina, anna) = (_game.Enter("gina"), _game.Enter("anna"));
        WriteToAll(gina, "feast", "Gold", 200, "Gems", 1);
        _game.Until(() => anna.Heard.Contains($"letter new,{System}"));
        var before = Gold(anna);
        var letter = Serial(List(anna, System).Single());
        // The answer is pairs of letter type and number unread; only the one System letter counts
        // here.
        Assert.Equal($"letter unread,{Request},0,{Give},0,{News},0,{System},1", Ask(anna, "unread").Single());

        // The server hears it, but the client does not hear the server.
        anna.Custom(ClientCustom.letter, "getAppendix", letter, letter);
        anna.Net.Disconnect();
        _game.Until(() => anna.Heard.Contains("disconnected"));
        _game.Restart();
        _game.Players.Clear();
        anna = _game.Enter("anna");
        Ask(anna, "getAppendix", letter);
        Assert.Contains($"letter getAppendix,{letter}", anna.Heard);
        // Her client counts the letter down, which the server no longer counts.
        _game.Until(() => anna.Heard.Contains($"letter unread,{Request},0,{Give},0,{News},0,{System},0"));
        // 200 once, although the letter has been named three times by now, twice before the
        // restart and once after it.
        Assert.Equal(before + 200, Gold(anna));
        Ask(anna, "getAppendix", letter);
        Assert.Equal(before + 200, Gold(anna));
        Assert.True(List(anna, System).Single()[9].GetBoolean());
        Assert.EndsWith($"{System},0", Ask(anna, "unread").Single());
    }

    /// <summary>Clients refuse a message with more than 127 values, and look for what came out of a box in the box's own.</summary>
    [Fact]
    public void All_that_lies_in_many_letters_is_told_in_parts_that_tear_no_box_open()
    {
        // Eight letters with five things make 40 things, each told in four values, which is 160
        // values and too many for one message.
        const int letters = 8, things = 5;      // in each: a box and what is in it
        var (gina, anna) = (_game.Enter("gina"), _game.Enter("anna"));
        for (var letter = 0; letter < letters; letter++) WriteToAll(gina, "feast", "WelcomeGift", 1);
        _game.Until(() => anna.Heard.Count(static heard => heard == $"letter new,{System}") == letters);
        Ask(anna, ["getAppendix", .. List(anna, System).Select(static letter => (VarData)Serial(letter))]);

        var notices = anna.Heard.FindAll(static heard => heard.StartsWith("ObtainItemNoyice"));
        Assert.All(notices, static notice => Assert.StartsWith("ObtainItemNoyice WelcomeGift,1,", notice));
        // 31 things would fit into 127 values, but that would cut the seventh box apart. So the
        // first part ends after six boxes, or 30 things, and the second tells the other two boxes,
        // or 10 things.
        Assert.Equal([30 * 4, 10 * 4], notices.Select(static notice => notice.Split(',').Length));
        Assert.Equal(letters * things * 4, notices.Sum(static notice => notice.Split(',').Length));
    }

    [Fact]
    public void Experience_in_a_letter_asks_at_once_who_shall_learn()
    {
        var (gina, anna) = (_game.Enter("gina"), _game.Enter("anna"));
        WriteToAll(gina, "prize", "HeroExperience", 300);
        WriteToAll(gina, "feast", "Gold", 1);
        _game.Until(() => anna.Heard.Count(static heard => heard == $"letter new,{System}") == 2);
        var letters = List(anna, System);
        // The newest letter comes first, so letters[1] is the prize and letters[0] the feast.
        Ask(anna, "getAppendix", Serial(letters[1]));
        _game.Until(() => anna.Heard.Contains("selectHasHero HeroExperience,300"));
        // Whoever has chosen nobody is not asked again for other gifts.
        anna.Net.Sender.DialogResult(anna.Decision, -1);
        Ask(anna, "getAppendix", Serial(letters[0]));
        Ask(anna, "unread");
        Assert.DoesNotContain(anna.Heard, static heard => heard.StartsWith("selectHasHero"));
    }

    /// <summary>
    /// The letter with an unknown item must reach nobody, so just two titles are listed. Ben's
    /// account is made after they were written and gets neither.
    /// </summary>
    [Fact]
    public void Who_is_away_finds_letters_to_everybody_and_new_players_only_their_welcome()
    {
        _game.Enter("anna").Net.Disconnect();
        var gina = _game.Enter("gina");
        WriteToAll(gina, "first");
        WriteToAll(gina, "second");
        WriteToAll(gina, "broken", "NoSuchItem", 1);
        Assert.Equal(["second", "first"], List(gina, News).Select(static letter => letter[5].GetString()));
        _game.Restart();
        _game.Players.Clear();
        Assert.Empty(List(_game.Enter("ben"), News));
        // The second visit shows that letters to everybody are not handed out again at each login.
        for (var visit = 0; visit < 2; visit++)
        {
            var anna = _game.Enter("anna");
            Assert.Equal(["second", "first"], List(anna, News).Select(static letter => letter[5].GetString()));
        }
    }

    /// <summary>
    /// A player keeps at most 100 letters of a type. With 101 news a read one gives way, here from
    /// the middle of the list; with 101 gifts nothing that still waits may be dropped.
    /// </summary>
    [Fact]
    public void Old_news_make_room_but_gifts_that_wait_do_not()
    {
        var gina = _game.Enter("gina");
        for (var letter = 1; letter <= 100; letter++) WriteToAll(gina, $"news {letter}");
        var letters = List(gina, News);
        Ask(gina, "readed", Serial(letters[50]));
        gina.Heard.Clear();
        WriteToAll(gina, "news 101");
        _game.Until(() => gina.Heard.Contains($"letter new,{News}"));
        Assert.Contains($"letter delete,{Serial(letters[50])}", gina.Heard);
        // Starting at the serial after that of "news 100" and taking one letter gives just the new
        // one. A negative count gives an empty list.
        Assert.Equal("news 101", Assert.Single(List(gina, News, first: Serial(letters[0]) + 1, count: 1))[5].GetString());
        Assert.Empty(List(gina, News, count: -20));

        for (var letter = 1; letter <= 101; letter++) WriteToAll(gina, $"gift {letter}", "Gold", 1);
        // Gift 101 is not listed while 100 untaken ones fill the place, but it is not lost: it
        // appears as soon as one is deleted below.
        Assert.Equal("gift 100", List(gina, System)[0][5].GetString());
        var first = Serial(List(gina, System, count: 1).Single());
        // A serial that does not exist is confirmed like the other, so a client can drop a letter
        // that the server no longer has.
        Ask(gina, "delete", first, 999_999L);
        Assert.Contains($"letter delete,{first},999999", gina.Heard);
        Assert.Equal("gift 101", List(gina, System)[0][5].GetString());
    }

    /// <summary>
    /// Gina wishes for something and Anna grants it by taking the appendix of the request. The
    /// amount must leave Anna once and reach Gina as a Give letter, or nothing may move and the
    /// request stays.
    /// </summary>
    [Theory]
    [InlineData("Gold", 50, true)]
    [InlineData("Gold", 100_000, false)]        // more than she has
    [InlineData("HeroPlum", 1, false)]          // a part of her
    public void A_wish_moves_what_its_giver_owns(string item, int amount, bool isGranted)
    {
        var (gina, anna) = (_game.Enter("gina"), _game.Enter("anna"));
        WriteToAll(gina, "start", "Gold", 500);
        _game.Until(() => anna.Heard.Contains($"letter new,{System}"));
        Ask(anna, "getAppendix", Serial(List(anna, System).Single()));
        var before = Gold(anna);

        gina.Custom(ClientCustom.GMInput, "player", "wish", "anna", item, amount, "<b>please</b>");
        _game.Until(() => anna.Heard.Contains($"letter new,{Request}"));
        var wish = List(anna, Request).Single();
        anna.Heard.Clear();
        // Ask is not used here, because a refusal is told by GiftNotOwned and not by an answer to
        // getAppendix.
        anna.Custom(ClientCustom.letter, "getAppendix", Serial(wish));
        _game.Until(() => anna.Heard.Contains(isGranted ? "GiftGiven" : "GiftNotOwned"));
        Assert.Equal(isGranted ? 0 : 1, List(anna, Request).Count);
        Assert.Equal(isGranted ? before - amount : before, Gold(anna));
        var given = List(gina, Give);
        Assert.Equal(isGranted ? 1 : 0, given.Count);
        if (isGranted) Assert.Equal($$"""[{"id":"{{item}}","amount":{{amount}}}]""", given[0][7].GetString());

        anna.Custom(ClientCustom.letter, "dontBeRequest", true);
        _game.Until(() => (bool)anna.Me!.QueryAttr(PlayerAttr.dontBeRequestGift));
        gina.Custom(ClientCustom.GMInput, "player", "wish", "anna", "Gold", 1, "");
        // Only asked to wait: once Gina has her answer, the wish she sent before it has been dealt
        // with. Anna's requests must then be as many as before.
        List(gina, Give);
        Assert.Equal(isGranted ? 0 : 1, List(anna, Request).Count);
    }
}
