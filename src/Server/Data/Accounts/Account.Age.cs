namespace Skarn.Server;

/// <summary>Where the law asks for it: whether the player has said who he is, and how long he has played.</summary>
public sealed partial class Account
{
    const string Child = "isChild", PlayedMinutes = "playedMinutes", LastPlayedDay = "playedDay";

    static Attribute[] AgeAttributes =>
    [
        new(PlayerAttr.antiIndulgence, (byte)AgeLimit.None, Stored: true),
        new(Child,                     false, Stored: true),
        new(PlayedMinutes,             0, Stored: true),
        new(LastPlayedDay,             0, Stored: true),
    ];

    public bool IsChild
    {
        get => (bool)QueryAttr(Child);
        set => SetAttr(Child, value);
    }

    public int MinutesOn(int day) => IsSameDay(GetInt(LastPlayedDay), day) ? GetInt(PlayedMinutes) : 0;

    public void CountMinute(int day)
    {
        var minutes = MinutesOn(day) + 1;
        if (!IsSameDay(GetInt(LastPlayedDay), day)) SetAttr(LastPlayedDay, day);
        SetAttr(PlayedMinutes, minutes);
    }
}
