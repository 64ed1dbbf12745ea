namespace Skarn.Client;

/// <summary>Something on its way out of a bundle. It always ends: with nothing when the bundle or the asset is missing.</summary>
public abstract class AssetBundleLoadOperation(string assetBundleName) : IWait
{
    bool m_Started;

    public string m_AssetBundleName => assetBundleName;

    /// <summary>Why the bundle cannot be had.</summary>
    public string? m_DownloadingError { get; internal set; }

    public virtual bool IsDone => m_Started || m_DownloadingError != null;
    public virtual float Progress => 1;

    /// <summary>Takes what was asked for as soon as the bundle and all it needs are open. False when no more calls are needed.</summary>
    internal bool Update()
    {
        var bundle = AssetBundleManager.Fetch(assetBundleName, out var error);
        m_DownloadingError = error;
        if (bundle == null) return error == null;
        m_Started = true;
        // At once: in the next frame someone may have released what the assets refer to.
        Take(bundle.m_AssetBundle);
        return false;
    }

    protected abstract void Take(Bundle bundle);
}
