using System.Security.Cryptography;
using System.Text.Json;

namespace Skarn.Client;

/// <summary>What a device remembers of its logins. Each edition has a record of its own shape for it.</summary>
static class SavedLogin
{
    const string Setting = "LoginInfo";

    static readonly JsonSerializerOptions Stored = new() { IncludeFields = true };

    /// <summary>Only this device can read what it has stored.</summary>
    static string DeviceKey => Common.GetMD5String(Utils.GetIdentifier())[..16];

    public static T? Read<T>() where T : class
    {
        if (!SettingsStore.Current.Has(Setting)) return null;
        try
        {
            return JsonSerializer.Deserialize<T>(Common.AESDecrypt(SettingsStore.Current.GetText(Setting), DeviceKey), Stored);
        }
        catch (Exception e) when (e is FormatException or CryptographicException or JsonException)
        {
            // From another device, or damaged. The player logs in again.
            return null;
        }
    }

    public static void Write<T>(T login)
    {
        SettingsStore.Current.Set(Setting, Common.AESEncrypt(JsonSerializer.Serialize(login, Stored), DeviceKey));
        SettingsStore.Current.Save();
    }
}
