using System.Text.Json;

namespace Skarn.Client;

/// <summary>
/// Brings the content up to the version that the update server names, before anything of it is used. An update that fails
/// changes nothing: the player goes on with what is there.
/// </summary>
public static class DlcManager
{
    const int MaxTries = 3;

    /// <summary>A null where a value belongs makes the answer unusable, not the update.</summary>
    static readonly JsonSerializerOptions Strict = new() { RespectNullableAnnotations = true };

    static string m_targetDownloadUrl = "";
    static bool m_readyDownLoad;
    static long m_downloadTotalSize;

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
    public static bool UpdateError { get; private set; }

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
    public static float GetLoadTotalSize() => (float)Math.Round(m_downloadTotalSize / 1048576.0, 2);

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
        var downloadsAreWhole = AssetBundleManager.DlcAssetBundleManifestObject == null || AssetBundleManager.FindDamaged() == null;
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

    /// <summary>Without an address there is nothing to ask.</summary>
    public static Steps UpdateRoutine(string updateUrl)
    {
        Forget();
        if (updateUrl == "") yield break;

        var platformUrl = $"{updateUrl}/{PlatformName.Current}";
        var versionFile = Download.Get($"{platformUrl}/versionInfo.json");
        yield return Wait.Until(() => versionFile.IsCompleted);
        // No server, no update.
        if (!versionFile.IsCompletedSuccessfully || !ReadVersion(versionFile.Result)) yield break;
        NeedReInstallApp = targetVersionInfo.clientVersion != Application.Version;
        if (NeedReInstallApp || curVersion >= targetVersionInfo.resVersion) yield break;

        m_targetDownloadUrl = $"{platformUrl}/{targetVersionInfo.resVersion}";
        var manifestFile = Download.Get($"{m_targetDownloadUrl}/{PlatformName.Current}");
        yield return Wait.Until(() => manifestFile.IsCompleted);
        if (Failed(manifestFile, "目标资源版本 Manifest 下载失败")) yield break;
        if (BundleManifest.Read(manifestFile.Result, m_targetDownloadUrl) is not { } manifest)
        {
            Fail("目标资源版本Manifest装载失败!!!");
            yield break;
        }

        var current = AssetBundleManager.AssetBundleManifestObject;
        string[] changed = [.. manifest.Names.Where(name => manifest.HashOf(name) != current?.HashOf(name))];
        if (changed.Length > 0)
        {
            var sizes = changed.Select(name => Download.GetSize(UrlOf(name))).ToArray();
            yield return Wait.Until(() => sizes.All(static size => size.IsCompleted));
            foreach (var size in sizes)
            {
                if (size.IsCompletedSuccessfully) m_downloadTotalSize += size.Result;
                else Logger.Error("统计下载包大小错误！！！, " + size.Exception?.InnerException?.Message);
            }

            NeedDownLoad = true;
            yield return Wait.Until(static () => m_readyDownLoad);
            NeedDownLoad = false;
        }

        var installation = Task.Run(() => Install(changed, manifest, manifestFile.Result));
        yield return Wait.Until(() => installation.IsCompleted);
        if (Failed(installation, "更新失败")) yield break;
        AssetBundleManager.UseDlcManifest(manifest);
        curVersion = targetVersionInfo.resVersion;
        HasUpdated = true;
        Logger.Debug("set ResVersion " + curVersion);
    }

    static void Forget()
    {
        targetVersionInfo = new();
        m_readyDownLoad = NeedDownLoad = NeedReInstallApp = UpdateError = HasUpdated = false;
        m_downloadTotalSize = 0;
    }

    static string UrlOf(string bundle) => $"{m_targetDownloadUrl}/{bundle}";

    static bool ReadVersion(byte[] file)
    {
        try
        {
            targetVersionInfo = JsonSerializer.Deserialize<TargetVersionInfo>(file, Strict) ?? throw new JsonException("it is empty");
            return true;
        }
        catch (JsonException e)
        {
            Logger.Exception(e);
            Fail("更新版本配置错误！！！");
            return false;
        }
    }

    static bool Failed(Task task, string text)
    {
        if (task.IsCompletedSuccessfully) return false;
        Fail($"{text}: {task.Exception?.InnerException?.Message ?? "it took too long"}");
        return true;
    }

    static void Fail(string text)
    {
        UpdateError = true;
        Logger.Error(text);
    }

    /// <summary>All new bundles lie ready before the first takes its place: a broken update leaves no mixture of two versions.</summary>
    static async Task Install(string[] bundles, BundleManifest manifest, byte[] manifestFile)
    {
        var folder = AssetBundleManager.GetDlcPersistentDataPath();
        var waitingFolder = folder + ".new";
        if (Directory.Exists(waitingFolder)) Directory.Delete(waitingFolder, recursive: true);
        await Task.WhenAll(bundles.Select(name => Fetch(name, manifest.HashOf(name), waitingFolder)));
        foreach (var name in bundles) Move(Place(waitingFolder, name), Place(folder, name));

        var newManifest = Place(waitingFolder, PlatformName.Current);
        await File.WriteAllBytesAsync(newManifest, manifestFile);
        Move(newManifest, Place(folder, PlatformName.Current));
        Directory.Delete(waitingFolder, recursive: true);
    }

    static async Task Fetch(string name, UInt128? hash, string folder)
    {
        var path = Place(folder, name);
        for (var tries = 1; ; tries++)
        {
            try
            {
                var file = await Download.Get(UrlOf(name));
                if (ContentHash.Of(file) != hash) throw new InvalidDataException("the file is cut or altered");
                await File.WriteAllBytesAsync(path, file);
                Logger.Debug($"下载资源 {name} 成功, 保存到本地文件{path}!!");
                return;
            }
            catch (Exception e) when (tries < MaxTries)
            {
                Logger.Warning($"从 {UrlOf(name)} 下载资源 {name} 失败 !!!! (错误信息: {e.Message})");
            }
        }
    }

    /// <summary>The server's names must not lead out of the folder.</summary>
    static string Place(string folder, string name)
    {
        if (!ContentPath.TryJoin(folder, name, out var path)) throw new InvalidDataException($"'{name}' is no name of a bundle");
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        return path;
    }

    static void Move(string from, string to) => File.Move(from, to, overwrite: true);

    static void ClearDlc()
    {
        var folder = AssetBundleManager.GetDlcPersistentDataPath();
        if (Directory.Exists(folder)) Directory.Delete(folder, recursive: true);
        AssetBundleManager.UseLocalManifest();
    }
}
