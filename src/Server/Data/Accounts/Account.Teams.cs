namespace Skarn.Server;

/// <summary>With whom the player goes into battle, and what that brings beside the usual reward.</summary>
public sealed partial class Account
{
    static Attribute[] TeamAttributes =>
    [
        new(PlayerAttr.teamUid,              ""),
        new(PlayerAttr.teamCaptain,          ""),
        new(PlayerAttr.teamBattleType,       ""),
        new(PlayerAttr.queueConfirmLeftTime, 0),
        new(PlayerAttr.bePraisedTimes,       0, Stored: true),
    ];

    static Record[] TeamRecords =>
    [
        new(PlayerRec.team_rec,          [Text, Flag, Text, Number, Number, Number, Number, Number, Number]),
        new(PlayerRec.queue_confirm_rec, [Number, Text, Text, Number, Number, Flag]),
        new(PlayerRec.extrareward_rec,   [Text, VarType.Double], Stored: true),
    ];

    /// <summary>True once in each interval of a kind that has such a reward. It then counts as taken.</summary>
    public bool TakeExtraReward(BattleKind kind, DateTime now)
    {
        if (kind.ExtraItem == "") return false;
        var row = FindRecordRow(PlayerRec.extrareward_rec, (int)ExtraRewardRecColumn.battleType, kind.Name);
        if (row < 0)
        {
            AddRow(PlayerRec.extrareward_rec, kind.Name, now.ToOADate());
            return true;
        }
        var last = DateTime.FromOADate((double)QueryRecordGridValue(PlayerRec.extrareward_rec, row, (int)ExtraRewardRecColumn.time));
        // A clock that was ahead must not keep it away for longer.
        if ((now - last).Duration().TotalSeconds < kind.ExtraInterval) return false;
        UpdateRecordGrid(PlayerRec.extrareward_rec, row, (int)ExtraRewardRecColumn.time, now.ToOADate());
        return true;
    }
}
