namespace Skarn.Platform;

/// <summary>The reading of a bundle file in the background.</summary>
public sealed class BundleLoad : IWait
{
    public bool IsDone { get; internal set; }
    /// <summary>None when the file is missing, cut or altered.</summary>
    public Bundle? Bundle { get; internal set; }
}
