namespace Skarn.Client;

public sealed class AssetBundleLoadAssetOperation(string assetBundleName, string assetName, Type type) : AssetBundleLoadOperation(assetBundleName)
{
    Asset? m_Asset;

    /// <summary>None before it is done, and for an asset of another class.</summary>
    public T? GetAsset<T>() where T : Asset => m_Asset as T;

    protected override void Take(Bundle bundle) => m_Asset = bundle.Take(assetName, type);
}
