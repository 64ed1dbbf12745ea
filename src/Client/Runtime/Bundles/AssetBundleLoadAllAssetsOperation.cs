namespace Skarn.Client;

public sealed class AssetBundleLoadAllAssetsOperation(string assetBundleName, Type type) : AssetBundleLoadOperation(assetBundleName)
{
    IReadOnlyList<Asset> m_Assets = [];

    /// <summary>In the order of the bundle. Empty before it is done.</summary>
    public T[] GetAllAssets<T>() where T : Asset => [.. m_Assets.OfType<T>()];

    protected override void Take(Bundle bundle) => m_Assets = bundle.TakeAll(type);
}
