using System.Security.Cryptography;
using System.Text;

namespace Skarn.Foundation;

/// <summary>Text digests, the two time forms of the wire, and the AES coding of texts.</summary>
public static class Common
{
    static string? aesKey, aesIV, verifyKey;

    /// <summary>AES key where a caller passes none.</summary>
    public static string sAesKey => aesKey ?? throw Missing(nameof(sAesKey));

    /// <summary>Initialisation vector of every text, whatever the caller passes: stored texts were written with it.</summary>
    public static string sAesIV => aesIV ?? throw Missing(nameof(sAesIV));

    /// <summary>Goes into the signatures of web requests.</summary>
    public static string s_strVerifyKey => verifyKey ?? throw Missing(nameof(s_strVerifyKey));

    static InvalidOperationException Missing(string name) => new($"The setting {name} is missing.");

    /// <summary>Called once at start-up with the values of the settings file; a key that is absent there fails where it is needed.</summary>
    public static void SetKeys(string? aesKey, string? aesIV, string? verifyKey)
    {
        Common.aesKey = aesKey;
        Common.aesIV = aesIV;
        Common.verifyKey = verifyKey;
    }

    public static string BytesToString(byte[] buf) => Convert.ToHexString(buf);

    public static string GetMD5String(string origin) => Convert.ToHexString(MD5.HashData(Encoding.UTF8.GetBytes(origin)));

    public static string GetSha1String(string content) => Convert.ToHexString(SHA1.HashData(Encoding.UTF8.GetBytes(content)));

    /// <summary>Whole seconds since 1970 of a local time.</summary>
    public static long ConvertDateTimeToInt(DateTime time) =>
        (long)Math.Round((time.ToUniversalTime() - DateTime.UnixEpoch).TotalSeconds);

    /// <summary>The date of a number of days since 1899-12-30. Before that day fractions count on, not back as <see cref="DateTime.FromOADate"/> has them.</summary>
    public static DateTime ConvertDoubleToDateTime(double d) =>
        new DateTime(1899, 12, 30).AddMilliseconds(Math.Round(d * 24 * 3600 * 1000, MidpointRounding.AwayFromZero));

    /// <summary>Base64 of the coded text. <paramref name="iv"/> is ignored, see <see cref="sAesIV"/>.</summary>
    public static string AESEncrypt(string content, string? key = null, string? iv = null)
    {
        using var aes = Cipher(key);
        return Convert.ToBase64String(aes.EncryptCbc(Encoding.UTF8.GetBytes(content), aes.IV));
    }

    public static string AESDecrypt(string content, string? key = null, string? iv = null)
    {
        using var aes = Cipher(key);
        return Encoding.UTF8.GetString(aes.DecryptCbc(Convert.FromBase64String(content), aes.IV));
    }

    static Aes Cipher(string? key)
    {
        var aes = Aes.Create();
        aes.Key = Encoding.UTF8.GetBytes(key ?? sAesKey);
        aes.IV = Encoding.UTF8.GetBytes(sAesIV);
        return aes;
    }
}
