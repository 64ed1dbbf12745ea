namespace Skarn.Client;

/// <summary>
/// How battles find their assets: each in a bundle of its own, which has the asset's name in small letters. Names of scenes
/// and modes come from servers and recordings, so only bundles that the content lists are opened.
/// </summary>
static class BattleContent
{
    /// <summary>Hands over the asset, or none when the content has no such thing; the complaint, if there is one, then tells the bundle.</summary>
    public static Steps Load<T>(string folder, string asset, string? complaint, Action<T?> take) where T : Asset
    {
        var bundle = $"{folder}/{asset.ToLowerInvariant()}";
        if (AssetBundleManager.AssetBundleManifestObject?.HashOf(bundle) != null) return ContentTables.Load(bundle, asset, take);
        if (complaint != null) Logger.Error(string.Format(complaint, bundle));
        take(null);
        return ContentTables.Nothing();
    }
}
