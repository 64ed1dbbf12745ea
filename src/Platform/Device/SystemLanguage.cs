using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Skarn.Platform;

/// <summary>The player's language among those that the game speaks. The program itself runs without cultures, so it asks the system.</summary>
static class SystemLanguage
{
    public static string Read() => NameOf(OperatingSystem.IsWindows() ? ReadWindows() : OperatingSystem.IsMacOS() ? ReadMacOS() : ReadEnvironment());

    /// <summary>From names such as "zh_CN.UTF-8", "zh-Hant-HK" or "en_GB".</summary>
    static string NameOf(string locale)
    {
        if (!locale.StartsWith("zh", StringComparison.OrdinalIgnoreCase)) return "ENU";
        if (locale.Contains("Hans", StringComparison.OrdinalIgnoreCase)) return "CHS";
        return ((string[])["Hant", "TW", "HK", "MO"]).Any(part => locale.Contains(part, StringComparison.OrdinalIgnoreCase)) ? "CHT" : "CHS";
    }

    static string ReadEnvironment() =>
        ((string[])["LC_ALL", "LC_MESSAGES", "LANG"]).Select(Environment.GetEnvironmentVariable).FirstOrDefault(static value => !string.IsNullOrEmpty(value)) ?? "";

    static string ReadMacOS()
    {
        try
        {
            // Programs started from the desktop have no language in their environment.
            using var defaults = Process.Start(new ProcessStartInfo("defaults", "read -g AppleLocale") { RedirectStandardOutput = true })!;
            return defaults.StandardOutput.ReadToEnd();
        }
        catch (Exception e) when (e is System.ComponentModel.Win32Exception or IOException)
        {
            return ReadEnvironment();
        }
    }

    static string ReadWindows()
    {
        const int LongestName = 85;
        var name = new char[LongestName];
        var length = GetUserDefaultLocaleName(name, LongestName);
        return new string(name, 0, Math.Max(0, length - 1));
    }

    [DllImport("kernel32.dll", CharSet = CharSet.Unicode)]
    static extern int GetUserDefaultLocaleName([Out] char[] name, int length);
}
