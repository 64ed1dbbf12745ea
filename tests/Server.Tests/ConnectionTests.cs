/*
 * Breaks, replaces and slows connections, and checks that battles and accounts come through whole.
 * Enter brings a player in, while Connect leaves him on his way, for logins that fail or must be
 * caught halfway. Until runs the game until something is true; where the order of arrival matters,
 * Alone runs a single client and the test calls the server's Update by itself, so that messages
 * pile up unread. Each test case has its own TestGame, and Restart shows what has outlived the
 * server.
 */
namespace Skarn.Server.Tests;

/// <summary>Connections break, hang and come back; accounts stay.</summary>
public sealed class ConnectionTests : IDisposable
{
    readonly TestGame _game = new();

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData(NetType.Tcp)]
    [InlineData(NetType.Udp)]
    public void Whoever_comes_back_into_a_battle_gets_all_of_it(NetType type)
    {
        var (anna, ben) = (_game.Enter("anna", type), _game.Enter("ben", type));
        _game.Fight(anna, ben);
        _game.Play(10);

        // Without a word to the server, as when a cable is pulled.
        _game.Players.Remove(anna);
        anna.Net.Clear();
        // Happens while anna is away, so her frames can only match ben's if the server sends her
        // what she has missed.
        ben.Operate((byte)SimOperationType.Express, 4, 0, 0, 0);
        _game.PlayUntil(() => ben.Frames.Skip(1).Any(frame => frame.Length > 0));
        var again = _game.Enter("anna", type);
        _game.Until(() => again.Room != null);
        Assert.Equal(["known player", "added room"], again.Heard);
        Assert.Equal(BattleState.running, again.State);
        _game.Play(10);

        // Compares the whole battle from its first frame, not just what came after her return.
        Assert.Equal(ben.Frames, again.Frames);
        again.Operate((byte)SimOperationType.Express, 5, 0, 0, 0);
        // Her own operation makes the second frame with content, which shows that she can play
        // again and not only watch.
        _game.PlayUntil(() => ben.Frames.Skip(1).Count(frame => frame.Length > 0) == 2);
    }

    [Theory]
    [InlineData(NetType.Tcp)]
    [InlineData(NetType.Udp)]
    public void A_slow_reader_still_gets_everything(NetType type)
    {
        var (anna, ben) = (_game.Enter("anna", type), _game.Enter("ben"));
        _game.Fight(anna, ben);
        var operation = new byte[13];
        // 20,000 operations of 13 bytes make 260,000 bytes that anna does not read for now.
        for (var count = 0; count < 20_000; count++)
        {
            Random.Shared.NextBytes(operation);
            // NextBytes fills the whole array, so the type has to be put back after it.
            operation[0] = (byte)SimOperationType.StopMove;
            ben.Operate(operation);
        }
        using (anna.StopReading())
        {
            for (var frame = 0; frame < 300; frame++) _game.Advance(TestGame.FrameTime);
        }
        // 300 steps in the loop and one frame more. Leaving the using block has let anna read
        // again, so she can catch up.
        _game.Until(() => anna.FrameCount == 301 && ben.FrameCount == 301);

        Assert.Equal(ben.Frames, anna.Frames);
        Assert.DoesNotContain("disconnected", anna.Heard);
    }

    [Fact]
    public void An_account_belongs_to_who_came_first_and_outlives_the_server()
    {
        var anna = _game.Enter("anna");
        anna.Custom(ClientCustom.guide, "jump", 0);
        anna.Custom(ClientCustom.guide, "walk", 1);
        anna.Custom(ClientCustom.guide, "walk", 1);
        anna.Custom(ClientCustom.hero, "dressSkin", 3, 30);
        // Three messages make one row: "jump" with 0 leaves none, and the second "walk" adds
        // nothing to the first.
        _game.Until(() => anna.Me!.GetRecordRows(PlayerRec.player_guide_rec) == 1);
        // Connect and not Enter, as this login is meant to fail. Anna must hear nothing of it and
        // stay in.
        var thief = _game.Connect("anna", token: "guessed");
        _game.Until(() => thief.Heard.Contains("disconnected"));
        Assert.Equal(["EntryGameFailed", "disconnected"], thief.Heard);
        Assert.Equal(["new player"], anna.Heard);

        _game.Restart();
        anna = _game.Enter("anna");

        Assert.Equal(["known player"], anna.Heard);
        Assert.Equal(["walk"], anna.Me!.QueryRecordColValues(PlayerRec.player_guide_rec, 0)!.Select(guide => (string)guide));
        Assert.Equal(1, (int)anna.Me.QueryRecordGridValue(PlayerRec.player_hero_rec, 0, (int)PlayerHeroRecColumn.skinIndex));
    }

    [Fact]
    public void An_account_takes_no_value_that_it_could_not_be_loaded_with()
    {
        var account = new Account("anna", []);
        // Level is an Int32. The text must be refused when it is set, and the old value of 1 must
        // remain.
        var error = Assert.Throws<InvalidOperationException>(() => account.SetAttr(PlayerAttr.level, "high"));
        Assert.Equal("SetAttr failed, level is Int32 and not String", error.Message);
        Assert.Equal(1, account.GetInt(PlayerAttr.level));
    }

    [Fact]
    public void The_second_login_replaces_the_first()
    {
        var first = _game.Enter("anna");
        var second = _game.Enter("anna");
        _game.Until(() => first.Heard.Contains("disconnected"));

        // The order counts: the first connection is told the reason before it is cut.
        Assert.Equal(["new player", "LoggedInElsewhere", "disconnected"], first.Heard);
        second.Custom(ClientCustom.queue, "queue", "Vantri");
        _game.Until(() => second.QueueState == QueueState.matching);
    }

    [Theory]
    [InlineData(NetType.Tcp)]
    [InlineData(NetType.Udp)]
    public void What_a_player_wants_before_he_goes_is_done(NetType type)
    {
        var anna = _game.Enter("anna", type);
        for (var guide = 0; guide < 200; guide++) anna.Custom(ClientCustom.guide, $"guide {guide}", 1);
        anna.Net.Disconnect();
        // Nobody is left in the game who could be asked, so the saved state itself is read.
        using var accounts = _game.OpenAccounts();
        using var count = accounts.CreateCommand();
        count.CommandText = $"SELECT json_array_length(state, '$.Records.{PlayerRec.player_guide_rec}') FROM accounts WHERE uid = 'anna'";
        // The query runs anew on each pass until all 200 guides, each with a name of its own and
        // so a row of its own, are saved.
        _game.Until(() => (long)count.ExecuteScalar()! == 200);
    }

    [Fact]
    public void What_a_player_wants_before_he_comes_anew_is_done_first()
    {
        var anna = _game.Enter("anna");
        var again = _game.Connect("anna");
        // It is greeted, but has not read it yet.
        for (var pass = 0; pass < 20; pass++)
        {
            _game.Server.Update();
            Thread.Sleep(1);
        }
        // The questions put work in front of the guide on the old connection, so that it is still
        // waiting when the new login comes.
        for (var question = 0; question < 50; question++) anna.Custom(ClientCustom.queryRenameInfo);
        anna.Custom(ClientCustom.guide, "walk", 1);
        // One pass lets the new client read the greeting and answer it; the short sleep gives the
        // answer time to arrive.
        again.Net.Update();
        Thread.Sleep(20);
        _game.Until(() => again.Me != null);
        // The row must be in the first state that the new connection gets, so the old one's wishes
        // were done before it was let in.
        Assert.Equal(1, again.Me!.GetRecordRows(PlayerRec.player_guide_rec));
    }

    /// <summary>What he has said waits in the system's buffer when the server hears of his new login.</summary>
    [Fact]
    public void What_a_player_wanted_is_done_though_he_is_back_at_once()
    {
        var anna = _game.Enter("anna");
        var again = _game.Connect("anna");
        // So that only his login is still to come.
        var isConnected = false;
        again.Net.OnConnected += (_, _) => isConnected = true;
        Alone(again, () => isConnected);
        _game.Server.Update();
        var each = 0;
        Ask(100);
        // The first message alone shows how much one takes up unread at the server.
        Alone(anna, () => (each = _game.Unread) > 0);
        // With the first, these are 200 messages, from 100 to 299. All the numbers have three
        // digits, so all the messages are equally long and 200 * each tells when the last has
        // arrived.
        for (var guide = 101; guide < 300; guide++) Ask(guide);
        Alone(anna, () => _game.Unread == 200 * each);
        // Without a word, as when a cable is pulled.
        _game.Players.Remove(anna);
        _game.Until(() => again.Me != null);
        Assert.Equal(200, again.Me!.GetRecordRows(PlayerRec.player_guide_rec));

        void Ask(int guide) => anna.Custom(ClientCustom.guide, $"guide {guide}", 1);
    }

    /// <summary>The server hears nothing meanwhile.</summary>
    static void Alone(TestPlayer player, Func<bool> done)
    {
        // Has no time limit: if done does not become true by this client's work alone, the loop
        // does not end.
        while (!done())
        {
            player.Net.Update();
            Thread.Yield();
        }
    }

    [Fact]
    public void Who_is_in_plays_on_when_another_login_does_not_come_to_an_end()
    {
        var anna = _game.Enter("anna");
        var again = _game.Connect("anna");
        var (asked, said) = (0, 0);
        // Counts what both clients send, to be compared with what lies unread at the server.
        anna.Net.OnSended += (_, sent) => asked += sent.Len;
        again.Net.OnSended += (_, sent) => said += sent.Len;
        _game.Until(() => again.Net.Key != null);
        // It takes the server some passes to hear all this, and so long the login waits.
        for (var question = 0; question < 200; question++) anna.Custom(ClientCustom.queryRenameInfo);
        Alone(anna, () => asked > 200);
        Alone(again, () => said > 50);
        // Both the questions and the login must have arrived before the server takes its next
        // step.
        Alone(anna, () => _game.Unread >= asked + said);
        // A single pass, so that the server meets the login while questions of anna's are still
        // unread; then the new client goes.
        _game.Server.Update();
        again.Net.Disconnect();
        Alone(again, () => again.Heard.Contains("disconnected"));

        anna.Custom(ClientCustom.guide, "walk", 1);
        _game.Until(() => anna.Me!.GetRecordRows(PlayerRec.player_guide_rec) == 1);
        // Apart from the answers to her questions she has heard nothing: no LoggedInElsewhere and
        // no disconnected.
        Assert.Equal(["new player"], anna.Heard.Where(static heard => !heard.StartsWith("onQueryRenameInfo")));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]     // His line breaks without a word.
    public void Who_was_here_when_the_disk_filled_comes_back_to_all_that_he_has_done(bool leaves)
    {
        var anna = _game.Enter("anna");
        int done;
        using (_game.FillDisk(anna))
        {
            if (leaves) _game.Leave(anna);
            // The disk is still full here. What she finds now is what must be there after the
            // restart, so the number is read and not fixed.
            anna = _game.Enter("anna");
            done = anna.Me!.GetRecordRows(PlayerRec.player_guide_rec);
        }
        _game.Restart();
        Assert.Equal(done, _game.Enter("anna").Me!.GetRecordRows(PlayerRec.player_guide_rec));
    }

    /// <summary>A disk can be full for days, and players come and go.</summary>
    [Fact]
    public void Who_leaves_while_the_disk_is_full_leaves_no_line_in_memory()
    {
        var anna = _game.Enter("anna");
        // Makes ben's account known before the disk fills, so that his next visit is not his
        // first.
        _game.Leave(_game.Enter("ben"));
        using var disk = _game.FillDisk(anna);
        var before = _game.Lines.Count;
        var ben = _game.Enter("ben");
        // Taken while ben is in, so his line is among them.
        var lines = _game.Lines;
        _game.Leave(ben);
        _game.Until(() => _game.Lines.Count == before);
        // Being off the server's list is not enough: after a collection, no more of these lines
        // may be alive than there were before he came.
        _game.Until(() =>
        {
            GC.Collect();
            return lines.Count(static line => line.IsAlive) == before;
        });
    }

    [Fact]
    public void Strangers_cannot_stay_by_talking()
    {
        // A bare client that shakes hands but does not log in. The game does not know it, so the
        // local Until has to update it on each pass.
        var stranger = new NetClient { Encrypt = true };
        var (answers, isGone) = (0, false);
        stranger.Receiver.OnFirstShake += (_, _) => stranger.Sender.Idle();
        stranger.Receiver.OnIdle += (_, _) => answers++;
        stranger.OnDisconnected += (_, _) => isGone = true;
        stranger.Connect("127.0.0.1", _game.Server.Port(NetType.Tcp));
        Until(() => answers == 1);
        _game.Advance(40_000);
        stranger.Sender.Idle();
        Until(() => answers == 2);
        // 80,000 have passed since the first answer but only 40,000 since the last word. That the
        // stranger goes all the same shows that talking wins him no time.
        _game.Advance(40_000);
        Until(() => isGone);

        void Until(Func<bool> done) => _game.Until(() =>
        {
            stranger.Update();
            return done();
        });
    }

    [Theory]
    [InlineData(1, "")]
    [InlineData(1, "1.2.0")]
    [InlineData(2, "1.2.0")]        // an update has brought the other one this number, too
    public void Players_with_different_games_do_not_meet(int content, string program)
    {
        // In the first two cases the content differs, 1 against 2. In the third both have 2, and
        // only the program keeps them apart.
        var (anna, ben) = (_game.Connect("anna", resVersion: content, program: program), _game.Connect("ben", resVersion: 2));
        _game.Until(() => anna.Me != null && ben.Me != null);
        _game.Fight(anna, ben);

        Assert.NotEqual(anna.Room!.uid, ben.Room!.uid);
        Assert.Equal(content, (int)anna.Room.QueryAttr(RoomAttr.resVersion));
        Assert.Equal(2, (int)ben.Room.QueryAttr(RoomAttr.resVersion));

        // She comes back with his game, and hears why her battle is not there.
        _game.Players.Remove(anna);
        anna.Net.Clear();
        // Now she has ben's content and the default program, as he has. In the third case the
        // content is that of her battle, so the program alone must keep her out.
        anna = _game.Connect("anna", resVersion: 2);
        _game.Until(() => anna.Heard.Contains("battleOfOtherVersion"));
        Assert.Null(anna.Room);
    }
}
