namespace Skarn.Server;

/// <summary>Players praise each other, once each.</summary>
sealed partial class Room
{
    const string Praises = "battle_praise_rec";

    /// <summary>The computer friends of this battle, by the uids that they have in it.</summary>
    readonly Dictionary<string, string> _friends = [];

    /// <summary>The account behind a uid of this battle: computer friends have another one here.</summary>
    public string AccountOf(string uid) => _friends.GetValueOrDefault(uid, uid);

    public void Praise(Player player, string uid)
    {
        // Who may leave early sees the result before the others.
        if (State is not (BattleState.running or BattleState.waitStop) || uid == player.Uid) return;
        var isHere = _room.FindRecordRow(Players, (int)BattleRecColumn.uid, uid) >= 0 || _room.FindRecordRow(Bots, (int)BattleRecColumn.uid, uid) >= 0;
        if (!isHere || HasPraised(player.Uid, uid)) return;
        _room.AddRow(Praises, player.Uid, uid);
        if (_lobby.FindAccount(AccountOf(uid)) is { } praised) praised.SetAttr(Account.Praises, praised.GetInt(Account.Praises) + 1);
    }

    bool HasPraised(string source, string target) => Enumerable.Range(0, _room.GetRecordRows(Praises)).Any(row =>
        _room.QueryRecordGridValue(Praises, row, 0) == source && _room.QueryRecordGridValue(Praises, row, 1) == target);
}
