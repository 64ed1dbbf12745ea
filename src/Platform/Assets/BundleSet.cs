namespace Skarn.Platform;

/// <summary>The bundles that are open together and may refer to one another.</summary>
/// <param name="report">Where faults of the content go; to the game loop's failures when left out.</param>
public sealed class BundleSet(Action<ContentError>? report = null)
{
    readonly Dictionary<string, Bundle> _open = [];
    readonly List<(Bundle Bundle, int Index, DataAsset Asset)> _fresh = [];

    /// <summary>Reads folder/name in the background and opens it when somebody asks whether it is done.</summary>
    public BundleLoad LoadFile(string folder, string name) => new(this, folder, name);

    /// <summary>Opens a bundle at once. None, after a report, when the file is cut or altered.</summary>
    public Bundle? Open(string name, byte[] file)
    {
        try
        {
            return Open(name, BundleFile.Read(file));
        }
        catch (Exception e)
        {
            Report(new ContentError(name, 0, e.Message, e));
            return null;
        }
    }

    internal Bundle Open(string name, BundleEntry[] entries) => _open[name] = new Bundle(this, name, entries);

    public Bundle? Find(string name) => _open.GetValueOrDefault(name);

    internal void Close(Bundle bundle)
    {
        // Another may have been opened under its name.
        if (Find(bundle.Name) == bundle) _open.Remove(bundle.Name);
    }

    internal void Add(Bundle bundle, int index, DataAsset asset) => _fresh.Add((bundle, index, asset));

    /// <summary>
    /// Runs the loaded hooks of all data assets that the request brought in: other bundles' first, each bundle in its own
    /// order, whatever the order in which references led to them. Numbers that assets give out follow from this.
    /// </summary>
    internal void TellLoaded(Bundle requested)
    {
        if (_fresh.Count == 0) return;
        var fresh = _fresh.OrderBy(one => one.Bundle == requested).ThenBy(one => one.Bundle.Name, StringComparer.Ordinal).ThenBy(one => one.Index).ToList();
        _fresh.Clear();
        foreach (var (_, _, asset) in fresh) GameLoop.Guard(asset, static asset => asset.OnLoaded());
    }

    internal void Report(ContentError error) => (report ?? GameLoop.Report)(error);
}
