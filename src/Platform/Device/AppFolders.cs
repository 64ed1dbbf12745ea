namespace Skarn.Platform;

/// <summary>Where the program finds its content and keeps what belongs to the player.</summary>
public static class AppFolders
{
    static string? _data;

    /// <summary>Settings, log and downloads. Set it before the first use to keep them elsewhere.</summary>
    public static string Data
    {
        get => _data ??= Create(DefaultData());
        set => _data = Create(value);
    }

    /// <summary>A new one is closed to other users of the machine: whoever can read it can play as its owner.</summary>
    static string Create(string folder) =>
        (OperatingSystem.IsWindows() ? Directory.CreateDirectory(folder) : Directory.CreateDirectory(folder, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute)).FullName;

    /// <summary>The bundles that came with the program.</summary>
    public static string Content { get; set; } = Path.Combine(AppContext.BaseDirectory, "content");

    /// <summary>%APPDATA% on Windows, ~/Library/Application Support on macOS, $XDG_DATA_HOME or ~/.local/share elsewhere.</summary>
    static string DefaultData()
    {
        var folder = OperatingSystem.IsWindows() ? Environment.SpecialFolder.ApplicationData : Environment.SpecialFolder.LocalApplicationData;
        return Path.Combine(Environment.GetFolderPath(folder, Environment.SpecialFolderOption.DoNotVerify), OperatingSystem.IsLinux() ? "skarn" : "Skarn");
    }
}
