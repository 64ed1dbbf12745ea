using System.Text;

namespace Skarn.ContentBuilder;

/// <summary>Imports, packs, checks and writes, in this order. After a fault the former bundles stay as they were.</summary>
public sealed class Builder(string source, string target)
{
    readonly List<ContentError> _errors = [];
    readonly string _workFolder = target.TrimEnd('/', '\\') + ".work";

    /// <summary>Faults of the content by file and line; none when the bundles are up to date.</summary>
    public IReadOnlyList<ContentError> Run()
    {
        var cacheFolder = Path.Combine(_workFolder, "cache");
        foreach (var folder in (string[])[source, target, cacheFolder]) Directory.CreateDirectory(folder);
        using var turn = TakeTurn();

        var stampPath = Path.Combine(_workFolder, "stamp");
        var stamp = StampOfSource();
        if (File.Exists(stampPath) && File.ReadAllText(stampPath) == stamp) return [];

        var cache = new ImportCache(cacheFolder);
        var files = ContentFolder.Read(source, Report);
        var assets = files.AsParallel().AsOrdered().SelectMany(file => Import(file, cache).Select(asset => (File: file with { Bundle = asset.Bundle ?? file.Bundle }, Asset: asset))).ToList();
        CheckNames(assets);
        if (_errors.Count > 0) return Errors;

        var bundles = assets.GroupBy(static one => one.File.Bundle, static one => one.Asset.Entry).OrderBy(static bundle => bundle.Key, StringComparer.Ordinal)
            .AsParallel().AsOrdered().Select(static bundle => (Name: bundle.Key, File: Pack(bundle))).ToList();
        var references = CheckContent(bundles, assets);
        if (_errors.Count > 0) return Errors;

        Write(bundles, references);
        cache.Trim();
        File.WriteAllText(stampPath, stamp);
        return [];
    }

    /// <summary>A fault in an included template is met once for each template that includes it.</summary>
    ContentError[] Errors => [.. _errors.DistinctBy(static error => error.ToString()).OrderBy(static error => error.Place, StringComparer.Ordinal).ThenBy(static error => error.Line)];

    void Report(ContentError error)
    {
        lock (_errors) _errors.Add(error);
    }

    /// <summary>Two builds may run at the same time, such as an editor's and one at the command line.</summary>
    FileStream TakeTurn()
    {
        while (true)
        {
            try
            {
                return new FileStream(Path.Combine(_workFolder, "turn"), FileMode.Create, FileAccess.Write, FileShare.None);
            }
            catch (IOException)
            {
                Thread.Sleep(100);
            }
        }
    }

    string StampOfSource()
    {
        var stamp = new StringBuilder($"{ProgramVersion.Everything:x32}\n");
        foreach (var path in Directory.EnumerateFiles(source, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
            stamp.Append($"{ContentHash.Of(File.ReadAllBytes(path)):x32} {path}\n");
        return stamp.ToString();
    }

    IReadOnlyList<PackedAsset> Import(ContentFile content, ImportCache cache)
    {
        try
        {
            return cache.Import(content, new(content.Path, content.AssetName, File.ReadAllBytes(content.Path)));
        }
        catch (ContentError e)
        {
            Report(e);
        }
        catch (Exception e)
        {
            // An importer's own fault, which it should have told with a line: the file is the best that is known.
            Report(new(content.Path, 0, e.ToString().ReplaceLineEndings(" ")));
        }
        return [];
    }

    void CheckNames(List<(ContentFile File, PackedAsset Asset)> assets)
    {
        foreach (var same in assets.GroupBy(static one => (one.File.Bundle, one.Asset.Name, one.Asset.Type)))
        {
            foreach (var (file, asset) in same.Skip(1))
                Report(new(file.Path, 0, $"the bundle '{file.Bundle}' has a {asset.Type.Name} '{asset.Name}' already, from {same.First().File.Path}"));
        }
        // A bundle is a file: nothing can lie below it.
        var bundles = assets.Select(static one => one.File).DistinctBy(static file => file.Bundle).ToList();
        foreach (var file in bundles)
        {
            if (bundles.Find(other => other.Bundle.StartsWith(file.Bundle + "/", StringComparison.Ordinal)) is { } below)
                Report(new(file.Path, 0, $"'{file.Bundle}' cannot hold files of its own beside the bundle '{below.Bundle}'"));
        }
    }

    /// <summary>By ordinal name, so that positions are the same on every system.</summary>
    static byte[] Pack(IEnumerable<BundleEntry> entries) =>
        BundleFile.Write([.. entries.OrderBy(static entry => entry.Name, StringComparer.Ordinal).ThenBy(static entry => entry.TypeName, StringComparer.Ordinal)]);

    /// <summary>Reads everything just as the game will. Returns which bundles each bundle refers to.</summary>
    Dictionary<string, IReadOnlyCollection<string>> CheckContent(List<(string Name, byte[] File)> bundles, List<(ContentFile File, PackedAsset Asset)> assets)
    {
        var places = assets.DistinctBy(static one => (one.File.Bundle, one.Asset.Name)).ToDictionary(static one => $"{one.File.Bundle}:{one.Asset.Name}");
        var set = new BundleSet(error => Report(places.TryGetValue(error.Place, out var place) ? Locate(error, place.File, place.Asset) : error));
        var open = bundles.ConvertAll(bundle => set.Open(bundle.Name, bundle.File)!);
        var read = open.SelectMany(static bundle => bundle.Check().Select(asset => (Bundle: bundle.Name, Asset: asset))).ToDictionary(static one => (one.Bundle, one.Asset.Name, one.Asset.GetType()), static one => one.Asset);
        // Other checks build on sound assets.
        if (_errors.Count == 0)
        {
            var content = new CheckedContent(assets.ConvertAll(one => new CheckedAsset(one.File.Path, one.File.Bundle, one.Asset, read[(one.File.Bundle, one.Asset.Name, one.Asset.Type)])));
            foreach (var error in ContentChecks.Run(content)) Report(error);
        }
        return open.ToDictionary(static bundle => bundle.Name, static bundle => bundle.ReferredBundles);
    }

    /// <summary>Where authors can mend it. Messages quote the name that is wrong.</summary>
    static ContentError Locate(ContentError error, ContentFile file, PackedAsset asset) =>
        asset.LineOf(error.Message.Split('\''))?.Error(error.Message) ?? new(file.Path, asset.Lines is null ? error.Line : 0, error.Message);

    void Write(List<(string Name, byte[] File)> bundles, Dictionary<string, IReadOnlyCollection<string>> references)
    {
        var manifest = new BundleManifest(bundles.Select(bundle => new BundleManifest.Entry(bundle.Name, ContentHash.Of(bundle.File), AllBelow(bundle.Name, references)))).Write();
        // The content is the same on every system; each looks for the manifest under its own name.
        var files = bundles.Concat(PlatformName.All.Select(name => (Name: name, File: manifest))).ToDictionary(static file => file.Name, static file => file.File);
        foreach (var path in Directory.EnumerateFiles(target, "*", SearchOption.AllDirectories))
            if (!files.ContainsKey(Path.GetRelativePath(target, path).Replace('\\', '/'))) File.Delete(path);
        // A folder may become a bundle, which is a file.
        foreach (var folder in Directory.EnumerateDirectories(target, "*", SearchOption.AllDirectories).OrderByDescending(static folder => folder.Length))
            if (!Directory.EnumerateFileSystemEntries(folder).Any()) Directory.Delete(folder);
        foreach (var (name, file) in files)
        {
            var path = Path.Combine(target, name);
            // An untouched file need not be copied beside the program again.
            if (File.Exists(path) && File.ReadAllBytes(path).AsSpan().SequenceEqual(file)) continue;
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.WriteAllBytes(path, file);
        }
    }

    static string[] AllBelow(string bundle, Dictionary<string, IReadOnlyCollection<string>> references)
    {
        SortedSet<string> found = new(StringComparer.Ordinal);
        var open = new Stack<string>(references[bundle]);
        while (open.TryPop(out var next))
        {
            if (next == bundle || !found.Add(next)) continue;
            foreach (var further in references[next]) open.Push(further);
        }
        return [.. found];
    }
}
