namespace Skarn.Client;

/// <summary>How battles find their assets: each in a bundle of its own, which has the asset's name in small letters.</summary>
static class BattleContent
{
    /// <summary>Hands over the asset, or none when the content has no such thing; the complaint, if there is one, then tells the bundle.</summary>
    public static Steps Load<T>(string folder, string asset, string? complaint, Action<T?> take) where T : Asset
    {
        var bundle = $"{folder}/{asset.ToLowerInvariant()}";
        return ContentTables.Load<T>(bundle, asset, found =>
        {
            if (found == null && complaint != null) Logger.Error(string.Format(complaint, bundle));
            take(found);
        });
    }
}
