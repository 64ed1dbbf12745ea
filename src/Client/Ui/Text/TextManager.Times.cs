namespace Skarn.Client;

public static partial class TextManager
{
    /// <summary>{0} hours, {1} minutes.</summary>
    public static string GetDayRefreshTimeText(string textKey)
    {
        var left = TimeUtility.GetDayRefreshTimeSpan();
        return GetText(textKey, left.Hours, left.Minutes);
    }

    /// <summary>{0} days, {1} hours, {2} minutes.</summary>
    public static string GetWeekRefreshTimeText(string textKey) => GetDaysText(textKey, TimeUtility.GetWeekRefreshTimeSpan());

    /// <summary>{0} days, {1} hours, {2} minutes.</summary>
    public static string GetLeftTimeText(string textKey, string endTime) => GetDaysText(textKey, TimeUtility.GetLeftTimeSpan(endTime));

    /// <summary>On the last day a text with "LastDay" behind its key has {0} hours, {1} minutes: no moment is "0 d 9 h" here and "9 h" there.</summary>
    static string GetDaysText(string textKey, TimeSpan left)
    {
        var lastDay = textKey + "LastDay";
        return left.Days == 0 && m_textDict?.ContainsKey(lastDay) == true ? GetText(lastDay, left.Hours, left.Minutes) : GetText(textKey, left.Days, left.Hours, left.Minutes);
    }

    /// <summary>{0} hours, {1} minutes, {2} seconds; whole days are left out.</summary>
    public static string GetLeftTimeText(string textKey, int seconds)
    {
        var left = TimeUtility.GetTimeSpan(seconds);
        return GetText(textKey, left.Hours, left.Minutes, left.Seconds);
    }
}
