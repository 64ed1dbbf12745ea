using System.Globalization;

namespace Skarn.Client;

/// <summary>How long it is until something happens, by the server's clock.</summary>
public static class TimeUtility
{
    static readonly TimeSpan RefreshTime = TimeSpan.FromHours(6);

    static TimeUtility() => Application.Ended += static () => ServerTime = LocalTime;

    /// <summary>The lobby connection puts the server's clock here, which players cannot set.</summary>
    public static Func<DateTime> ServerTime { get; set; } = LocalTime;

    static DateTime LocalTime() => DateTime.Now;

    /// <summary>Until six in the morning of the next day.</summary>
    public static TimeSpan GetDayRefreshTimeSpan() => Until(1);

    /// <summary>Until six in the morning of the next Monday; on a Monday that is the one in a week.</summary>
    public static TimeSpan GetWeekRefreshTimeSpan() => Until(7 - ((int)ServerTime().DayOfWeek + 6) % 7);

    static TimeSpan Until(int days) => ServerTime() is var now ? now.Date.AddDays(days) + RefreshTime - now : default;

    /// <summary>None left when the time is over, or when there is none.</summary>
    public static TimeSpan GetLeftTimeSpan(string? endTime)
    {
        if (string.IsNullOrEmpty(endTime)) return TimeSpan.Zero;
        var left = DateTime.Parse(endTime, CultureInfo.CurrentCulture) - ServerTime();
        return left > TimeSpan.Zero ? left : TimeSpan.Zero;
    }

    public static TimeSpan GetTimeSpan(int seconds) => TimeSpan.FromSeconds(seconds);
}
