using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Skarn.Server;

/// <summary>The secrets that a server and its clients share, from one file. A development run makes the file up; another machine's client needs a copy of it.</summary>
public sealed record Keys(string static_aes_key, string sAesKey, string sAesIV, string s_strVerifyKey)
{
    /// <summary>The key of all messages from the server.</summary>
    [JsonIgnore]
    public byte[] MessageKey => Convert.FromHexString(static_aes_key);

    /// <summary>Reads the file, or makes it first. Throws an <see cref="InvalidDataException"/> when it is damaged.</summary>
    public static Keys Load(string path)
    {
        if (!File.Exists(path)) Create(path);
        try
        {
            if (JsonSerializer.Deserialize<Keys>(File.ReadAllBytes(path), JsonSerializerOptions.Strict) is { MessageKey.Length: 16 } keys) return keys;
        }
        catch (Exception e) when (e is JsonException or FormatException)
        {
            // As if they were not there.
        }
        throw new InvalidDataException($"There are no keys in {path}");
    }

    static void Create(string path)
    {
        static string Random(int digits) => RandomNumberGenerator.GetHexString(digits, lowercase: true);

        OwnFolder.Create(Path.GetDirectoryName(Path.GetFullPath(path))!);
        var unfinished = $"{path}.{Environment.ProcessId}";
        try
        {
            using (var file = OwnFile.Create(unfinished))
            {
                JsonSerializer.Serialize(file, new Keys(Random(32), Random(16), Random(16), Random(32)));
                // On the disk before the name points to it, else a power cut could leave an empty file.
                file.Flush(flushToDisk: true);
            }
            File.Move(unfinished, path);
        }
        catch (IOException) when (File.Exists(path))
        {
            // Another process was faster. Its keys count.
        }
        finally
        {
            File.Delete(unfinished);
        }
    }

    /// <summary>A text as the web requests of other machines and their answers have it.</summary>
    public string Encode(string text)
    {
        using var aes = Cipher();
        return Convert.ToBase64String(aes.EncryptCbc(Encoding.UTF8.GetBytes(text), aes.IV));
    }

    /// <summary>None for what was not coded with these keys.</summary>
    public string? Decode(string text)
    {
        try
        {
            using var aes = Cipher();
            return Encoding.UTF8.GetString(aes.DecryptCbc(Convert.FromBase64String(text), aes.IV));
        }
        catch (Exception e) when (e is FormatException or CryptographicException)
        {
            return null;
        }
    }

    Aes Cipher()
    {
        var aes = Aes.Create();
        (aes.Key, aes.IV) = (Encoding.UTF8.GetBytes(sAesKey), Encoding.UTF8.GetBytes(sAesIV));
        return aes;
    }

    /// <summary>Gives the keys to the client of this process.</summary>
    public void Use()
    {
        Common.SetKeys(sAesKey, sAesIV, s_strVerifyKey);
        NetClient.static_aes_key = MessageKey;
    }
}
