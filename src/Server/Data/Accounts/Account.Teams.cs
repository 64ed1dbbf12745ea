namespace Skarn.Server;

/// <summary>With whom the player goes into battle, and what that brings beside the usual reward.</summary>
public sealed partial class Account
{
    public const string TeamUid = "teamUid", TeamCaptain = "teamCaptain", TeamBattleType = "teamBattleType";

    /// <summary>Rows are those of <see cref="TeamRecColumn"/>.</summary>
    public const string TeamMembers = "team_rec";

    /// <summary>The match that was found, as <see cref="RecQueueConfirmColumn"/>.</summary>
    public const string Confirmations = "queue_confirm_rec", ConfirmLeftTime = "queueConfirmLeftTime";

    /// <summary>When the player last had the extra reward of each kind of battle.</summary>
    public const string ExtraRewards = "extrareward_rec";

    public const string Praises = "bePraisedTimes";

    static Attribute[] TeamAttributes =>
    [
        new(TeamUid,        ""),
        new(TeamCaptain,    ""),
        new(TeamBattleType, ""),
        new(ConfirmLeftTime, 0),
        new(Praises,        0, Stored: true),
    ];

    static Record[] TeamRecords =>
    [
        new(TeamMembers,   [Text, Flag, Text, Number, Number, Number, Number, Number, Number]),
        new(Confirmations, [Number, Text, Text, Number, Number, Flag]),
        new(ExtraRewards,  [Text, VarType.Double], Stored: true),
    ];

    /// <summary>True once in each interval of a kind that has such a reward. It then counts as taken.</summary>
    public bool TakeExtraReward(BattleKind kind, DateTime now)
    {
        if (kind.ExtraItem == "") return false;
        var row = FindRecordRow(ExtraRewards, (int)ExtraRewardRecColumn.battleType, kind.Name);
        if (row < 0)
        {
            AddRow(ExtraRewards, kind.Name, now.ToOADate());
            return true;
        }
        var last = DateTime.FromOADate((double)QueryRecordGridValue(ExtraRewards, row, (int)ExtraRewardRecColumn.time));
        if ((now - last).TotalSeconds < kind.ExtraInterval) return false;
        UpdateRecordGrid(ExtraRewards, row, (int)ExtraRewardRecColumn.time, now.ToOADate());
        return true;
    }
}
