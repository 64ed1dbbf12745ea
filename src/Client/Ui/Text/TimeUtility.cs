using System.Globalization;

namespace Skarn.Client;

/// <summary>The server's clock, and how long it is until something happens by it.</summary>
public static class TimeUtility
{
    static readonly TimeSpan RefreshTime = TimeSpan.FromHours(6);

    static TimeUtility() => Application.Ended += static () => ServerTime = LocalTime;

    /// <summary>The lobby connection puts the server's clock here, which players cannot set.</summary>
    public static Func<DateTime> ServerTime { get; set; } = LocalTime;

    static DateTime LocalTime() => DateTime.Now;

    /// <summary>A moment that the server has told, as the player's own clock shows it.</summary>
    public static DateTime ToLocalTime(DateTime serverTime) => serverTime + (LocalTime() - ServerTime());

    /// <summary>Until the next six in the morning.</summary>
    public static TimeSpan GetDayRefreshTimeSpan() => Until(0, 1);

    /// <summary>Until the next Monday at six in the morning, which may be today.</summary>
    public static TimeSpan GetWeekRefreshTimeSpan() => Until((DayOfWeek.Monday - ServerTime().DayOfWeek + 7) % 7, 7);

    /// <summary>Until the refresh in some days, or the one after it when that is over already.</summary>
    static TimeSpan Until(int days, int period)
    {
        var now = ServerTime();
        var left = now.Date.AddDays(days) + RefreshTime - now;
        return left > TimeSpan.Zero ? left : left + TimeSpan.FromDays(period);
    }

    /// <summary>None left when the time is over, or when there is none. Tables write it the same way for all languages.</summary>
    public static TimeSpan GetLeftTimeSpan(string? endTime)
    {
        if (string.IsNullOrEmpty(endTime)) return TimeSpan.Zero;
        var left = DateTime.Parse(endTime, CultureInfo.InvariantCulture) - ServerTime();
        return left > TimeSpan.Zero ? left : TimeSpan.Zero;
    }

    public static TimeSpan GetTimeSpan(int seconds) => TimeSpan.FromSeconds(seconds);
}
