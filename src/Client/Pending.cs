namespace Skarn.Client;

// Stand-ins until the branches that own these classes are merged. Delete this file then.

public interface IDescribable
{
    string GetTitle();
    Sprite? GetIcon();
    string GetDescription();
}

public static class TextManager
{
    public static string GetText(string? key, params object?[] values) => key ?? "";
}

public static class UtilFunc
{
    public static bool HasHero(int number) => false;
    public static bool HasSkin(int number, int skinNumber) => false;
    public static bool testRecordFlag(string rec, int id) => false;
    public static System.Numerics.Vector3 ToVector3(Point3 point) => new(point.x, point.y, point.z);
}

public abstract class AssetBundleLoadOperation : IWait
{
    public bool IsDone { get; internal set; }
}

public sealed class AssetBundleLoadAssetOperation : AssetBundleLoadOperation
{
    internal Asset? Found;
    public T? GetAsset<T>() where T : Asset => Found as T;
}

public sealed class AssetBundleLoadAllAssetsOperation : AssetBundleLoadOperation
{
    internal IReadOnlyList<Asset> Found = [];
    public T[] GetAllAssets<T>() where T : Asset => [.. Found.OfType<T>()];
}

public static class AssetBundleManager
{
    static readonly BundleSet Set = new();

    public static string Folder = "";
    public static BundleManifest? AssetBundleManifestObject { get; set; }

    public static AssetBundleLoadAssetOperation LoadAssetAsync(string bundle, string asset, Type type)
    {
        var operation = new AssetBundleLoadAssetOperation();
        GameLoop.Current.Routines.Start(Run(bundle, operation, opened => operation.Found = opened.Take(asset, type)));
        return operation;
    }

    public static AssetBundleLoadAllAssetsOperation LoadAllAssetsAsync(string bundle, Type type)
    {
        var operation = new AssetBundleLoadAllAssetsOperation();
        GameLoop.Current.Routines.Start(Run(bundle, operation, opened => operation.Found = opened.TakeAll(type)));
        return operation;
    }

    static Steps Run(string bundle, AssetBundleLoadOperation operation, Action<Bundle> take)
    {
        yield return null;
        foreach (var name in (string[])[.. AssetBundleManifestObject?.DependenciesOf(bundle) ?? [], bundle])
        {
            if (AssetBundleManifestObject?.HashOf(name) != null && Set.Find(name) == null) Set.Open(name, File.ReadAllBytes(Path.Combine(Folder, name)));
        }
        if (Set.Find(bundle) is { } opened) take(opened);
        operation.IsDone = true;
    }

    public static void UnloadAssetBundle(string bundle) { }
}

public static class CoroutineHandler
{
    public static Routine? StartStaticCoroutine(Steps steps) => GameLoop.Current.Routines.Start(steps);
    public static void StopStaticCoroutine(Routine? routine) => routine?.Stop();
}

public static class ObjectPoolDatabase
{
    public static void Add(string key, Template? template) { }
}
