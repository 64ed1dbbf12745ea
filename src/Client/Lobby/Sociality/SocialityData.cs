using Skarn.Net;

namespace Skarn.Client;

/// <summary>How lists of players show where somebody is.</summary>
public static class SocialityData
{
    /// <summary>In this order lists show players.</summary>
    static readonly PlayerState[] Order = [PlayerState.online, PlayerState.inteam, PlayerState.inqueue, PlayerState.inbattle, PlayerState.offline];

    [Authored]
    public sealed class PlayerStateInfo
    {
        public PlayerState state;
        [TextKey] public string stringKey = "";
        /// <summary>Of the sign beside the text.</summary>
        public Color color;
        /// <summary>Around the portrait.</summary>
        public Sprite? frame;
    }

    /// <summary>The smaller, the nearer to the top of a list.</summary>
    public static int GetPlace(PlayerState state) => Array.IndexOf(Order, state);

    /// <summary>None while the window of friends is closed.</summary>
    public static PlayerStateInfo? GetPlayerStateInfo(PlayerState state)
    {
        PlayerStateInfo? found = null;
        WindowDatabase.Do<SocialityWindow>(window => found = Array.Find(window.stateInfos, info => info.state == state));
        return found;
    }

    /// <summary>How long somebody has been away, as "20 min ago".</summary>
    public static string GetLastLoginTimeString(DateTime logoutTime) => GetTimeString(TimeUtility.ServerTime() - logoutTime);

    public static string GetTimeString(TimeSpan past)
    {
        const int Month = 30, Year = 365;
        var days = Math.Max(0, past.TotalDays);
        var (hours, minutes) = (days * 24, days * 24 * 60);
        return days switch
        {
            >= Year when (int)days % Year / Month is > 0 and var months => TextManager.GetText("YearsAndMonths", (int)days / Year, months),
            >= Year => TextManager.GetText("Years", (int)days / Year),
            >= Month => TextManager.GetText("Months", (int)days / Month),
            >= 1 => TextManager.GetText("Days", (int)days),
            _ when hours > 23 => TextManager.GetText("Days", 1),
            _ when hours >= 1 => TextManager.GetText("Hours", (int)Math.Ceiling(hours)),
            _ when minutes > 59 => TextManager.GetText("Hours", 1),
            _ => TextManager.GetText("Minutes", Math.Max(1, (int)Math.Ceiling(minutes))),
        };
    }
}
