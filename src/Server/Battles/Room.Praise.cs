namespace Skarn.Server;

/// <summary>Players praise each other, once each.</summary>
sealed partial class Room
{
    /// <summary>The computer friends of this battle, by the uids that they have in it.</summary>
    readonly Dictionary<string, string> _friends = [];

    /// <summary>The account behind a uid of this battle: computer friends have another one here.</summary>
    public string AccountOf(string uid) => _friends.GetValueOrDefault(uid, uid);

    public void Praise(Player player, string uid)
    {
        // Who may leave early sees the result before the others.
        if (State is not (BattleState.running or BattleState.waitStop) || uid == player.Uid) return;
        var isHere = _room.FindRecordRow(RoomRec.battle_rec, (int)BattleRecColumn.uid, uid) >= 0 || _room.FindRecordRow(RoomRec.battle_ai_rec, (int)BattleRecColumn.uid, uid) >= 0;
        if (!isHere || HasPraised(player.Uid, uid)) return;
        _room.AddRow(RoomRec.battle_praise_rec, player.Uid, uid);
        if (_lobby.FindAccount(AccountOf(uid)) is { } praised) praised.SetAttr(PlayerAttr.bePraisedTimes, praised.GetInt(PlayerAttr.bePraisedTimes) + 1);
    }

    bool HasPraised(string source, string target) => Enumerable.Range(0, _room.GetRecordRows(RoomRec.battle_praise_rec)).Any(row =>
        _room.QueryRecordGridValue(RoomRec.battle_praise_rec, row, (int)PraiseRecColumn.source) == source
        && _room.QueryRecordGridValue(RoomRec.battle_praise_rec, row, (int)PraiseRecColumn.target) == target);
}
