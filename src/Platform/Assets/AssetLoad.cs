namespace Skarn.Platform;

/// <summary>A load from a bundle. Done in a later frame at the earliest, also when there is nothing to find.</summary>
public sealed class AssetLoad : IWait
{
    AssetLoad() { }

    public bool IsDone { get; private set; }
    public float Progress => IsDone ? 1 : 0;
    /// <summary>What was found, in the bundle's order.</summary>
    public IReadOnlyList<Asset> Assets { get; private set; } = [];
    public Asset? Asset => Assets.Count > 0 ? Assets[0] : null;

    internal static AssetLoad Start(Func<IReadOnlyList<Asset>> take)
    {
        var load = new AssetLoad();
        GameLoop.Current.Routines.Start(load.Run(take));
        return load;
    }

    Steps Run(Func<IReadOnlyList<Asset>> take)
    {
        yield return null;
        Assets = take();
        IsDone = true;
    }
}
