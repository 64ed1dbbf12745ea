namespace Skarn.Platform;

/// <summary>How content is told apart by system: the manifest file and the folders on update servers have this name.</summary>
public static class PlatformName
{
    public const string Windows = "StandaloneWindows";
    public const string MacOS = "OSX";
    public const string Linux = "Linux";

    public static readonly IReadOnlyList<string> All = [Windows, MacOS, Linux];

    public static string Current { get; } = OperatingSystem.IsWindows() ? Windows : OperatingSystem.IsMacOS() ? MacOS : Linux;
}
