namespace Skarn.Server;

/// <summary>What the player has got for coming back, and how long he has been here.</summary>
public sealed partial class Account
{
    public const string UsedCodes = "gift_code_rec";

    const string LastSign = "daySignDay";
    const string LastSurprise = "dayAwardDay", LastWeekday = "dayBigAwardDay";
    const string Inviter = "invitedBy", Invited = "invitedCount";

    /// <summary>In milliseconds of the lobby, as the calendar may be set during a visit.</summary>
    long _countedUntil;

    static Attribute[] GiftAttributes =>
    [
        new(PlayerAttr.daySignCount,    0,     Stored: true),
        new(PlayerAttr.isDaySigned,     false, Stored: true),
        new(LastSign,                   0,     Stored: true),
        new(PlayerAttr.dayAwardCount,   0,     Stored: true),
        new(PlayerAttr.isDayAward,      false, Stored: true),
        new(LastSurprise,               0,     Stored: true),
        new(LastWeekday,                0,     Stored: true),
        new(PlayerAttr.totalOnlineTime, 0L,    Stored: true),
        new(PlayerAttr.clientEntryTime, 0.0),
        new(Inviter,                    "",    Stored: true),
        new(Invited,                    0,     Stored: true),
    ];

    static Record[] GiftRecords =>
    [
        new(PlayerRec.totalonline_reward_rec, [Number], Stored: true),
        new(UsedCodes,                        [Text], Stored: true),
    ];

    /// <summary>Lets the player have again what a new day brings.</summary>
    public void RenewGifts(int day)
    {
        if ((bool)QueryAttr(PlayerAttr.isDaySigned) && !IsSameDay(GetInt(LastSign), day)) SetAttr(PlayerAttr.isDaySigned, false);
        if (!(bool)QueryAttr(PlayerAttr.isDaySigned) && GetInt(PlayerAttr.daySignCount) >= Gifts.Days.Length) SetAttr(PlayerAttr.daySignCount, 0);
        if ((bool)QueryAttr(PlayerAttr.isDayAward) && !IsSameDay(GetInt(LastSurprise), day)) SetAttr(PlayerAttr.isDayAward, false);
    }

    /// <summary>The number of the day that the player signs; none when he has signed it already.</summary>
    public int? Sign(int day)
    {
        RenewGifts(day);
        if ((bool)QueryAttr(PlayerAttr.isDaySigned)) return null;
        var signed = GetInt(PlayerAttr.daySignCount);
        SetAttr(LastSign, day);
        SetAttr(PlayerAttr.isDaySigned, true);
        SetAttr(PlayerAttr.daySignCount, signed + 1);
        return signed;
    }

    /// <summary>False when the player has had today's surprise.</summary>
    public bool TakeSurprise(int day)
    {
        RenewGifts(day);
        if ((bool)QueryAttr(PlayerAttr.isDayAward)) return false;
        SetAttr(LastSurprise, day);
        SetAttr(PlayerAttr.dayAwardCount, GetInt(PlayerAttr.dayAwardCount) + 1);
        SetAttr(PlayerAttr.isDayAward, true);
        return true;
    }

    /// <summary>The same for what the day of the week brings.</summary>
    public bool TakeWeekdayGift(int day)
    {
        if (IsSameDay(GetInt(LastWeekday), day)) return false;
        SetAttr(LastWeekday, day);
        return true;
    }

    public bool HasUsed(string code) => FindRecordRow(UsedCodes, 0, code) >= 0;

    // ---- time

    public void BeginVisit(DateTime date, long now)
    {
        _countedUntil = now;
        SetAttr(PlayerAttr.clientEntryTime, date.ToOADate());
    }

    /// <summary>Keeps the time until now, in case that the server ends without a word.</summary>
    public void CountVisit(DateTime date, long now)
    {
        var total = SecondsHere(now);
        _countedUntil = now - (now - _countedUntil) % 1000;
        // First, or the player would see the same time twice for a moment.
        SetAttr(PlayerAttr.clientEntryTime, date.AddMilliseconds(_countedUntil - now).ToOADate());
        SetAttr(PlayerAttr.totalOnlineTime, total);
    }

    public void EndVisit(long now)
    {
        SetAttr(PlayerAttr.totalOnlineTime, SecondsHere(now));
        SetAttr(PlayerAttr.clientEntryTime, 0.0);
    }

    /// <summary>Seconds in all visits.</summary>
    public long SecondsHere(long now) =>
        (long)QueryAttr(PlayerAttr.totalOnlineTime) + ((double)QueryAttr(PlayerAttr.clientEntryTime) > 0 ? (now - _countedUntil) / 1000 : 0);

    // ---- friends

    /// <summary>Notes who brought the player here. False when somebody did already, or when that one has brought enough.</summary>
    public bool ThankInviter(Account inviter, int most)
    {
        if (inviter == this || GetText(Inviter) != "" || inviter.GetInt(Invited) >= most) return false;
        SetAttr(Inviter, inviter.Uid);
        inviter.SetAttr(Invited, inviter.GetInt(Invited) + 1);
        return true;
    }
}
