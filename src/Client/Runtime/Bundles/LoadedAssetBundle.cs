namespace Skarn.Client;

/// <summary>An open bundle and how many hold it.</summary>
public sealed class LoadedAssetBundle(Bundle assetBundle)
{
    public Bundle m_AssetBundle => assetBundle;
    public int m_ReferencedCount = 1;
}
