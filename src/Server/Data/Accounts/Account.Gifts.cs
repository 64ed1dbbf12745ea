namespace Skarn.Server;

/// <summary>What the player has got for coming back, and how long he has been here.</summary>
public sealed partial class Account
{
    public const string TakenTimes = "totalonline_reward_rec", UsedCodes = "gift_code_rec";

    const string SignedDays = "daySignCount", HasSigned = "isDaySigned", LastSign = "daySignDay";
    const string Surprises = "dayAwardCount", HasSurprise = "isDayAward", LastSurprise = "dayAwardDay", LastWeekday = "dayBigAwardDay";
    const string OnlineTime = "totalOnlineTime", EntryTime = "clientEntryTime";
    const string Inviter = "invitedBy", Invited = "invitedCount";

    static Attribute[] GiftAttributes =>
    [
        new(SignedDays,   0,     Stored: true),
        new(HasSigned,    false, Stored: true),
        new(LastSign,     0,     Stored: true),
        new(Surprises,    0,     Stored: true),
        new(HasSurprise,  false, Stored: true),
        new(LastSurprise, 0,     Stored: true),
        new(LastWeekday,  0,     Stored: true),
        new(OnlineTime,   0L,    Stored: true),
        new(EntryTime,    0.0),
        new(Inviter,      "",    Stored: true),
        new(Invited,      0,     Stored: true),
    ];

    static Record[] GiftRecords =>
    [
        new(TakenTimes, [Number], Stored: true),
        new(UsedCodes,  [Text], Stored: true),
    ];

    /// <summary>Lets the player have again what a new day brings.</summary>
    public void RenewGifts(int day)
    {
        if ((bool)QueryAttr(HasSigned) && GetInt(LastSign) != day) SetAttr(HasSigned, false);
        if (!(bool)QueryAttr(HasSigned) && GetInt(SignedDays) >= Gifts.Days.Length) SetAttr(SignedDays, 0);
        if ((bool)QueryAttr(HasSurprise) && GetInt(LastSurprise) != day) SetAttr(HasSurprise, false);
    }

    /// <summary>The number of the day that the player signs; none when he has signed it already.</summary>
    public int? Sign(int day)
    {
        RenewGifts(day);
        if ((bool)QueryAttr(HasSigned)) return null;
        var signed = GetInt(SignedDays);
        SetAttr(LastSign, day);
        SetAttr(HasSigned, true);
        SetAttr(SignedDays, signed + 1);
        return signed;
    }

    /// <summary>False when the player has had today's surprise.</summary>
    public bool TakeSurprise(int day)
    {
        RenewGifts(day);
        if ((bool)QueryAttr(HasSurprise)) return false;
        SetAttr(LastSurprise, day);
        SetAttr(Surprises, GetInt(Surprises) + 1);
        SetAttr(HasSurprise, true);
        return true;
    }

    /// <summary>The same for what the day of the week brings.</summary>
    public bool TakeWeekdayGift(int day)
    {
        if (GetInt(LastWeekday) == day) return false;
        SetAttr(LastWeekday, day);
        return true;
    }

    public bool HasUsed(string code) => FindRecordRow(UsedCodes, 0, code) >= 0;

    // ---- time

    public void BeginVisit(DateTime now) => SetAttr(EntryTime, now.ToOADate());

    /// <summary>Keeps the time until now, in case that the server ends without a word.</summary>
    public void CountVisit(DateTime now)
    {
        var (counted, total) = ((long)QueryAttr(OnlineTime), SecondsHere(now));
        if (total == counted) return;
        // First, or the player would see the same time twice for a moment.
        SetAttr(EntryTime, DateTime.FromOADate((double)QueryAttr(EntryTime)).AddSeconds(total - counted).ToOADate());
        SetAttr(OnlineTime, total);
    }

    public void EndVisit(DateTime now)
    {
        SetAttr(OnlineTime, SecondsHere(now));
        SetAttr(EntryTime, 0.0);
    }

    /// <summary>Seconds in all visits. A clock that was set back takes nothing away.</summary>
    public long SecondsHere(DateTime now)
    {
        var entry = (double)QueryAttr(EntryTime);
        return (long)QueryAttr(OnlineTime) + (entry > 0 ? Math.Max(0, (long)(now - DateTime.FromOADate(entry)).TotalSeconds) : 0);
    }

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
