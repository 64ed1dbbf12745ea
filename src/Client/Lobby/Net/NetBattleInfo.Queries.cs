/*
 * Answers questions about the battle room from the attributes and records that the receiver holds,
 * and about past battles from the main player's history. Lookups by uid find a row first and then
 * read its cells by the BattleRecColumn positions. People are in battle_rec and computer players
 * in battle_ai_rec, and each method decides for itself which of them it searches and what it
 * answers when nobody is found. The kinds of battle are the exception: they stay as the last
 * answer to Query left them.
 */
using Skarn.Net;

namespace Skarn.Client;

// Every answer is read afresh. Room and player have one record each, which the next reading fills again: copy what you keep.
public sealed partial class NetBattleInfo
{
    readonly BattleRoomInfo mBattleRoomInfo = new();
    /// <summary>
    /// Lookups by uid, by row and for the player himself all end in this one object. Two results
    /// held side by side are the same object and show whoever was read last.
    /// </summary>
    readonly BattlePlayerItemInRoom mBattleItemInRoom = new();

    /// <summary>None before the server has answered <see cref="Query"/>.</summary>
    public List<Item>? battleItems { get; private set; }

    public BattleState battleState => (BattleState)(byte)Read(RoomAttr.battleState);

    /// <summary>As JSON; empty while there is none.</summary>
    public string battleResult => (string)Read(RoomAttr.battleResult);

    /// <summary>
    /// Room is looked up on each call, so nothing here has to be reset when a room goes or another
    /// comes.
    /// </summary>
    static VarData Read(string attribute) => Room?.QueryAttr(attribute) ?? VarData.Null;

    /// <summary>None without a room.</summary>
    public BattleRoomInfo? battleRoomInfo
    {
        // Each get queries twelve attributes again, so take it once into a local when several
        // fields are needed. An object fetched earlier keeps its last values when the room is
        // gone; only a new get gives null.
        get
        {
            if (Room is not { } room) return null;
            var info = mBattleRoomInfo;
            info.battleType = (string)room.QueryAttr(RoomAttr.battleType);
            info.res = (string)room.QueryAttr(RoomAttr.res);
            info.groups = (int)room.QueryAttr(RoomAttr.groups);
            info.groupPlayers = (int)room.QueryAttr(RoomAttr.groupPlayers);
            info.battleTime = (int)room.QueryAttr(RoomAttr.battleTime);
            info.minTime = (int)room.QueryAttr(RoomAttr.lessEndTime);
            info.frameTime = (int)room.QueryAttr(RoomAttr.frameTime);
            info.canLeaveEarly = (bool)room.QueryAttr(RoomAttr.canLeaveEarly);
            info.selectHeroTime = (int)room.QueryAttr(RoomAttr.selectHeroTime);
            info.selectSkinTime = (int)room.QueryAttr(RoomAttr.selectSkinTime);
            info.maxLoadingTime = (int)room.QueryAttr(RoomAttr.maxLoadingTime);
            info.randSeed = (int)room.QueryAttr(RoomAttr.randSeed);
            return info;
        }
    }

    public BattlePlayerItemInRoom? selfPlayerItemInRoom => getPlayerItemInRoomByUid(NetManager.Instance.AccUid);

    /// <summary>
    /// Searches battle_rec alone, so the uid of a computer player gives null even while he is in
    /// the room.
    /// </summary>
    public BattlePlayerItemInRoom? getPlayerItemInRoomByUid(string uid) =>
        Room is { } room ? getPlayerItemInRoomByRow(room.FindRecordRow(RoomRec.battle_rec, (int)BattleRecColumn.uid, uid)) : null;

    public BattlePlayerItemInRoom? getPlayerItemInRoomByRow(int row)
    {
        if (Room?.QueryRecordRowValues(RoomRec.battle_rec, row) is not { } cells) return null;
        return Fill(mBattleItemInRoom, cells);
    }

    /// <summary>All who fight together with the player, himself and computer players among them. These are copies to keep.</summary>
    public List<BattlePlayerItemInRoom> GetOwnSide()
    {
        // The group is copied out as a number here, so later use of the shared record can't change
        // the comparison. Without a room, or without a row for the player, the list is empty.
        if (Room is not { } room || selfPlayerItemInRoom is not { group: var own }) return [];
        return
        [
            .. from record in (string[])[RoomRec.battle_rec, RoomRec.battle_ai_rec]
            from row in Enumerable.Range(0, room.GetRecordRows(record))
            select Fill(new(), room.QueryRecordRowValues(record, row)!) into player
            where player.@group == own
            select player,
        ];
    }

    /// <summary>
    /// Sets every field, because the target may still hold another player's row. A field added to
    /// BattlePlayerItemInRoom must be set here too, or the shared record would show the value of an
    /// earlier reading.
    /// </summary>
    static BattlePlayerItemInRoom Fill(BattlePlayerItemInRoom player, VarList cells)
    {
        player.group = cells.GetInt32((int)BattleRecColumn.group);
        player.uid = cells.GetString((int)BattleRecColumn.uid);
        player.name = cells.GetString((int)BattleRecColumn.name);
        player.icon = cells.GetInt32((int)BattleRecColumn.icon);
        player.level = cells.GetInt32((int)BattleRecColumn.level);
        player.ready = cells.GetBoolean((int)BattleRecColumn.ready);
        player.hero = cells.GetInt32((int)BattleRecColumn.hero);
        player.skin = cells.GetInt32((int)BattleRecColumn.skin);
        player.progress = cells.GetInt32((int)BattleRecColumn.progress);
        player.finish = cells.GetBoolean((int)BattleRecColumn.finish);
        return player;
    }

    /// <summary>What somebody wore when the room was opened; 0 for none. Computer players are beginners for ever.</summary>
    public int GetDisplayTitle(string uid)
    {
        const int Beginner = 1;
        if (Room is not { } room) return 0;
        var row = room.FindRecordRow(RoomRec.battle_rec, (int)BattleRecColumn.uid, uid);
        // Whoever has no row in battle_rec gets 1, computer players among them; 0 from here is a
        // title cell that holds 0.
        return row < 0 ? Beginner : (int)room.QueryRecordGridValue(RoomRec.battle_rec, row, (int)BattleRecColumn.title);
    }

    /// <summary>Of the account; computer players have that of the first player.</summary>
    public int GetRankLevel(string uid)
    {
        if (Room is not { } room) return 0;
        // A uid that is not found gives -1, which Math.Max turns into row 0, the first player; a
        // found row 3 stays 3.
        return (int)room.QueryRecordGridValue(RoomRec.battle_rec, Math.Max(0, room.FindRecordRow(RoomRec.battle_rec, (int)BattleRecColumn.uid, uid)), (int)BattleRecColumn.rankLevel);
    }

    /// <summary>The portrait of anybody in the room, the first of all for others.</summary>
    public int GetPlayerIconIndex(string uid)
    {
        // People are searched before computer players. Without a room the comparison with null
        // fails for both records, and the answer is 1 as for a stranger.
        foreach (var record in (string[])[RoomRec.battle_rec, RoomRec.battle_ai_rec])
            if (Room?.FindRecordRow(record, (int)BattleRecColumn.uid, uid) is >= 0 and var row) return (int)Room.QueryRecordGridValue(record, row, (int)BattleRecColumn.icon);
        return 1;
    }

    /// <summary>
    /// Null has two meanings: the server has not answered yet, or it does not offer this kind.
    /// </summary>
    public Item? GetBattleItem(string battleType) => battleItems?.Find(item => item.battleType == battleType);

    /// <summary>The newest first.</summary>
    public List<BattleHistoryItem> GetHistoryItems()
    {
        var items = new List<BattleHistoryItem>();
        if (NetManager.Instance.netMainPlayer is not { } player) return items;
        // Runs from the last row to the first, so 3 rows are read as 2, 1, 0. With no rows it
        // starts at -1 and the list stays empty.
        for (var row = player.GetRecordRows(PlayerRec.battle_history_rec) - 1; row >= 0; row--) items.Add(ToHistoryItem(player.QueryRecordRowValues(PlayerRec.battle_history_rec, row)!));
        return items;
    }

    /// <summary>
    /// Makes a new object for each row, so unlike the room's records the history items can be kept.
    /// </summary>
    static BattleHistoryItem ToHistoryItem(VarList cells) => new()
    {
        battleTime = Common.ConvertDoubleToDateTime(cells.GetDouble((int)PlayerBattleHistoryRecColumn.battleTime)),
        battleUid = cells.GetString((int)PlayerBattleHistoryRecColumn.battleUid),
        resultType = cells.GetInt8((int)PlayerBattleHistoryRecColumn.resultType),
        battleType = cells.GetString((int)PlayerBattleHistoryRecColumn.battleType),
        hero = cells.GetInt32((int)PlayerBattleHistoryRecColumn.hero),
        skin = cells.GetInt32((int)PlayerBattleHistoryRecColumn.skin),
        rank = cells.GetInt32((int)PlayerBattleHistoryRecColumn.rank),
        isMvp = cells.GetBoolean((int)PlayerBattleHistoryRecColumn.isMvp),
        score = cells.GetInt32((int)PlayerBattleHistoryRecColumn.score),
        kill = cells.GetInt32((int)PlayerBattleHistoryRecColumn.kill),
        death = cells.GetInt32((int)PlayerBattleHistoryRecColumn.death),
    };
}
