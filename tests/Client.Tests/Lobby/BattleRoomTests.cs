/*
 * Checks what the client makes of a battle room, of the kinds of battle on offer and of the
 * player's heroes. The constructor enters an empty lobby and writes the events of NetBattleInfo as
 * text into _told. AddRoom creates a room with two players in a given state, Own gives the player
 * a hero, and Offer answers the client's query for the kinds of battle. The tests change records
 * as the server would and compare _told, or call the Send methods and compare what the lobby has
 * heard.
 */
using Skarn.Net;
using Skarn.Platform;
using Skarn.Sim;

namespace Skarn.Client.Tests;

public sealed class BattleRoomTests : IDisposable
{
    /// <summary>
    /// One player's row in the battle record; the values in AddRoom must follow this order.
    /// </summary>
    static readonly VarType[] PlayerColumns =
    [
        VarType.Int32, VarType.String, VarType.String, VarType.Int32, VarType.Int32, VarType.Int32, VarType.Int32, VarType.Boolean, VarType.Int32, VarType.Int32,
        VarType.Int32, VarType.Boolean,
    ];

    readonly TestClient _client = new();
    readonly TestLobby _lobby = new();
    readonly List<string> _told = [];

    public BattleRoomTests()
    {
        // An empty scene is enough, as these tests look at data and events and at no window.
        _client.AddBundle("scenes/lobby", ("Lobby", nameof(Template), "<Scene />"));
        _lobby.Enter();
        var battle = NetBattleInfo.Instance;
        battle.onBattleStateChanged += (from, to) => _told.Add($"{from} {to}");
        battle.onSelectHeroEvent += (uid, hero, skin) => _told.Add($"{uid} hero {hero}-{skin}");
        battle.onSelectSkinEvent += (uid, hero, skin) => _told.Add($"{uid} skin {hero}-{skin}");
        battle.onReadyFightEvent += (uid, ready) => _told.Add($"{uid} ready {ready}");
    }

    public void Dispose()
    {
        _client.Dispose();
        _lobby.Dispose();
    }

    static void Own(int hero, int skin)
    {
        if (!TestLobby.Player.ExistsRecord(PlayerRec.player_hero_rec)) TestLobby.Player.AddRecord(PlayerRec.player_hero_rec, [.. Enumerable.Repeat(VarType.Int32, 7)], true, true);
        // The first column is the hero and the fourth the skin it wears; -1 appends the row.
        TestLobby.Player.AddRecordRow(PlayerRec.player_hero_rec, -1, VarList.Of(hero, 1, 1, skin, 1, 0, 0));
    }

    [Theory]
    // In the choice of heroes the skin is the one that the local player's hero wears.
    [InlineData(BattleState.selectHero, BattleRecColumn.hero, 5, "me hero 5-2")]
    [InlineData(BattleState.selectHero, BattleRecColumn.hero, 6, "me hero 6--1")]
    [InlineData(BattleState.selectHero, BattleRecColumn.hero, -1, null)]
    [InlineData(BattleState.selectHero, BattleRecColumn.skin, 4, "me skin 3-4")]
    [InlineData(BattleState.selectHero, BattleRecColumn.skin, 0, null)]
    [InlineData(BattleState.selectHero, BattleRecColumn.ready, true, "me ready True")]
    [InlineData(BattleState.selectHero, BattleRecColumn.progress, 50, null)]
    [InlineData(BattleState.selectSkin, BattleRecColumn.skin, 0, "me skin 3-0")]
    [InlineData(BattleState.selectSkin, BattleRecColumn.ready, true, null)]
    [InlineData(BattleState.loading, BattleRecColumn.skin, 4, null)]
    public void Players_choices_are_told_while_they_choose(BattleState state, BattleRecColumn column, object value, string? told)
    {
        // Only hero 5 is owned, wearing skin 2. Choosing 5 therefore tells skin 2, and choosing 6
        // tells -1.
        Own(5, skin: 2);
        var room = AddRoom(state);
        // Row 1 is the local player. The value comes boxed from the attribute and is unpacked as a
        // number or a truth value to fit its column.
        room.UpdateRecordGrid(RoomRec.battle_rec, 1, (int)column, value is int number ? number : (bool)value);
        Assert.Equal(told == null ? [] : [told], _told);
    }

    NetClient.NetGameObj AddRoom(BattleState state)
    {
        var room = _lobby.AddRoom();
        room.AddAttr(RoomAttr.battleState, VarType.Int8);
        room.SetAttr(RoomAttr.battleState, (byte)state);
        room.AddRecord(RoomRec.battle_rec, PlayerColumns, true, true);
        // Row 0 is the other player and row 1 the local one; both start with hero 3 in skin 1 and
        // not ready.
        foreach (var uid in (string[])["other", TestLobby.Me]) room.AddRecordRow(RoomRec.battle_rec, -1, VarList.Of(0, uid, "", 0, 0, 0, 0, false, 3, 1, 0, false));
        // Whatever creating the room has told is dropped, so the tests see their own changes only.
        _told.Clear();
        return room;
    }

    [Fact]
    public void The_hero_of_the_battle_is_that_of_the_lobby_afterwards()
    {
        var room = AddRoom(BattleState.selectHero);
        room.UpdateRecordGrid(RoomRec.battle_rec, 0, (int)BattleRecColumn.ready, true);
        // Somebody else being ready must leave the lobby's choice alone; only the local player's
        // row sets it.
        Assert.Equal(-1, RoleSelectManager.skinIndex);
        room.UpdateRecordGrid(RoomRec.battle_rec, 1, (int)BattleRecColumn.ready, true);
        Assert.Equal((3, 1), (RoleSelectManager.roleIndex, RoleSelectManager.skinIndex));

        // It comes again, and is still listened to once.
        _lobby.AddRoom();
        _told.Clear();
        room.SetAttr(RoomAttr.battleState, (byte)BattleState.selectSkin);
        // A second entry here would mean that the handlers had been bound twice.
        Assert.Equal(["unknow selectSkin"], _told);
    }

    [Fact]
    public void Everybody_sees_what_players_of_the_battle_are_called()
    {
        // Without a room the title is 0.
        Assert.Equal(0, NetBattleInfo.Instance.GetDisplayTitle("other"));
        AddRoom(BattleState.waitStop).UpdateRecordGrid(RoomRec.battle_rec, 0, (int)BattleRecColumn.title, 4);
        // Computer players have no row.
        Assert.Equal([4, 0, 1], ((string[])["other", TestLobby.Me, "ai_1"]).Select(NetBattleInfo.Instance.GetDisplayTitle));
    }

    [Fact]
    public void The_room_hears_what_the_player_does()
    {
        NetBattleInfo.Instance.SendSelectHero(5);
        // Sent right after the first choice, this one does not reach the room: the list below
        // holds hero 5 only.
        NetBattleInfo.Instance.SendSelectHero(6);
        NetBattleInfo.Instance.SendReady(true);
        // Cut to whole percent and not rounded, so 0.999 is sent as 99 and does not claim to be
        // complete.
        NetBattleInfo.Instance.SendProcess(0.999f);
        NetBattleInfo.Instance.SendFinish(false);
        _lobby.UntilHeard("loadFinish 0");
        // The first two entries were heard before these calls and are left out.
        Assert.Equal(["selectHero 5", "selectReady 1", "loadProgess 99", "loadFinish 0"], _lobby.Heard[2..]);
    }

    /// <summary>
    /// Answers the client's first query with a JSON list of kinds. The 1 in the line heard and the
    /// 1 in the answer are the number of the request, so this fits only the first request of a
    /// test. It returns once the client has taken the list in.
    /// </summary>
    void Offer(string kinds)
    {
        NetBattleInfo.Instance.Query();
        _lobby.UntilHeard("queue 1 query");
        _lobby.Say(ServerMessage.rpcResult, writer =>
        {
            writer.WriteInt64(1);
            writer.WriteVarList(VarList.Of(kinds));
        });
        _lobby.Until(static () => NetBattleInfo.Instance.battleItems != null);
    }

    [Theory]
    [InlineData(-3, true)]
    [InlineData(-5, false)]
    [InlineData(50, false)]     // The server's clock was ahead, and it no longer minds.
    public void The_extra_reward_waits_for_hours(int taken, bool waits)
    {
        TestLobby.Player.AddRecord(PlayerRec.extrareward_rec, [VarType.String, VarType.Double], true, true);
        // The interval of 14400 seconds is four hours. Taken three hours ago, the reward still
        // waits; after five hours it does not, and neither does it with a time 50 hours ahead.
        TestLobby.Player.AddRecordRow(PlayerRec.extrareward_rec, -1, VarList.Of("Vantri", NetManager.Instance.serverTime.AddHours(taken).ToOADate()));
        Offer("""[{ "battleType": "Vantri", "extraInterval": 14400 }]""");
        Assert.Equal(waits, new MatchButtonData("Vantri", static _ => { }).GetBool("ShowRewardLeftTime"));
    }

    [Theory]
    [InlineData("Vantri", 5, true)]
    [InlineData("Vantri", 4, false)]
    [InlineData("VantriCamp", 99, false)]       // not open yet
    [InlineData("VantriDouble", 0, true)]
    [InlineData("vantridouble", 9, false)]
    public void Players_queue_for_kinds_that_are_open_to_them(string kind, int level, bool allowed)
    {
        TestLobby.Player.AddAttr(PlayerAttr.level, VarType.Int32);
        TestLobby.Player.SetAttr(PlayerAttr.level, level);
        // Until the server has told its kinds, no queue may be started, whatever the level.
        Assert.False(NetQueueInfo.Instance.CheckStartQueue(kind));

        // VantriCamp stays shut even at level 99, which its needLevel would allow. VantriDouble
        // names no level and is open at 0, and the name in small letters matches nothing.
        Offer("""[{ "battleType": "Vantri", "needLevel": 5 }, { "battleType": "VantriCamp", "needLevel": 99 }, { "battleType": "VantriDouble", "extraItemId": "" }]""");
        Assert.Equal(allowed, NetQueueInfo.Instance.CheckStartQueue(kind));

        // Case is ignored because the last row's name in small letters would otherwise throw here
        // and not reach the end of the test.
        _client.Game.matchType = Enum.Parse<BattleType>(kind, ignoreCase: true);
        if (!allowed || !NetQueueInfo.Instance.QueueBattleAgain()) return;
        _lobby.UntilHeard($"queue queue,{kind}");
    }

    [Fact]
    public void The_players_heroes_tell_what_becomes_of_them()
    {
        var heroes = NetHeroInfo.Instance;
        heroes.onHeroAdd += hero => _told.Add($"hero {hero}");
        heroes.onSkinAdd += (hero, skin) => _told.Add($"skin {hero}-{skin}");
        heroes.onSkinChanged += (hero, skin) => _told.Add($"wears {hero}-{skin}");
        heroes.onLevelChanged += (hero, from, to) => _told.Add($"level {hero} {from}-{to}");
        Own(5, skin: 2);
        // Each pair is a column and its new value. Column 2 is a set of bits in which bit n is
        // skin n + 1: bits 2 and 31 are the skins 3 and 32, so the sign bit counts as well. Column
        // 3 is the skin worn and column 5 the level.
        foreach (var (column, value) in ((int, int)[])[(1, 2), (1, 0), (1, 1), (2, int.MinValue | 0b100), (3, 3), (5, 9), (4, 0)])
            TestLobby.Player.UpdateRecordGrid(PlayerRec.player_hero_rec, 0, column, value);

        Assert.Equal(["hero 5", "hero 5", "skin 5-1", "skin 5-3", "skin 5-32", "wears 5-3", "level 5 0-9"], _told);
        // Skin 1 was told earlier, but its bit is cleared by the new value, so it is no longer
        // owned.
        Assert.Equal([false, true, true], new[] { 1, 3, 32 }.Select(skin => heroes.HasSkin(5, skin)));
        // Hero 6 has no row and gives skin -1 and level 0.
        Assert.Equal((3, -1, 9, 0), (heroes.GetDefaultSkin(5), heroes.GetDefaultSkin(6), heroes.GetLevel(5), heroes.GetLevel(6)));
    }
}
