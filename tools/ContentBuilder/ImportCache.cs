using System.Text;

namespace Skarn.ContentBuilder;

/// <summary>Results of slow importers, kept until anything changes that they were made from.</summary>
sealed class ImportCache(string folder)
{
    // The first entry of a kept result: one line for each other file that was read, its hash and its path.
    const string Others = "others";

    readonly HashSet<string> _used = [];

    public IReadOnlyList<PackedAsset> Import(ContentFile content, SourceFile file)
    {
        if (!content.Importer.IsSlow) return [.. content.Importer.Import(file)];

        var key = Encoding.UTF8.GetBytes($"{file.Path}\n{content.Importer.GetType()}\n{ProgramVersion.Importers}\n");
        var path = Path.Combine(folder, $"{ContentHash.Of([.. key, .. file.Bytes]):x32}");
        lock (_used) _used.Add(path);
        if (Find(path) is { } kept) return kept;

        PackedAsset[] made = [.. content.Importer.Import(file)];
        var others = string.Join('\n', file.Others.Select(static other => $"{ContentHash.Of(other.Bytes):x32} {other.Path}"));
        File.WriteAllBytes(path, BundleFile.Write([new(Others, "", Encoding.UTF8.GetBytes(others)), .. made.Select(static asset => asset.Entry)]));
        return made;
    }

    /// <summary>Forgets what this build had no use for.</summary>
    public void Trim()
    {
        foreach (var path in Directory.EnumerateFiles(folder))
            if (!_used.Contains(path)) File.Delete(path);
    }

    static PackedAsset[]? Find(string path)
    {
        if (!File.Exists(path) || Read(path) is not { } entries) return null;
        foreach (var other in Encoding.UTF8.GetString(entries[0].Payload.Span).Split('\n', StringSplitOptions.RemoveEmptyEntries))
            if (!File.Exists(other[33..]) || $"{ContentHash.Of(File.ReadAllBytes(other[33..])):x32}" != other[..32]) return null;
        return Array.ConvertAll(entries[1..], static entry => new PackedAsset(entry.Name, AssetTypes.Find(entry.TypeName)!, entry.Payload.ToArray()));
    }

    /// <summary>None when a build was ended in the middle of writing it.</summary>
    static BundleEntry[]? Read(string path)
    {
        try
        {
            return BundleFile.Read(File.ReadAllBytes(path));
        }
        catch (InvalidDataException)
        {
            return null;
        }
    }
}
