namespace Skarn.Client;

public sealed class AssetBundleLoadAllAssetsOperation(string assetBundleName, Type type) : AssetBundleLoadOperation(assetBundleName)
{
    IReadOnlyList<Asset> m_Assets = [];

    /// <summary>In the bundle's order, with none in place of those of another class. Empty before it is done.</summary>
    public T?[] GetAllAssets<T>() where T : Asset => [.. m_Assets.Select(static asset => asset as T)];

    protected override void Take(Bundle bundle) => m_Assets = bundle.TakeAll(type);
}
