namespace Skarn.Client;

/// <summary>
/// The one way to content: loads bundles with all they need, from the downloads or from what came with the program, and
/// counts who holds them. Take what you need and release the bundle at once; assets outlive it.
/// </summary>
public sealed partial class AssetBundleManager : Component
{
    static readonly Dictionary<string, LoadedAssetBundle> s_LoadedAssetBundles = [];
    static readonly Dictionary<string, BundleLoad> s_DownloadingCreateRequests = [];
    /// <summary>A bundle that failed once is not tried again in this run.</summary>
    static readonly Dictionary<string, string> s_DownloadingErrors = [];
    static readonly Dictionary<string, IReadOnlyList<string>> s_Dependencies = [];
    static readonly Dictionary<string, bool> s_IsDlcAssetBundles = [];
    static readonly List<AssetBundleLoadOperation> s_InProgressOperations = [];
    static BundleSet s_Bundles = new();

    static AssetBundleManager() => Application.Ended += Forget;

    /// <summary>What is in force: the downloaded manifest when there is one, else the local one.</summary>
    public static BundleManifest? AssetBundleManifestObject { get; private set; }
    public static BundleManifest? LocalAssetBundleManifestObject { get; private set; }
    public static BundleManifest? DlcAssetBundleManifestObject { get; private set; }

    /// <summary>Something that was asked for is still to come.</summary>
    public static bool IsLoading => s_InProgressOperations.Count > 0;

    public static string GetStreamingAssetsPath() => AppFolders.Content;
    public static string GetPersistentDataPath() => AppFolders.Data;
    public static string GetDlcPersistentDataPath() => Path.Combine(AppFolders.Data, "dlc");

    /// <summary>Once for each run, before any load.</summary>
    public static Steps Initialize()
    {
        Logger.Debug("AssetBundleManager Initialize " + PlatformName.Current);
        new Node("AssetBundleManager").Add<AssetBundleManager>().Node.KeepAcrossScenes();

        var localPath = Path.Combine(GetStreamingAssetsPath(), PlatformName.Current);
        LocalAssetBundleManifestObject = BundleManifest.Load(localPath);
        if (LocalAssetBundleManifestObject == null) Logger.Error("There is no manifest at " + localPath);
        else Logger.Debug("转载本地 Manifest " + localPath);

        var dlcPath = Path.Combine(GetDlcPersistentDataPath(), PlatformName.Current);
        DlcAssetBundleManifestObject = BundleManifest.Load(dlcPath);
        if (DlcAssetBundleManifestObject != null) Logger.Debug("装载Dlc Manifest " + dlcPath);

        AssetBundleManifestObject = DlcAssetBundleManifestObject ?? LocalAssetBundleManifestObject;
        yield break;
    }

    /// <summary>
    /// The first file that is missing or not as the manifest lists it. Who plays with less than all of it meets windows that do not open,
    /// and computes other battles than everybody else.
    /// </summary>
    public static string? FindDamaged()
    {
        if (AssetBundleManifestObject is not { } manifest) return Path.Combine(GetStreamingAssetsPath(), PlatformName.Current);
        return manifest.Names.Where(name => !IsWhole(FileOf(name), manifest.HashOf(name))).Select(FileOf).FirstOrDefault();

        static string FileOf(string name) => Path.Combine(IsDlcAssetBundle(name) ? GetDlcPersistentDataPath() : GetStreamingAssetsPath(), name);
        static bool IsWhole(string file, UInt128? hash) => File.Exists(file) && ContentHash.Of(File.ReadAllBytes(file)) == hash;
    }

    /// <summary>Back to what came with the program.</summary>
    public static void UseLocalManifest()
    {
        AssetBundleManifestObject = LocalAssetBundleManifestObject;
        s_IsDlcAssetBundles.Clear();
    }

    /// <summary>A downloaded version comes into force. Assets that were taken live on, but new ones must not find those of the former version beside them.</summary>
    public static void UseDlcManifest(BundleManifest manifest)
    {
        AssetBundleManifestObject = DlcAssetBundleManifestObject = manifest;
        ForgetBundles();
    }

    public static AssetBundleLoadAssetOperation LoadAssetAsync(string assetBundleName, string assetName, Type type) =>
        Begin(new AssetBundleLoadAssetOperation(assetBundleName, assetName, type));

    public static AssetBundleLoadAllAssetsOperation LoadAllAssetsAsync(string assetBundleName, Type type) =>
        Begin(new AssetBundleLoadAllAssetsOperation(assetBundleName, type));

    public static AssetBundleLoadLevelOperation LoadLevelAsync(string assetBundleName, string levelName) =>
        Begin(new AssetBundleLoadLevelOperation(assetBundleName, levelName));

    static T Begin<T>(T operation) where T : AssetBundleLoadOperation
    {
        if (AssetBundleManifestObject == null)
        {
            // Nobody would ever tick it.
            operation.m_DownloadingError = "Call AssetBundleManager.Initialize() first";
            Logger.Error($"{operation.m_AssetBundleName}: {operation.m_DownloadingError}");
            return operation;
        }
        LoadAssetBundle(operation.m_AssetBundleName);
        s_InProgressOperations.Add(operation);
        return operation;
    }

    protected override void OnFrame()
    {
        UpdateCreateRequests();
        for (var i = s_InProgressOperations.Count - 1; i >= 0; i--)
            if (!s_InProgressOperations[i].Update()) s_InProgressOperations.RemoveAt(i);
    }

    static void UpdateCreateRequests()
    {
        foreach (var (name, load) in s_DownloadingCreateRequests)
        {
            if (!load.IsDone) continue;
            s_DownloadingCreateRequests.Remove(name);
            if (load.Bundle == null) AddDownloadingError(name, $"{name} is not a valid asset bundle.");
            else s_LoadedAssetBundles[name] = new(load.Bundle);
        }
    }

    static void ForgetBundles()
    {
        s_LoadedAssetBundles.Clear();
        s_DownloadingCreateRequests.Clear();
        s_DownloadingErrors.Clear();
        s_Dependencies.Clear();
        s_IsDlcAssetBundles.Clear();
        s_Bundles = new();
    }

    static void Forget()
    {
        ForgetBundles();
        s_InProgressOperations.Clear();
        AssetBundleManifestObject = LocalAssetBundleManifestObject = DlcAssetBundleManifestObject = null;
    }
}
