using System.Security.Cryptography;
using System.Text.Json;

namespace Skarn.Client;

/// <summary>
/// Brings the content up to the version that the update server names, before anything of it is used. An update that fails
/// changes nothing: the player goes on with what is there.
/// </summary>
public static class DlcManager
{
    /// <summary>Bundles at a time: more would bring nothing, and many players may share an address.</summary>
    const int Downloads = 4;

    const string AlteredKey = "NewContentAltered";
    const string ForgedKey = "NewContentForged";
    const string NoRoomKey = "NewContentNoRoom";

    static string m_targetDownloadUrl = "";
    static bool m_readyDownLoad;
    static DlcAssetBundleDownload[] m_dlcDownloads = [];

    static DlcManager() => Application.Ended += static () =>
    {
        Forget();
        needRestartUpdate = false;
    };

    /// <summary>Lobby or room speak another version: the next way into the login leads through another update.</summary>
    public static bool needRestartUpdate { get; set; }

    public static TargetVersionInfo targetVersionInfo { get; private set; } = new();

    /// <summary>This client itself is not the one that the server speaks of.</summary>
    public static bool NeedReInstallApp { get; private set; }

    /// <summary>An update waits for <see cref="ReadyDownLoad"/>.</summary>
    public static bool NeedDownLoad { get; private set; }

    public static bool ReadyDownLoad { set => m_readyDownLoad = value; }

    /// <summary>The last run has failed, and <see cref="ErrorKey"/> is the text that tells the player why.</summary>
    public static bool UpdateError => ErrorKey != "";

    public static string ErrorKey { get; private set; } = "";

    /// <summary>The last run has brought another version into force.</summary>
    public static bool HasUpdated { get; private set; }

    /// <summary>Of the content on this device.</summary>
    public static int curVersion
    {
        get => SettingsStore.Current.GetInt("ResVersion");
        private set
        {
            SettingsStore.Current.Set("ResVersion", value);
            SettingsStore.Current.Save();
        }
    }

    /// <summary>In MiB.</summary>
    public static float GetLoadTotalSize() => InMiB(m_dlcDownloads.Sum(static download => download.Size));

    /// <summary>What of it is here, also in MiB.</summary>
    public static float GetLoadedSize() => InMiB(m_dlcDownloads.Sum(static download => download.Received));

    static float InMiB(long bytes) => (float)Math.Round(bytes / 1048576.0, 2);

    static string Folder => AssetBundleManager.GetDlcPersistentDataPath();

    /// <summary>Where the bundles of a new version arrive.</summary>
    static string WaitingFolder => Folder + ".new";

    /// <summary>The new version as a whole, before it takes the place of the former one.</summary>
    static string NextFolder => Folder + ".next";

    static string FormerFolder => Folder + ".old";

    /// <summary>
    /// Downloads belong to the program that fetched them: one that comes with other content begins anew. To be called before anything
    /// is loaded, as a scene of former content might not even lead to the update.
    /// </summary>
    public static void DropOldDownloads(int baseVersion)
    {
        Logger.Debug("当前版本 " + curVersion);
        // Without its own content the program has only these.
        if (AssetBundleManager.LocalAssetBundleManifestObject is not { } local) return;
        var content = $"{ContentHash.Of(local.Write()):x32}";
        // Also those without a manifest: a program may have ended while it removed them.
        var downloadsAreWhole = !Directory.Exists(Folder) || AssetBundleManager.FindDamaged() == null;
        if (downloadsAreWhole && curVersion >= baseVersion && SettingsStore.Current.GetText("BaseContent") == content) return;
        try
        {
            ClearDlc();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // The next start tries again.
            Logger.Exception(e);
            return;
        }
        SettingsStore.Current.Set("BaseContent", content);
        curVersion = baseVersion;
    }

    /// <summary>Without an address there is nothing to ask. With a key only its owner is believed, whoever answers.</summary>
    public static Steps UpdateRoutine(string updateUrl, string updateKey = "")
    {
        var isAnotherTry = UpdateError;
        Forget();
        if (updateUrl == "") yield break;

        var platformUrl = $"{updateUrl}/{PlatformName.Current}";
        var versionFile = Download.Get($"{platformUrl}/versionInfo.json");
        yield return Wait.Until(() => versionFile.IsCompleted);
        if (!versionFile.IsCompletedSuccessfully)
        {
            // No server, no update. But who tries again is waiting for one.
            if (isAnotherTry) Failed(versionFile, "更新失败");
            yield break;
        }
        if (!ReadVersion(versionFile.Result, updateKey)) yield break;
        // Signed long ago, for a former program, and sent again by somebody: it must not lead players back.
        if (updateKey != "" && curVersion > targetVersionInfo.resVersion) yield break;
        NeedReInstallApp = targetVersionInfo.clientVersion != Application.Version;
        if (NeedReInstallApp || curVersion >= targetVersionInfo.resVersion) yield break;

        m_targetDownloadUrl = $"{platformUrl}/{targetVersionInfo.resVersion}";
        var manifestFile = Task.Run(FetchManifest);
        yield return Wait.Until(() => manifestFile.IsCompleted);
        if (Failed(manifestFile, "目标资源版本 Manifest 下载失败")) yield break;
        if (BundleManifest.Read(manifestFile.Result, m_targetDownloadUrl) is not { } manifest || !ListDownloads(manifest))
        {
            Fail("目标资源版本Manifest装载失败!!!", AlteredKey);
            yield break;
        }

        if (m_dlcDownloads.Length > 0)
        {
            var sizes = Task.Run(() => ForEachDownload(static download => download.ReadSize()));
            yield return Wait.Until(() => sizes.IsCompleted);
            if (Failed(sizes, "统计下载包大小错误！！！, ")) yield break;

            NeedDownLoad = true;
            yield return Wait.Until(static () => m_readyDownLoad);
            NeedDownLoad = false;
        }

        var gathering = Task.Run(() => Gather(manifest, manifestFile.Result));
        yield return Wait.Until(() => gathering.IsCompleted);
        if (Failed(gathering, "更新失败") || !Install()) yield break;
        AssetBundleManager.UseDlcManifest(manifest);
        HasUpdated = true;
        Logger.Debug("set ResVersion " + curVersion);
    }

    static void Forget()
    {
        targetVersionInfo = new();
        m_readyDownLoad = NeedDownLoad = NeedReInstallApp = HasUpdated = false;
        ErrorKey = "";
        m_dlcDownloads = [];
    }

    static bool ReadVersion(byte[] file, string updateKey)
    {
        try
        {
            targetVersionInfo = TargetVersionInfo.Read(file, updateKey);
            return true;
        }
        catch (Exception e) when (e is JsonException or CryptographicException)
        {
            Logger.Exception(e);
            Fail("更新版本配置错误！！！", e is JsonException ? AlteredKey : ForgedKey);
            return false;
        }
    }

    static Task<byte[]> FetchManifest() => Download.Insist(static async () =>
    {
        var file = await Download.Get($"{m_targetDownloadUrl}/{PlatformName.Current}");
        if (targetVersionInfo.manifestHash != "" && $"{ContentHash.Of(file):x32}" != targetVersionInfo.manifestHash) throw new InvalidDataException("the manifest is cut or altered");
        return file;
    });

    /// <summary>All that the current content has not, or has otherwise. False when a name would lead out of the folder.</summary>
    static bool ListDownloads(BundleManifest manifest)
    {
        var current = AssetBundleManager.AssetBundleManifestObject;
        List<DlcAssetBundleDownload> downloads = [];
        foreach (var name in manifest.Names)
        {
            var hash = manifest.HashOf(name)!.Value;
            if (hash == current?.HashOf(name)) continue;
            if (!ContentPath.TryJoin(WaitingFolder, name, out var path)) return false;
            // With the hash, a file that was begun for one version also serves another one that has the same.
            downloads.Add(new(name, $"{m_targetDownloadUrl}/{name}", hash, $"{path}.{hash:x32}"));
        }
        m_dlcDownloads = [.. downloads];
        return true;
    }

    static Task ForEachDownload(Func<DlcAssetBundleDownload, Task> action) =>
        Parallel.ForEachAsync(m_dlcDownloads, new ParallelOptions { MaxDegreeOfParallelism = Downloads }, (download, _) => new(action(download)));

    static bool Failed(Task task, string text)
    {
        if (task.IsCompletedSuccessfully) return false;
        var cause = task.Exception!.InnerException!;
        Fail($"{text}: {cause.Message}", cause switch
        {
            InvalidDataException => AlteredKey,
            IOException or UnauthorizedAccessException => NoRoomKey,
            _ => "NewContentFailed",
        });
        return true;
    }

    static void Fail(string text, string key)
    {
        ErrorKey = key;
        Logger.Error(text);
    }

    static async Task Gather(BundleManifest manifest, byte[] manifestFile)
    {
        try
        {
            Directory.CreateDirectory(WaitingFolder);
            // What was begun for another version.
            var begun = m_dlcDownloads.Select(static download => Path.GetFullPath(download.FilePath)).ToHashSet();
            foreach (var file in Directory.GetFiles(Path.GetFullPath(WaitingFolder), "*", SearchOption.AllDirectories))
                if (!begun.Contains(file)) File.Delete(file);
            await ForEachDownload(static download => download.Load());

            DeleteFolder(NextFolder);
            Directory.CreateDirectory(NextFolder);
            var arrived = m_dlcDownloads.ToDictionary(static download => download.Name, static download => download.FilePath);
            // Downloads of a former version that still hold. The new ones follow in a moment: a program that ends here would have to fetch them again.
            foreach (var name in manifest.Names)
                if (!arrived.ContainsKey(name) && File.Exists(Path.Combine(Folder, name))) File.Copy(Path.Combine(Folder, name), PlaceOf(name));
            foreach (var (name, file) in arrived) File.Move(file, PlaceOf(name));
            await File.WriteAllBytesAsync(PlaceOf(PlatformName.Current), manifestFile);
            DeleteFolder(WaitingFolder);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // The player may need the room for his settings and his account.
            DeleteFolder(WaitingFolder);
            DeleteFolder(NextFolder);
            throw;
        }

        static string PlaceOf(string name)
        {
            var path = Path.Combine(NextFolder, name);
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            return path;
        }
    }

    /// <summary>Folders change their places, not files: nobody ever plays with a mixture of two versions.</summary>
    static bool Install()
    {
        try
        {
            DeleteFolder(FormerFolder);
            if (Directory.Exists(Folder)) Directory.Move(Folder, FormerFolder);
            Directory.Move(NextFolder, Folder);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Fail("更新失败: " + e.Message, NoRoomKey);
            CleanUp();
            return false;
        }
        curVersion = targetVersionInfo.resVersion;
        CleanUp();
        return true;
    }

    /// <summary>
    /// Removes what an installation leaves behind. One that ended half-way through is taken back. To be called before the manifests are read.
    /// </summary>
    public static void CleanUp()
    {
        try
        {
            if (!Directory.Exists(Folder) && Directory.Exists(FormerFolder)) Directory.Move(FormerFolder, Folder);
            DeleteFolder(FormerFolder);
            DeleteFolder(NextFolder);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // The next start tries again.
            Logger.Exception(e);
        }
    }

    static void ClearDlc()
    {
        DeleteFolder(Folder);
        DeleteFolder(WaitingFolder);
        AssetBundleManager.UseLocalManifest();
    }

    static void DeleteFolder(string folder)
    {
        if (Directory.Exists(folder)) Directory.Delete(folder, recursive: true);
    }
}
