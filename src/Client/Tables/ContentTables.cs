namespace Skarn.Client;

/// <summary>How content comes out of bundles that are needed only once: the assets are taken and the bundle is released.</summary>
static class ContentTables
{
    /// <summary>For a table that is there already.</summary>
    public static Steps Nothing()
    {
        yield break;
    }

    /// <summary>Hands over one asset, or none when it cannot be found.</summary>
    public static Steps Load<T>(string bundle, string asset, Action<T?> take) where T : Asset
    {
        var load = AssetBundleManager.LoadAssetAsync(bundle, asset, typeof(T));
        yield return load;
        var found = load.GetAsset<T>();
        AssetBundleManager.UnloadAssetBundle(bundle);
        take(found);
    }

    /// <summary>Hands over all assets of a class, in the order of their names.</summary>
    public static Steps LoadAll<T>(string bundle, Action<T?[]> take) where T : Asset
    {
        var load = AssetBundleManager.LoadAllAssetsAsync(bundle, typeof(T));
        yield return load;
        var found = load.GetAllAssets<T>();
        AssetBundleManager.UnloadAssetBundle(bundle);
        take(found);
    }
}
