using System.Text.Json;

namespace Skarn.Platform;

/// <summary>Which bundles belong to one version of the content, what each needs, and the hash of each file.</summary>
public sealed class BundleManifest
{
    /// <summary>The dependencies hold everything that must be open too, also what the dependencies need.</summary>
    public sealed record Entry(string Name, UInt128 Hash, string[] Dependencies);

    readonly Dictionary<string, Entry> _entries;

    public BundleManifest(IEnumerable<Entry> entries)
    {
        _entries = entries.ToDictionary(static entry => entry.Name);
        Names = [.. _entries.Keys];
    }

    public IReadOnlyList<string> Names { get; }

    /// <summary>None when there is no such file, or, after a report, when it is broken.</summary>
    public static BundleManifest? Load(string path) => File.Exists(path) ? Read(File.ReadAllBytes(path), path) : null;

    /// <summary>None, after a report that names the source, when it is broken.</summary>
    public static BundleManifest? Read(ReadOnlySpan<byte> file, string source)
    {
        try
        {
            var entries = JsonSerializer.Deserialize<Entry[]>(file, JsonSerializerOptions.Strict)!;
            // The options look at no elements.
            if (entries.AsSpan().Contains(null) || Array.Exists(entries, static entry => entry.Dependencies.Contains(null))) throw new JsonException("something is null");
            return new(entries);
        }
        catch (Exception e) when (e is JsonException or ArgumentException)
        {
            GameLoop.Report(new ContentError(source, 0, $"this is no manifest: {e.Message}", e));
            return null;
        }
    }

    public byte[] Write() => JsonSerializer.SerializeToUtf8Bytes(_entries.Values);

    /// <summary>None for an unknown bundle.</summary>
    public IReadOnlyList<string> DependenciesOf(string bundle) => _entries.TryGetValue(bundle, out var entry) ? entry.Dependencies : [];

    /// <summary>None when the bundle is not listed.</summary>
    public UInt128? HashOf(string bundle) => _entries.TryGetValue(bundle, out var entry) ? entry.Hash : null;
}
