/*
 * Checks who hears a line of chat, what is kept for those who are away, and what the server drops
 * or cleans. Enter connects a player and returns a list that goes on filling while the game runs,
 * so a test can compare it at any later moment. Say sends a line and calls Settle, which lets the
 * server and the listeners catch up; without that, an empty list would prove nothing. Time moves
 * on through Advance, on which the limits for floods and the delayed answers depend.
 */
namespace Skarn.Server.Tests;

public sealed class ChatTests : IDisposable
{
    readonly TestGame _game = new();

    public void Dispose() => _game.Dispose();

    /// <summary>What somebody hears, as "type name: line".</summary>
    List<string> Enter(string name, out TestPlayer player)
    {
        List<string> heard = [];
        player = _game.Connect(name);
        // Listens before the first pass of the game, so that lines kept for the player and sent as
        // he enters are not missed.
        player.Net.Receiver.OnChat += (_, chat) => heard.Add($"{(chat.offline ? "offline " : "")}{chat.chatType} {chat.srcName}: {chat.chatContent}");
        // A lambda cannot capture an out parameter, hence the copy.
        var entering = player;
        _game.Until(() => entering.Me != null);
        return heard;
    }

    /// <summary>Says something, and something else to which all have listened when this returns.</summary>
    void Say(TestPlayer player, NetClient.ChatType type, string line, string other = "")
    {
        player.Net.Sender.Chat(type, line, other);
        Settle(player);
    }

    /// <summary>
    /// An idle message is answered after what was sent before it on the same connection. The
    /// speaker goes first: once he has his answer, the server has dealt with his line, and an
    /// answer to each other player then comes behind whatever that line sent him. Players who are
    /// not in the list or have no Me are not waited for.
    /// </summary>
    void Settle(TestPlayer player)
    {
        var isAnswered = false;
        player.Net.Receiver.OnIdle += (_, _) => isAnswered = true;
        player.Net.Sender.Idle();
        _game.Until(() => isAnswered);
        // Others have connections of their own.
        foreach (var other in _game.Players.Where(other => other != player && other.Me != null))
        {
            var isHeard = false;
            other.Net.Receiver.OnIdle += (_, _) => isHeard = true;
            other.Net.Sender.Idle();
            _game.Until(() => isHeard);
        }
    }

    [Fact]
    public void Lines_reach_whom_they_are_meant_for()
    {
        var (annaHears, benHears, carlHears, doraHears) = (Enter("anna", out var anna), Enter("ben", out var ben), Enter("carl", out var carl), Enter("dora", out _));
        _game.Fight(anna, ben, carl);       // the second is in the other group
        Say(anna, NetClient.ChatType.world, "all");
        Say(anna, NetClient.ChatType.battle, "battle");
        Say(anna, NetClient.ChatType.battleGroup, "group");
        Say(anna, NetClient.ChatType.team, "team");         // she has none
        Say(anna, NetClient.ChatType.count, "the server's own");
        Say(anna, NetClient.ChatType.whisper, "dora", "dora");
        // Anna hears her own lines to the world, the battle and the group, but not her whisper.
        // The lines for team and count reach nobody.
        Assert.Equal(["world anna: all", "battle anna: battle", "battleGroup anna: group"], annaHears);
        Assert.Equal(["world anna: all", "battle anna: battle"], benHears);
        Assert.Equal(["world anna: all", "battle anna: battle", "battleGroup anna: group"], carlHears);
        Assert.Equal(["world anna: all", "whisper anna: dora"], doraHears);
    }

    [Fact]
    public void Who_is_away_finds_the_last_lines_until_he_has_looked_at_them()
    {
        Enter("ben", out var ben);
        Enter("anna", out var anna);
        _game.Leave(ben);
        // One line more than is kept: of 1 to 21 the first is lost, and Range(2, 20) expects 2 to
        // 21.
        for (var line = 1; line <= 21; line++)
        {
            // Gives the limit on floods time to recover, or it would swallow some of the 21 lines.
            _game.Advance(1000);
            Say(anna, NetClient.ChatType.whisper, $"line {line}", "ben");
        }
        _game.Restart();
        // Settle waits for everybody in the list who has a Me, so players from before the restart
        // must not stay in it.
        _game.Players.Clear();

        var heard = Enter("ben", out ben);
        Settle(ben);
        Assert.Equal(Enumerable.Range(2, 20).Select(line => $"offline whisper anna: line {line}"), heard);
        ben.Custom(ClientCustom.chat, "clearOffline", "anna");
        // The server must have handled the clearing before ben comes back, or he could be sent the
        // lines again.
        Settle(ben);
        _game.Players.Clear();
        heard = Enter("ben", out ben);
        Settle(ben);
        Assert.Empty(heard);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Lines_to_a_dead_connection_come_with_the_next(bool isDiskFull)
    {
        var heard = Enter("ben", out var ben);
        Enter("anna", out var anna);
        using var disk = isDiskFull ? _game.FillDisk(anna) : null;
        // Ben's client is no longer run but has not said goodbye, so the server can still take him
        // for present when anna whispers.
        _game.Players.Remove(ben);
        _game.Advance(1000);
        Say(anna, NetClient.ChatType.whisper, "are you there?", "ben");
        Assert.Empty(heard);
        heard = Enter("ben", out _);
        // Enter returns as soon as Me is there; the kept line may come a little later.
        _game.Until(() => heard.Count > 0);
        Assert.Equal(["offline whisper anna: are you there?"], heard);
    }

    [Fact]
    public void Strangers_cannot_keep_out_the_lines_of_friends()
    {
        var (ben, anna) = (new Account("ben", []), new Account("anna", []));
        ben.Know("anna", SocialityGroup.friends, _game.Date);
        // Twenty strangers with twenty lines each offer 400 lines. After that one more stranger is
        // refused, while a friend's line is still taken and stands last.
        for (var stranger = 0; stranger < 20; stranger++)
            for (var line = 0; line < 20; line++) ben.KeepLine(new($"stranger{stranger}", []), "buy!", _game.Date);
        Assert.False(ben.KeepLine(new("another", []), "buy!", _game.Date));
        Assert.True(ben.KeepLine(anna, "hello", _game.Date));
        Assert.Equal("hello", ben.KeptLines.Last().Text);
    }

    [Fact]
    public void The_black_list_silences_at_once()
    {
        var heard = Enter("ben", out var ben);
        Enter("anna", out var anna);
        Say(anna, NetClient.ChatType.whisper, "hello", "ben");
        ben.Custom(ClientCustom.sociality, "blackList", "anna");
        // Without this, anna's next line, on another connection, could overtake ben's request.
        Settle(ben);
        Say(anna, NetClient.ChatType.whisper, "still there?", "ben");
        Say(anna, NetClient.ChatType.world, "ben!");
        Assert.Equal(["whisper anna: hello"], heard);
    }

    [Fact]
    public void Floods_end_at_the_server()
    {
        var heard = Enter("ben", out _);
        Enter("anna", out var anna);
        // Sent in one go and without Say, so that no time is given between the lines. Eight of the
        // fifty arrive, and the sender is told by sendChatCD.
        for (var line = 0; line < 50; line++) anna.Net.Sender.Chat(NetClient.ChatType.whisper, "buy!", "ben");
        Settle(anna);
        Assert.Equal(8, heard.Count);
        Assert.Contains("sendChatCD", anna.Heard);
        _game.Advance(1000);
        Say(anna, NetClient.ChatType.whisper, "sorry", "ben");
        Assert.Equal("whisper anna: sorry", heard[^1]);
    }

    /// <summary>Each line to all costs the server as much as there are players.</summary>
    [Fact]
    public void An_address_says_only_so_much_to_all_however_many_it_has()
    {
        var heard = Enter("ben", out _);
        for (var number = 0; number < 6; number++)
        {
            Enter($"eve{number}", out var eve);
            for (var line = 0; line < 4; line++) Say(eve, NetClient.ChatType.world, $"{number} {line}");
        }
        Assert.Equal(Enumerable.Range(0, 20).Select(static line => $"world eve{line / 4}: {line / 4} {line % 4}"), heard);
    }

    /// <summary>
    /// White space of any kind shrinks to one blank and vanishes at the ends; invisible characters
    /// go, but those that hold an emoji together stay. Null means that nobody hears the line.
    /// </summary>
    [Theory]
    [InlineData("  so\nmany\u2028lines\t", "so many lines")]
    [InlineData("hid\u00ADden\u202E", "hidden")]
    [InlineData("b\u034Fa\u200Dd 坏\uFE00话", "bad 坏话")]
    [InlineData("👩‍🍳 糖 1️⃣ \u3164", "👩‍🍳 糖 1️⃣")]
    [InlineData(" \r\n ", null)]
    [InlineData("@@7|3.5", null)]
    public void Lines_are_single_and_seen(string written, string? read)
    {
        var heard = Enter("anna", out var anna);
        Say(anna, NetClient.ChatType.world, written);
        // A line that is one character too long is dropped whole and not cut, so it never shows up
        // in the list.
        Say(anna, NetClient.ChatType.world, new('x', ChatLine.Longest + 1));
        Assert.Equal(read == null ? [] : ["world anna: " + read], heard);
    }

    [Fact]
    public void A_computer_friend_answers_after_a_moment()
    {
        var heard = Enter("anna", out var anna);
        Say(anna, NetClient.ChatType.whisper, "你好", "pal_1");
        _game.Advance(900);
        Settle(anna);
        Assert.Empty(heard);
        // Together with the 900 before, 3000 have now passed. Only the name is compared, as the
        // words of the answer are not what matters here.
        _game.Advance(2100);
        _game.Until(() => heard.Count > 0);
        Assert.StartsWith("whisper Jellybean: ", heard[0]);
    }
}
