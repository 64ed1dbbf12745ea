/*
 * Lets composite formatting, as in TextManager.GetText, turn values into durations, short amounts,
 * percentages or looked-up names by the word behind the colon. Format picks the form, and some
 * forms call TextManager again for their own texts. Other formats go to the value itself, in the
 * current culture.
 */
using System.Globalization;

namespace Skarn.Client;

/// <summary>The forms in which texts can show their values, such as <c>{0:amount}</c>.</summary>
public sealed class CustomFormatter : IFormatProvider, ICustomFormatter
{
    const int Minute = 60, Hour = 60 * Minute, Day = 24 * Hour;

    public object? GetFormat(Type? formatType) => formatType == typeof(ICustomFormatter) ? this : null;

    /// <summary>
    /// Letter case of the form does not matter. A null value counts as zero in the number forms and
    /// gives an empty text in the default one.
    /// </summary>
    public string Format(string? format, object? arg, IFormatProvider? formatProvider)
    {
        try
        {
            return format?.ToLowerInvariant() switch
            {
                "time" => Time(Convert.ToInt32(arg)),
                "pasttime" => PastTime(Convert.ToInt32(arg)),
                "itemname" => arg is string key ? TextManager.GetText(key) : "Invalidate Item Id",
                "amount" => Amount(Convert.ToInt64(arg)),
                "percent" => MathF.Round(Convert.ToSingle(arg) * 100) + "%",
                _ => arg is IFormattable formattable ? formattable.ToString(format, CultureInfo.CurrentCulture) : arg?.ToString() ?? "",
            };
        }
        catch (FormatException e)
        {
            throw new FormatException($"The format of '{format}' is invalid.", e);
        }
    }

    /// <summary>
    /// Hours are not wrapped into days: 3661 gives 01:01:01, and 90000 gives 25:00:00.
    /// </summary>
    static string Time(int seconds) => $"{seconds / Hour:D2}:{seconds % Hour / Minute:D2}:{seconds % Minute:D2}";

    /// <summary>
    /// Only the largest whole unit is told: 7300 seconds are 2 hours. Anything below a minute,
    /// negative values too, ends in the last case.
    /// </summary>
    static string PastTime(int seconds) => seconds switch
    {
        >= 10 * Day => TextManager.GetText("PastTenDays"),
        >= Day => TextManager.GetText("PastDay", seconds / Day),
        >= Hour => TextManager.GetText("PastHour", seconds / Hour),
        >= Minute => TextManager.GetText("PastMinute", seconds / Minute),
        _ => TextManager.GetText("PastSecond"),
    };

    /// <summary>
    /// Division cuts and does not round: 12999 becomes 12K, and 9999999 is still 9999K.
    /// </summary>
    static string Amount(long amount) => amount switch
    {
        <= 9999 => $"{amount}",
        <= 9999_999 => $"{amount / 1000}K",
        <= 9_999_999_999 => $"{amount / 1_000_000}M",
        _ => $"{amount / 1_000_000_000}B",
    };
}
