namespace Skarn.Server;

/// <summary>The player's way into battles, and what became of them.</summary>
public sealed partial class Account
{
    const int LongestHistory = 30;

    static Attribute[] QueueAttributes =>
    [
        new(PlayerAttr.queueState,     (byte)QueueState.none),
        new(PlayerAttr.queueStartTime, 0L),
    ];

    static Record[] BattleRecords =>
    [
        new(PlayerRec.battle_history_rec,      [VarType.Double, Text, VarType.Int8, Text, Number, Number, Number, Flag, Number, Number, Number], Stored: true),
        new(PlayerRec.player_battle_count_rec, [Text, Number], Stored: true),
    ];

    /// <summary>The history forgets old battles; the count of each kind does not.</summary>
    public void AddHistory(DateTime time, string battleUid, string battleType, BattleResult.Item result, bool isMvp)
    {
        SetCount(PlayerRec.player_battle_count_rec, battleType, Count(PlayerRec.player_battle_count_rec, battleType) + 1);
        CountBattle(result, isMvp);
        if (GetRecordRows(PlayerRec.battle_history_rec) == LongestHistory) RemoveRecordRow(PlayerRec.battle_history_rec, 0);
        AddRow(PlayerRec.battle_history_rec, time.ToOADate(), battleUid, (byte)0, battleType, result.hero, result.skin, result.rank, isMvp, result.score, result.kill, result.death);
    }
}
