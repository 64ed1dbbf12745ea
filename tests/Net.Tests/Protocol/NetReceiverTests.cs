/*
 * Feeds hand-written bodies to a client and checks what its NetReceiver tells its handlers and
 * keeps as game objects, records and server clock. A body may hold several messages, which are
 * read one after another. Tests about objects call Enter first: it sends the attribute and record
 * tables along with the player, and later changes name attributes, records and columns by their
 * index in those tables. Player and Bag read the stored state, while _heard keeps the order of
 * events.
 */
namespace Skarn.Net.Tests.Protocol;

public class NetReceiverTests
{
    readonly TestClient _client = new();
    readonly List<string> _heard = [];

    NetClient.NetReceiver Receiver => _client.Net.Receiver;

    /// <summary>
    /// The length is one byte in hex and three zeros, and it counts characters, so the text must be
    /// ASCII, shorter than 256 and without an apostrophe.
    /// </summary>
    static string Text(string text) => $"{text.Length:X2}000000'{text}'";

    [Fact]
    public void Every_kind_of_message_in_one_body_is_heard_in_order()
    {
        Receiver.OnFirstShake += (_, shake) => _heard.Add("version " + shake.needVersion);
        Receiver.OnChat += (_, chat) => _heard.Add($"{chat.chatType} {chat.chatContent} {chat.chatTime:yyyy-MM-dd HH} {chat.offline} {chat.srcUid} {chat.srcName} {chat.iconId} {chat.level}");
        Receiver.OnMenu += (_, menu) => _heard.Add($"{menu.serial} {menu.photo} {menu.title} {menu.content} {string.Join('+', menu.menus)}");
        Receiver.OnDialog += (_, dialog) => _heard.Add($"{dialog.serial} {dialog.dialogType} {dialog.paras}");
        Receiver.OnCustom += (_, custom) => _heard.Add($"custom {custom.customId} {custom.args}");
        Receiver.OnRpcResult += (_, result) => _heard.Add($"result {result.rpcSerial} {result.args}");
        Receiver.OnInfo += (_, info) => _heard.Add($"{info.type} {info.content} {string.Join('+', info.paras ?? ["none"])}");

        // The lone 01 costs only itself: the next message is read from the byte behind it. The
        // chat's double is 0.5, noon on day zero of OLE dates.
        _client.Hear(
            "02" + Text("1.2") + Text("key") + "09000000"
            + "0A 04" + Text("hi") + "000000000000E03F 01" + Text("u") + Text("n") + "02000000 03000000"    // half a day
            + "01"                                                                                          // not known
            + "0C 0700000000000000" + Text("p") + Text("t") + Text("c") + "0200" + Text("x") + Text("y")
            + "0D 0800000000000000" + Text("box") + "0100 01 01"
            + "63 05 0200 04 2A000000 0A 0100000002000000"
            + "09 0600000000000000 0000"
            + "0B 01" + Text("tip") + "0200 02 07 08" + Text("z"));
        // The body ends after the text, so paras stays null, which the handler prints as "none".
        _client.Hear("0B 02" + Text("bare"));

        Assert.Equal(
            [
                "version 1.2", "battle hi 1899-12-30 12 True u n 2 3", "7 p t c x+y", "8 box True", "custom 5 42,1-2", "result 6 ", "tips tip 7+z",
                "messageBox bare none",
            ], _heard);
        Assert.Equal(9, _client.Net.MsgSerial);
    }

    [Fact]
    public void An_argument_of_an_unknown_kind_is_empty_and_not_left_from_an_earlier_message()
    {
        Receiver.OnCustom += (_, custom) => _heard.Add(custom.args.ToString());

        _client.Hear("63 01 0100 04 2A000000");
        // 0C is no kind the reader knows. The entry still takes its place in args, as null and not
        // as the 42 before it.
        _client.Hear("63 01 0100 0C");

        Assert.Equal(["42", "null"], _heard);
    }

    [Fact]
    public void A_failing_message_or_handler_costs_only_the_rest_of_its_body()
    {
        Receiver.OnFrame += (_, frame) =>
        {
            _heard.Add("frame " + frame.frame);
            if (frame.frame == 1) throw new("broken handler");
        };

        // Behind another message, as a body that begins with a frame is a battle's.
        _client.Server.Receive("01 32 01000000 32 02000000");
        // Two of the four bytes of a frame number: no handler is called, and the next body is read
        // as usual.
        _client.Server.Receive("01 32 0300");
        _client.Server.Receive("01 32 04000000");
        _client.Net.Update();

        Assert.Equal(["frame 1", "frame 4"], _heard);
    }

    // Attributes 0 hp, 1 name, 2 of a kind that does not travel; record 0 bag with a text and a number.
    static readonly string Tables = "0300" + Text("hp") + "04" + Text("name") + "08" + Text("raw") + "0B" + "0100" + Text("bag") + "02 08 04";

    /// <summary>
    /// Enters as a new player at server time 200.0, with hp 100 and name Ann under the indexes 0
    /// and 1 of Tables, then two rows for record 0: sword,1 and apple,5.
    /// </summary>
    void Enter() => _client.Hear("03 01 0000000000006940" + Tables + Text("me") + Text("player")
        + "0200 0000 64000000 0100" + Text("Ann")
        + "0100 0000 0200" + Text("sword") + "01000000" + Text("apple") + "05000000");

    NetClient.NetGameObj Player => Receiver.GetGameObj("me")!;

    string Bag => string.Join(' ', Enumerable.Range(0, Player.GetRecordRows("bag")).Select(row => Player.QueryRecordRowValues("bag", row)));

    [Fact]
    public void The_server_clock_goes_on_from_the_entry_whatever_the_local_date_does()
    {
        Assert.Equal(_client.Clock.Date.DateTime, Receiver.serverTime);
        Enter();
        _client.Clock.Advance(1500);
        _client.Clock.Date = _client.Clock.Date.AddDays(3);

        // 200 days from the zero of OLE dates give the midnight; the 1.5 seconds come from the
        // clock, not the date.
        Assert.Equal(new DateTime(1900, 7, 18, 0, 0, 1, 500), Receiver.serverTime);
    }

    [Theory]
    [InlineData(-3600, -3600)]      // summer time is over there
    [InlineData(-5, 0)]             // the answer was on its way
    public void The_server_clock_follows_when_the_server_sets_its_own(int told, int taken)
    {
        Enter();
        var before = Receiver.serverTime;
        _client.Hear("00 0000000000000000" + Convert.ToHexString(BitConverter.GetBytes(before.AddSeconds(told).ToOADate())));
        _client.Clock.Advance(1000);

        // An hour back is taken over whole, 5 seconds back are ignored; the added second is the
        // 1000 ms just advanced.
        Assert.Equal(before.AddSeconds(taken + 1), Receiver.serverTime);
    }

    [Fact]
    public void Objects_follow_the_server_and_tell_only_of_changes()
    {
        Receiver.OnEntryGame += (_, entry) =>
        {
            // Attributes and records are filled before the entry event, so they can be read here,
            // and callbacks added now hear only later changes.
            _heard.Add($"entered {entry.uid} {entry.newPlayer} {Player.QueryAttr("hp")} {Player.QueryAttr("name")} {Bag}");
            Player.AddAttrCallback("hp", change => _heard.Add("hp " + change.newValue));
            Player.AddRecordCallback("bag", _ => _heard.Add("bag " + Bag));
        };

        Enter();
        _client.Hear("1E" + Text("me") + "0100 0000 32000000");
        _client.Hear("1F" + Text("me") + "0000 0100 0100" + Text("pear") + "02000000");
        _client.Hear("20" + Text("me") + "0000 0000");
        // Replaces a row: the count of rows comes first and then the row's number, while the
        // insertion above has the place first.
        _client.Hear("21" + Text("me") + "0000 0100 0100" + Text("plum") + "03000000");
        // Sets column 1 in both rows with a callback after each cell, so one message gives two bag
        // events.
        _client.Hear("22" + Text("me") + "0000 01 09000000");
        _client.Hear("23" + Text("me") + "0000 0100 0000 00" + Text("fig"));
        _client.Hear("24" + Text("me") + "0000");

        Assert.Equal(
            [
                "entered me True 100 Ann sword,1 apple,5",
                "hp 50",
                "bag sword,1 pear,2 apple,5",
                "bag pear,2 apple,5",
                "bag pear,2 plum,3",
                "bag pear,9 plum,3", "bag pear,9 plum,9",
                "bag fig,9 plum,9",
                "bag ",
            ], _heard);
    }

    [Fact]
    public void A_server_that_was_restarted_has_other_objects()
    {
        Enter();
        _client.Hear("14" + Text("17") + Text("room") + "0000 0000");
        _client.Server.Report.OnSockReset();
        _client.Hear("02" + Text("") + Text("key") + "09000000");
        Enter();
        // The room was added before the reset; the shake and entry after it must leave only the
        // new objects.
        Assert.Null(Receiver.GetGameObjByClassType("room"));
        Assert.Equal(100, (int)Player.QueryAttr("hp"));
    }

    [Fact]
    public void A_misspelled_attribute_is_told_once()
    {
        Enter();
        var log = new DebugLog();
        Logger.SetLogger(log);
        Player.AddAttrCallback("hq", _ => { });
        // The second use of the wrong name, after AddAttrCallback: it yields a null value and adds
        // no second line to the log.
        Assert.True(Player.QueryAttr("hq").IsNull);
        Assert.Equal(100, (int)Player.QueryAttr("hp"));
        Logger.SetLogger(null);

        Assert.Equal(["the server's player has no attribute 'hq'"], log.Where(static line => line.Contains("attribute")));
    }

    sealed class DebugLog : System.Collections.Concurrent.ConcurrentQueue<string>, ILogger
    {
        public void Debug(object? message) => Enqueue($"{message}");
        public void Warning(object? message) { }
        public void Error(object? message) { }
        public void Exception(Exception e) { }
        public void Assert(bool condition, string message) { }
    }

    [Fact]
    public void An_object_that_comes_again_is_filled_anew_without_a_word_to_its_handlers()
    {
        Enter();
        Player.AddAttrCallback("hp", change => _heard.Add("hp " + change.newValue));
        Receiver.OnAddGameObj += (_, obj) => _heard.Add($"added {obj.uid} {Player.QueryAttr("hp")} '{Player.QueryAttr("name")}' '{Bag}'");
        Receiver.OnRemoveGameObj += (_, obj) => _heard.Add($"removed {obj.uid} {obj.classType}");

        // The uid is known, so the same object is refilled: hp 7, no name, no rows. Its class
        // stays player, and the hp callback is silent until the next change.
        _client.Hear("14" + Text("me") + Text("other") + "0100 0000 07000000 0100 0000 0000");
        _client.Hear("1E" + Text("me") + "0100 0000 08000000");
        Assert.Same(Player, Receiver.GetGameObjByClassType("player"));
        _client.Hear("15" + Text("me"));

        Assert.Equal(["added me 7 '' ''", "hp 8", "removed me player"], _heard);
        Assert.Null(Receiver.GetGameObj("me"));
    }

    [Theory]
    [InlineData("1E", "0100 0300 01000000")]       // no such attribute
    [InlineData("1E", "0100 FFFF 01000000")]
    [InlineData("1E", "0100 0200 01000000 FF")]    // of a kind that does not travel
    [InlineData("1F", "0100 0000 0000")]           // no such record
    [InlineData("1F", "0000 FFFF 0100")]           // no such place
    [InlineData("22", "0000 02 01000000")]         // no such column
    public void A_change_that_names_what_does_not_exist_drops_the_rest_of_its_body(string message, string change)
    {
        Enter();
        Receiver.OnFrame += (_, _) => _heard.Add("frame");
        var bag = Bag;

        // The tables have attributes 0 to 2, record 0 and its columns 0 and 1. An index outside
        // them, or a value for attribute 2, stops the reading, so the frame behind it goes
        // unheard.
        _client.Hear(message + Text("me") + change + "32 01000000");
        Assert.Empty(_heard);
        // The bag has two rows, so there is no row 9. The removal is still read to its end, and
        // the frame behind it is found.
        _client.Hear("20" + Text("me") + "0000 0900 32 01000000");      // no such row: only this change is lost

        Assert.Equal(["frame"], _heard);
        Assert.Equal(bag, Bag);
    }
}
