namespace Skarn.Server;

/// <summary>The player's way into battles, and what became of them.</summary>
public sealed partial class Account
{
    public const string QueueState = "queueState", QueueStartTime = "queueStartTime";
    public const string History = "battle_history_rec", BattleCounts = "player_battle_count_rec";

    const int LongestHistory = 30;

    static Attribute[] QueueAttributes =>
    [
        new(QueueState,     (byte)Net.QueueState.none),
        new(QueueStartTime, 0L),
    ];

    static Record[] BattleRecords =>
    [
        new(History,      [VarType.Double, Text, VarType.Int8, Text, Number, Number, Number, Flag, Number, Number, Number], Stored: true),
        new(BattleCounts, [Text, Number], Stored: true),
    ];

    /// <summary>The history forgets old battles; the count of each kind does not.</summary>
    public void AddHistory(DateTime time, string battleUid, string battleType, BattleResult.Item result, bool isMvp)
    {
        SetCount(BattleCounts, battleType, Count(BattleCounts, battleType) + 1);
        CountBattle(result, isMvp);
        if (GetRecordRows(History) == LongestHistory) RemoveRecordRow(History, 0);
        AddRow(History, time.ToOADate(), battleUid, (byte)0, battleType, result.hero, result.skin, result.rank, isMvp, result.score, result.kill, result.death);
    }
}
