namespace Skarn.Platform;

/// <summary>A load from a bundle. Done in a later frame at the earliest, also when there is nothing to find.</summary>
public sealed class AssetLoad : IWait
{
    public bool IsDone { get; internal set; }
    public float Progress => IsDone ? 1 : 0;
    /// <summary>What was found, in the bundle's order.</summary>
    public IReadOnlyList<Asset> Assets { get; internal set; } = [];
    public Asset? Asset => Assets.Count > 0 ? Assets[0] : null;
}
