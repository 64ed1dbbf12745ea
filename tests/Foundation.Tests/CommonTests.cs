/*
 * Pins the helpers of Common: digests as text, conversions of time, and AES coding of texts. The
 * keys set by SetKeys are static and shared by all callers, so the AES test begins and ends by
 * setting them to null.
 */
using System.Security.Cryptography;

namespace Skarn.Foundation.Tests;

public class CommonTests
{
    [Fact]
    public void Digests_are_upper_case_hexadecimal()
    {
        Assert.Equal("0AFF00", Common.BytesToString([0x0A, 0xFF, 0x00]));
        Assert.Equal("900150983CD24FB0D6963F7D28E17F72", Common.GetMD5String("abc"));
        Assert.Equal("A9993E364706816ABA3E25717850C26C9CD0D89D", Common.GetSha1String("abc"));
    }

    /// <summary>
    /// Halves go to the even second: 1.5 and 2.5 both become 2.
    /// </summary>
    [Theory]
    [InlineData("1970-01-01T00:00:00.4Z", 0)]
    [InlineData("1970-01-01T00:00:01.5Z", 2)]
    [InlineData("1970-01-01T00:00:02.5Z", 2)]
    [InlineData("2024-07-01T00:00:00Z", 1719792000)]        // also where summer time is on
    public void Local_times_become_seconds_since_1970(string time, long seconds) =>
        Assert.Equal(seconds, Common.ConvertDateTimeToInt(DateTimeOffset.Parse(time).LocalDateTime));

    /// <summary>
    /// Days count in a straight line from 1899-12-30, also below zero: -1.25 is 30 hours earlier.
    /// DateTime.FromOADate would read the fraction forwards and give 1899-12-29 06:00. The last
    /// case is 0.864 ms past midnight and rounds to 1 ms.
    /// </summary>
    [Theory]
    [InlineData(0, "1899-12-30T00:00:00")]
    [InlineData(1.5, "1899-12-31T12:00:00")]
    [InlineData(-1.25, "1899-12-28T18:00:00")]
    [InlineData(45474.00000001, "2024-07-01T00:00:00.001")]     // whole milliseconds
    public void Days_of_the_wire_become_dates(double days, string date) =>
        Assert.Equal(DateTime.Parse(date), Common.ConvertDoubleToDateTime(days));

    [Fact]
    public void Dates_outside_the_calendar_are_refused() =>
        Assert.Throws<ArgumentOutOfRangeException>(() => Common.ConvertDoubleToDateTime(1e9));

    [Fact]
    public void Texts_are_coded_with_the_keys_of_the_settings_only()
    {
        Common.SetKeys(null, null, null);
        Assert.Contains("sAesKey", Assert.Throws<InvalidOperationException>(() => Common.AESEncrypt("x")).Message);
        // The missing setting is reported before the text is decoded, though "x" is no valid
        // base64 and a key is given.
        Assert.Contains("sAesIV", Assert.Throws<InvalidOperationException>(() => Common.AESDecrypt("x", "0123456789abcdef")).Message);
        Assert.Contains("s_strVerifyKey", Assert.Throws<InvalidOperationException>(() => Common.s_strVerifyKey).Message);

        Common.SetKeys("0123456789abcdef", "fedcba9876543210", "00");
        var coded = Common.AESEncrypt("héllo", iv: "ignored");

        // Coding and decoding name different iv arguments and still agree, because the setting is
        // used and the argument is not.
        Assert.Equal("héllo", Common.AESDecrypt(coded, "0123456789abcdef", "other"));
        // Padding turns an empty text into one block of 16 bytes, which is 24 characters in
        // base64.
        Assert.Equal(24, Common.AESEncrypt("").Length);
        Assert.Equal("", Common.AESDecrypt(Common.AESEncrypt("")));
        Assert.ThrowsAny<CryptographicException>(() => Common.AESEncrypt("x", "short"));
        Assert.Throws<FormatException>(() => Common.AESDecrypt("not base64!"));
        Common.SetKeys(null, null, null);
    }
}
