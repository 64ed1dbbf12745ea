namespace Skarn.Server;

/// <summary>Whom the player knows. What concerns both sides is done in <see cref="Sociality"/>.</summary>
public sealed partial class Account
{
    /// <summary>Rows are those of <see cref="SocialityRecColumn"/>.</summary>
    public const string Relations = "sociality_rec";

    /// <summary>Who waits for an answer: uids alone.</summary>
    public const string Inviters = "sociality_inviter_rec";

    /// <summary>To whom the player has sent points today: uids alone.</summary>
    public const string SentPoints = "send_friendpoint_rec";

    /// <summary>What the player's client sees of others, as <see cref="AttentionRecColumn"/>.</summary>
    public const string Watched = "attention_rec";

    public const string HasSentFeedback = "isFeedBack";

    const string SocialityDay = "socialityDay";

    static Attribute[] SocialityAttributes =>
    [
        new("MaxPlayersFriendGroup",    200),
        new("MaxPlayersStrangerGroup",  50),
        new("MaxPlayersBlackListGroup", 100),
        new(SocialityDay,               0, Stored: true),
        new(HasSentFeedback,            false, Stored: true),
    ];

    static Record[] SocialityRecords =>
    [
        new(Relations,  [Text, Number, Text, VarType.Double, Text, Flag], Stored: true),
        new(Inviters,   [Text], Stored: true),
        new(SentPoints, [Text], Stored: true),
        new(Watched,    [Text, Text, Text, Number, Number, Number, Number, Number, Number, VarType.Double, Flag]),
    ];

    static string? LimitOf(SocialityGroup group) => group switch
    {
        SocialityGroup.friends => "MaxPlayersFriendGroup",
        SocialityGroup.stranger => "MaxPlayersStrangerGroup",
        SocialityGroup.blackList => "MaxPlayersBlackListGroup",
        _ => null,
    };

    /// <summary>What another player is to this one.</summary>
    public SocialityGroup GroupOf(string uid) =>
        FindRecordRow(Relations, 0, uid) is >= 0 and var row ? (SocialityGroup)GetInt(Relations, row, SocialityRecColumn.group) : SocialityGroup.none;

    public IEnumerable<string> Members(SocialityGroup group) =>
        Enumerable.Range(0, GetRecordRows(Relations))
            .Where(row => GetInt(Relations, row, SocialityRecColumn.group) == (int)group)
            .Select(row => (string)QueryRecordGridValue(Relations, row, 0));

    public double KnownSince(string uid) => (double)QueryRecordGridValue(Relations, FindRecordRow(Relations, 0, uid), (int)SocialityRecColumn.addTime);

    public bool HasRoomFor(SocialityGroup group) => LimitOf(group) is { } limit && Members(group).Count() < GetInt(limit);

    /// <summary>Puts somebody into a group, in place of that where he is. Comments stay. Whoever is blocked is shown as in the snapshot.</summary>
    public void Know(string uid, SocialityGroup group, DateTime now, string snapshot = "")
    {
        if (GroupOf(uid) == group) return;
        var row = FindRecordRow(Relations, 0, uid);
        if (row < 0)
        {
            AddRow(Relations, uid, (int)group, "", now.ToOADate(), snapshot, false);
            return;
        }
        SetRelation(uid, SocialityRecColumn.addTime, now.ToOADate());
        SetRelation(uid, SocialityRecColumn.otherInfo, snapshot);
        SetRelation(uid, SocialityRecColumn.friendpoint, false);
        // The last, as clients list him anew then.
        SetRelation(uid, SocialityRecColumn.group, (int)group);
    }

    /// <summary>Nothing for somebody unknown.</summary>
    public void SetRelation(string uid, SocialityRecColumn column, VarData value)
    {
        if (FindRecordRow(Relations, 0, uid) is >= 0 and var row && QueryRecordGridValue(Relations, row, (int)column) != value)
            UpdateRecordGrid(Relations, row, (int)column, value);
    }

    /// <summary>False when the record does not list him.</summary>
    public bool Unlist(string record, string uid)
    {
        var row = FindRecordRow(record, 0, uid);
        if (row >= 0) RemoveRecordRow(record, row);
        return row >= 0;
    }

    /// <summary>Points can be sent once a day.</summary>
    public void RenewSentPoints(int day)
    {
        if (GetInt(SocialityDay) == day) return;
        SetAttr(SocialityDay, day);
        if (GetRecordRows(SentPoints) > 0) ClearRecord(SentPoints);
    }
}
