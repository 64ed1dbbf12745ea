namespace Skarn.Client;

/// <summary>A scene that takes the place of the current one.</summary>
public sealed class AssetBundleLoadLevelOperation(string assetBundleName, string levelName) : AssetBundleLoadOperation(assetBundleName)
{
    SceneLoad? m_Request;

    /// <summary>The former scene still stands.</summary>
    public bool HasFailed => m_DownloadingError != null || m_Request is { HasFailed: true };

    public override bool IsDone => m_Request?.IsDone ?? base.IsDone;
    public override float Progress => m_Request?.Progress ?? base.Progress;

    protected override void Take(Bundle bundle)
    {
        // The load itself looks a frame later; then the scene is read already.
        bundle.Take<Template>(levelName);
        m_Request = bundle.LoadScene(levelName);
    }
}
