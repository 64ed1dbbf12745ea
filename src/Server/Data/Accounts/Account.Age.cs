namespace Skarn.Server;

/// <summary>Where the law asks for it: whether the player has said who he is, and how long he has played.</summary>
public sealed partial class Account
{
    public const string AgeLimit = "antiIndulgence";

    const string PlayedMinutes = "playedMinutes", LastPlayedDay = "playedDay";

    static Attribute[] AgeAttributes =>
    [
        new(AgeLimit,      (byte)Server.AgeLimit.None, Stored: true),
        new(PlayedMinutes, 0, Stored: true),
        new(LastPlayedDay, 0, Stored: true),
    ];

    /// <summary>Counts another minute of a day, and says how many it has.</summary>
    public int CountMinute(int day)
    {
        if (GetInt(LastPlayedDay) != day) SetAttr(PlayedMinutes, 0);
        SetAttr(LastPlayedDay, day);
        SetAttr(PlayedMinutes, GetInt(PlayedMinutes) + 1);
        return GetInt(PlayedMinutes);
    }
}
