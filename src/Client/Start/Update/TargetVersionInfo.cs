namespace Skarn.Client;

/// <summary>What the update server says is the newest.</summary>
public sealed record TargetVersionInfo
{
    /// <summary>The client that the resources belong to.</summary>
    public string clientVersion { get; init; } = Application.Version;
    public int resVersion { get; init; }
    /// <summary>Where the newest client is to be had, by channel; "default" for all others.</summary>
    public Dictionary<string, string> latestAppUrls { get; init; } = [];
    /// <summary>The hash of the version's manifest in hexadecimal digits; a server may leave it out.</summary>
    public string manifestHash { get; init; } = "";
}
