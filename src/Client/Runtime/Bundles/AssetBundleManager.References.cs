namespace Skarn.Client;

public sealed partial class AssetBundleManager
{
    static void LoadAssetBundle(string name)
    {
        if (s_DownloadingErrors.ContainsKey(name)) return;
        LoadDependencies(name);
        LoadAssetBundleInternal(name);
    }

    static void LoadDependencies(string name)
    {
        if (!s_Dependencies.TryGetValue(name, out var dependencies))
            s_Dependencies[name] = dependencies = AssetBundleManifestObject!.DependenciesOf(name);
        foreach (var dependency in dependencies) LoadAssetBundleInternal(dependency);
    }

    static void LoadAssetBundleInternal(string name)
    {
        if (s_LoadedAssetBundles.TryGetValue(name, out var loaded)) loaded.m_ReferencedCount++;
        else if (s_DownloadingCreateRequests.ContainsKey(name)) return;
        // Rooms and recordings name scenes: no file is looked for that the content does not list.
        else if (AssetBundleManifestObject!.HashOf(name) == null) AddDownloadingError(name, $"There is no bundle '{name}'");
        else s_DownloadingCreateRequests[name] = s_Bundles.LoadFile(IsDlcAssetBundle(name) ? GetDlcPersistentDataPath() : GetStreamingAssetsPath(), name);
    }

    static bool IsDlcAssetBundle(string name)
    {
        if (!s_IsDlcAssetBundles.TryGetValue(name, out var isDlc))
            s_IsDlcAssetBundles[name] = isDlc = ContentPath.TryJoin(GetDlcPersistentDataPath(), name, out var path) && File.Exists(path);
        return isDlc;
    }

    /// <summary>The bundle for a load that waits for it. None while something is still missing, or for ever with an error.</summary>
    internal static LoadedAssetBundle? Fetch(string name, out string? error)
    {
        // Loads that began together count as one holder: the first to release takes the bundles from the others.
        if (!s_Dependencies.ContainsKey(name)) LoadDependencies(name);
        foreach (var dependency in s_Dependencies[name]) LoadMissing(dependency);
        LoadMissing(name);
        return GetLoadedAssetBundle(name, out error);
    }

    static void LoadMissing(string name)
    {
        if (!s_LoadedAssetBundles.ContainsKey(name) && !s_DownloadingErrors.ContainsKey(name)) LoadAssetBundleInternal(name);
    }

    /// <summary>None until the bundle and all it needs are open. One that it needs and that failed does not hold it up.</summary>
    public static LoadedAssetBundle? GetLoadedAssetBundle(string name, out string? error)
    {
        if (s_DownloadingErrors.TryGetValue(name, out error) || !s_LoadedAssetBundles.TryGetValue(name, out var loaded)) return null;
        foreach (var dependency in s_Dependencies.GetValueOrDefault(name, []))
            if (!s_LoadedAssetBundles.ContainsKey(dependency) && !s_DownloadingErrors.ContainsKey(dependency)) return null;
        return loaded;
    }

    public static void AddDownloadingError(string name, string error) => s_DownloadingErrors[name] = error;

    /// <summary>Gives back what one load of the bundle has taken.</summary>
    public static void UnloadAssetBundle(string name)
    {
        UnloadAssetBundleInternal(name);
        UnloadDependencies(name);
    }

    static void UnloadAssetBundleInternal(string name)
    {
        if (GetLoadedAssetBundle(name, out _) is not { } loaded || --loaded.m_ReferencedCount > 0) return;
        loaded.m_AssetBundle.Release();
        s_LoadedAssetBundles.Remove(name);
    }

    static void UnloadDependencies(string name)
    {
        if (!s_Dependencies.Remove(name, out var dependencies)) return;
        foreach (var dependency in dependencies) UnloadAssetBundleInternal(dependency);
    }
}
