namespace Skarn.Platform;

/// <summary>Where the program finds its content and keeps what belongs to the player.</summary>
public static class AppFolders
{
    static string? _data;

    /// <summary>Settings, log and downloads. Set it before the first use to keep them elsewhere.</summary>
    public static string Data
    {
        get => _data ??= Directory.CreateDirectory(DefaultData()).FullName;
        set => _data = Directory.CreateDirectory(value).FullName;
    }

    /// <summary>The bundles that came with the program.</summary>
    public static string Content { get; set; } = Path.Combine(AppContext.BaseDirectory, "content");

    /// <summary>%APPDATA% on Windows, ~/Library/Application Support on macOS, $XDG_DATA_HOME or ~/.local/share elsewhere.</summary>
    static string DefaultData()
    {
        var folder = OperatingSystem.IsWindows() ? Environment.SpecialFolder.ApplicationData : Environment.SpecialFolder.LocalApplicationData;
        return Path.Combine(Environment.GetFolderPath(folder, Environment.SpecialFolderOption.DoNotVerify), OperatingSystem.IsLinux() ? "skarn" : "Skarn");
    }
}
