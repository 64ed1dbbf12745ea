/*
 * Keeps one row for each person the player knows, with the group as a column, so that nobody is in
 * two groups at once. Know adds a row or moves it to another group by way of SetRelation, and
 * Unlist removes it. HasRoomFor compares a group with its limit, but Know does not ask it. Beside
 * this there is a list of those who were sent points, which RenewSentPoints empties on a new day.
 */
namespace Skarn.Server;

/// <summary>Whom the player knows. What concerns both sides is done in <see cref="Sociality"/>.</summary>
public sealed partial class Account
{
    const string SocialityDay = "socialityDay";

    static Attribute[] SocialityAttributes =>
    [
        new(PlayerAttr.MaxPlayersFriendGroup,    200),
        new(PlayerAttr.MaxPlayersStrangerGroup,  50),
        new(PlayerAttr.MaxPlayersBlackListGroup, 100),
        new(SocialityDay,                        0, Stored: true),
        new(PlayerAttr.isFeedBack,               false, Stored: true),
    ];

    /// <summary>
    /// The uid comes first in sociality_rec, where the lookups here search column 0. Only
    /// attention_rec is not marked as stored.
    /// </summary>
    static Record[] SocialityRecords =>
    [
        new(PlayerRec.sociality_rec,         [Text, Number, Text, VarType.Double, Text, Flag], Stored: true),
        new(PlayerRec.sociality_inviter_rec, [Text], Stored: true),
        new(PlayerRec.send_friendpoint_rec,  [Text], Stored: true),
        new(PlayerRec.attention_rec,         [Text, Text, Text, Number, Number, Number, Number, Number, Number, VarType.Double, Flag]),
    ];

    /// <summary>
    /// Null means that the group has no limit attribute, and HasRoomFor then answers false, not
    /// that there is endless room.
    /// </summary>
    static string? LimitOf(SocialityGroup group) => group switch
    {
        SocialityGroup.friends => PlayerAttr.MaxPlayersFriendGroup,
        SocialityGroup.stranger => PlayerAttr.MaxPlayersStrangerGroup,
        SocialityGroup.blackList => PlayerAttr.MaxPlayersBlackListGroup,
        _ => null,
    };

    /// <summary>What another player is to this one.</summary>
    public SocialityGroup GroupOf(string uid) =>
        FindRecordRow(PlayerRec.sociality_rec, 0, uid) is >= 0 and var row ? (SocialityGroup)GetInt(PlayerRec.sociality_rec, row, SocialityRecColumn.group) : SocialityGroup.none;

    public IEnumerable<string> Members(SocialityGroup group) =>
        Enumerable.Range(0, GetRecordRows(PlayerRec.sociality_rec))
            .Where(row => GetInt(PlayerRec.sociality_rec, row, SocialityRecColumn.group) == (int)group)
            .Select(row => (string)QueryRecordGridValue(PlayerRec.sociality_rec, row, 0));

    /// <summary>
    /// An OLE Automation date, in days with the time as the fraction. Know sets it anew on each
    /// change of group, so it tells since when he is in the present one.
    /// </summary>
    public double KnownSince(string uid) => (double)QueryRecordGridValue(PlayerRec.sociality_rec, FindRecordRow(PlayerRec.sociality_rec, 0, uid), (int)SocialityRecColumn.addTime);

    /// <summary>
    /// With a limit of 200, the 200th friend still fits and the 201st does not.
    /// </summary>
    public bool HasRoomFor(SocialityGroup group) => LimitOf(group) is { } limit && Members(group).Count() < GetInt(limit);

    /// <summary>Puts somebody into a group, in place of that where he is. Comments stay. Whoever is blocked is shown as in the snapshot.</summary>
    public void Know(string uid, SocialityGroup group, DateTime now, string snapshot = "")
    {
        // Who is in the group already keeps his time, snapshot and friendpoint flag.
        if (GroupOf(uid) == group) return;
        var row = FindRecordRow(PlayerRec.sociality_rec, 0, uid);
        if (row < 0)
        {
            AddRow(PlayerRec.sociality_rec, uid, (int)group, "", now.ToOADate(), snapshot, false);
            return;
        }
        SetRelation(uid, SocialityRecColumn.addTime, now.ToOADate());
        // Without a snapshot this empties the old one, so that none from an earlier group stays
        // behind.
        SetRelation(uid, SocialityRecColumn.otherInfo, snapshot);
        SetRelation(uid, SocialityRecColumn.friendpoint, false);
        // The last, as clients list him anew then.
        SetRelation(uid, SocialityRecColumn.group, (int)group);
    }

    /// <summary>Nothing for somebody unknown.</summary>
    public void SetRelation(string uid, SocialityRecColumn column, VarData value)
    {
        // A value that is there already causes no update of the record.
        if (FindRecordRow(PlayerRec.sociality_rec, 0, uid) is >= 0 and var row && QueryRecordGridValue(PlayerRec.sociality_rec, row, (int)column) != value)
            UpdateRecordGrid(PlayerRec.sociality_rec, row, (int)column, value);
    }

    /// <summary>False when the record does not list him.</summary>
    public bool Unlist(string record, string uid)
    {
        // Fits records that have the uid in the first column. Once he is gone from sociality_rec,
        // GroupOf says none, and his comment is lost with the row.
        var row = FindRecordRow(record, 0, uid);
        if (row >= 0) RemoveRecordRow(record, row);
        return row >= 0;
    }

    /// <summary>Points can be sent once a day.</summary>
    public void RenewSentPoints(int day)
    {
        // Has to run before somebody looks into send_friendpoint_rec, or the names of an earlier
        // day still count.
        if (IsSameDay(GetInt(SocialityDay), day)) return;
        SetAttr(SocialityDay, day);
        if (GetRecordRows(PlayerRec.send_friendpoint_rec) > 0) ClearRecord(PlayerRec.send_friendpoint_rec);
    }
}
