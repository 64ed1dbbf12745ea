/*
 * Tests the texts of the game: value formats, the lines they are loaded from, colours, times
 * counted from the server clock, the choice of language, and the game's own text files. Some tests
 * load a few lines into the client and compare the result; the last two read the real folders
 * under content. Clock, settings and device figures are static, so a test that replaces them
 * affects others until they are put back; Dispose does this for the clock.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using Skarn.Platform;

namespace Skarn.Client.Tests;

public sealed partial class TextTests : IDisposable
{
    /// <summary>
    /// Takes the part of the path before the first "artifacts", so the tests must run from below
    /// such a folder; otherwise the search gives -1 and the range throws.
    /// </summary>
    static readonly string TextFolder = Path.Combine(AppContext.BaseDirectory[..AppContext.BaseDirectory.IndexOf("artifacts", StringComparison.Ordinal)], "content/config/ui/text");

    readonly TestClient _client = new();

    public void Dispose()
    {
        TimeUtility.ServerTime = static () => DateTime.Now;
        _client.Dispose();
    }

    [Theory]
    [InlineData("{0:time}", 3725, "01:02:05")]
    [InlineData("{0:TIME}", 360000, "100:00:00")]
    [InlineData("{0:pasttime}", -5, "now")]
    [InlineData("{0:pasttime}", 59, "now")]
    [InlineData("{0:pasttime}", 3599, "59 min")]
    [InlineData("{0:pasttime}", 86399, "23 h")]
    [InlineData("{0:pasttime}", 863999, "9 d")]
    [InlineData("{0:pasttime}", 864000, "long ago")]
    [InlineData("{0:amount}", -50000, "-50000")]
    [InlineData("{0:amount}", 9999, "9999")]
    [InlineData("{0:amount}", 9999999, "9999K")]
    [InlineData("{0:amount}", 9999999999, "9999M")]
    [InlineData("{0:amount}", 10000000000, "10B")]
    [InlineData("{0:percent}", 0.125, "12%")]
    [InlineData("{0:itemname}", "coin", "Coins")]
    [InlineData("{0:itemname}", 7, "Invalidate Item Id")]
    [InlineData("{0:heroname}", "coin", "coin")]
    [InlineData("{0:D3}", 7, "007")]
    [InlineData("{0}", null, "")]
    public void Values_take_the_form_that_the_text_asks_for(string text, object? value, string expected)
    {
        // pasttime takes seconds and picks an entry by their size, in whole units: 86399 / 3600
        // gives 23 h, and 864000, ten full days, gives PastTenDays. Amounts are cut, not rounded:
        // 9999999 becomes 9999K.
        _client.LoadTexts("PastSecond=now\nPastMinute={0} min\nPastHour={0} h\nPastDay={0} d\nPastTenDays=long ago\ncoin=Coins");
        Assert.Equal(expected, TextManager.GetText(text, value));
    }

    [Fact]
    public void A_wrong_value_is_named()
    {
        // The message names the format that could not be filled, not the value.
        var error = Assert.Throws<FormatException>(() => TextManager.GetText("{0:time}", "soon"));
        Assert.Equal("The format of 'time' is invalid.", error.Message);
    }

    [Fact]
    public void Texts_are_lines_of_key_and_value()
    {
        // Nothing is loaded yet: an unknown key serves as its own text and still takes values, and
        // null gives an empty text.
        Assert.Equal(("", "Early 5"), (TextManager.GetText(null), TextManager.GetText("Early {0}", 5)));
        // The value begins after the first equals sign, a line without one is skipped, and a later
        // line wins over an earlier one with the same key. Keys ignore case, but spaces count in
        // keys and values.
        _client.LoadTexts("hello=first\r\nno text here\nHello=a=b \n key = value");
        Assert.Equal(("a=b ", " value", "Unknown"), (TextManager.GetText("HELLO"), TextManager.GetText(" key "), TextManager.GetText("Unknown")));
    }

    [Fact]
    public void Colours_are_written_for_labels()
    {
        var color = new Color(1, 0.5f, 0);
        // 0.5 x 255 is 127.5: the label form cuts it to 7f, the plain form rounds it up to 80.
        Assert.Equal("<color=#ff7f00>Hot</color> ff8000", $"{TextManager.GetColorText("Hot", color)} {TextManager.ConvertColorToText(color)}");
    }

    [Theory]
    [InlineData("2024-05-05 23:00", "0 7 0", "0 7 0")]          // a Sunday
    [InlineData("2024-05-04 12:00", "0 18 0", "1 18 0")]
    [InlineData("2024-05-06 05:00", "0 1 0", "0 1 0")]          // a Monday
    [InlineData("2024-05-06 06:00", "1 0 0", "7 0 0")]
    public void Days_and_weeks_begin_at_six(string now, string day, string week)
    {
        // From Saturday 12:00 it is 18 h to the next six o'clock and one day more to Monday at
        // six. At exactly six on Monday a full day and a full week lie ahead.
        TimeUtility.ServerTime = () => DateTime.Parse(now, CultureInfo.InvariantCulture);
        Assert.Equal((day, week), (Say(TimeUtility.GetDayRefreshTimeSpan()), Say(TimeUtility.GetWeekRefreshTimeSpan())));
        Assert.Equal("0 0 30", TextManager.GetLeftTimeText("{0} {1} {2}", TimeUtility.ServerTime().AddMinutes(30).ToString(CultureInfo.InvariantCulture)));
        // A date already past gives zeros, not a negative time. The number below is read as
        // seconds: 90061 = 86400 + 3600 + 60 + 1.
        Assert.Equal("0 0 0", TextManager.GetLeftTimeText("{0} {1} {2}", "2024-05-01"));
        Assert.Equal("1 1 1", TextManager.GetLeftTimeText("{0} {1} {2}", 90061));
        // The same moment reads the same.
        _client.LoadTexts("Left={0} d {1} h {2} min\nLeftLastDay={0} h {1} min");
        // With less than a day left, the week text must come from the LeftLastDay entry; "0 d 7 h
        // 0 min" could not equal "7 h 0 min".
        Assert.Equal(day == week, TextManager.GetWeekRefreshTimeText("Left") == TextManager.GetDayRefreshTimeText("LeftLastDay"));

        static string Say(TimeSpan span) => $"{span.Days} {span.Hours} {span.Minutes}";
    }

    [Theory]
    [InlineData(-9)]
    [InlineData(5.5)]
    public void What_the_server_dates_is_shown_by_the_clock_of_the_player(double hoursAhead)
    {
        TimeUtility.ServerTime = () => DateTime.Now.AddHours(hoursAhead);
        var sent = new DateTime(2026, 12, 27, 18, 0, 0);
        // With a server 5.5 hours ahead, 18:00 becomes 12:30. The tolerance allows for the clock
        // moving on between readings.
        Assert.Equal(-hoursAhead, (TimeUtility.ToLocalTime(sent) - sent).TotalHours, tolerance: 0.1);
    }

    [Theory]
    [InlineData("", "CHS", "ChineseSimplified")]
    [InlineData("", "ENU", "English")]
    [InlineData("English", "CHT", "English")]
    public void The_stored_language_goes_before_the_device(string stored, string device, string expected)
    {
        var (settings, figures) = (SettingsStore.Current, DeviceFigures.Read);
        SettingsStore.Current = new(Path.Combine(AppFolders.Data, "none"));
        // An empty value in the case means that no language is stored, so the device's code
        // decides.
        if (stored != "") SettingsStore.Current.Set("Language", stored);
        DeviceFigures.Read = () => new() { Language = device };
        Assert.Equal(expected, Language.currentLanguage);
        (SettingsStore.Current, DeviceFigures.Read) = (settings, figures);
    }

    [Fact]
    public void The_game_says_everything_in_every_language()
    {
        // Lines and places are sorted, so their order may differ between languages; keys, places
        // and formats may not. "Left={0} d {1} h" reads as "Left: {0} {1}". Each line needs an
        // equals sign, or entry[1] fails.
        Assert.Equal(Read("english"), Read("chinesesimplified"));

        // Each key with the values that it expects.
        string[] Read(string language) =>
        [
            .. Directory.GetFiles(Path.Combine(TextFolder, language), "*.txt").SelectMany(File.ReadLines).Select(line => line.Split('=', 2))
                .Select(entry => $"{entry[0]}: {string.Join(' ', Place().Matches(entry[1]).Select(match => match.Value).Order())}").Order(),
        ];
    }

    [Fact]
    public void Banned_words_come_with_the_texts_and_the_game_uses_none()
    {
        _client.AddBuilt("config/ui/text/english");
        SettingsStore.Current.Set("Language", "English");
        // This also loads the banned words, on which the checks below depend.
        _client.Run(TextManager.LoadDatabase());
        // Each letter becomes one star, and the rest of the sentence stays.
        Assert.Equal("what the ****?", TextManager.Filter("what the Fuck?", '*'));
        Assert.Equal(UtilFunc.ChangeName.hasShieldedWord, UtilFunc.CheckName("草泥马王"));

        // Whole lines are checked, so keys count as well as values.
        Assert.DoesNotContain(Directory.GetFiles(TextFolder, "*.txt", SearchOption.AllDirectories).SelectMany(File.ReadLines), IllegalWordDetection.IllegalWordsExistJudgement);
    }

    /// <summary>
    /// Matches a place together with its format, such as {0:time}; a brace with no digit right
    /// after it does not count.
    /// </summary>
    [GeneratedRegex(@"\{\d[^}]*\}")]
    private static partial Regex Place();
}
