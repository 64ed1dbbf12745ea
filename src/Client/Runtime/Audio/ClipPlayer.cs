namespace Skarn.Client;

/// <summary>
/// Plays sounds by key, everywhere alike and across all scenes. Each sound has a bundle of its own, is loaded when it is first
/// asked for, and then kept.
/// </summary>
public abstract class ClipPlayer<T>(string bundlePath) : Component where T : ClipPlayer<T>, new()
{
    static T? s_current;

    readonly Dictionary<string, SoundClip> m_Clips = [];

    public static T current => LastingComponent.Get(ref s_current);

    protected SoundSource CreateSource(string name, SoundGroup? group) => new Node(name, Node).Add(new SoundSource { Output = group });

    /// <summary>None when it was not loaded yet.</summary>
    public SoundClip? GetClip(string key) => m_Clips.GetValueOrDefault(key);

    public string GetAssetBundleName(string key) => bundlePath + key.ToLowerInvariant();

    /// <summary>Hands over the clip, or none when there is none of that name.</summary>
    protected Steps Load(string key, Action<SoundClip?> then)
    {
        var bundle = GetAssetBundleName(key);
        var load = AssetBundleManager.LoadAssetAsync(bundle, key, typeof(SoundClip));
        if (load.m_DownloadingError != null)
        {
            Logger.Error($"读取 {typeof(T).Name} AudioClip AB包失败！！ {key} in Assetbundle {bundle} Failed!");
            yield break;
        }
        yield return load;
        var clip = load.GetAsset<SoundClip>();
        AssetBundleManager.UnloadAssetBundle(bundle);
        if (clip != null) m_Clips[key] = clip;
        then(clip);
    }
}
