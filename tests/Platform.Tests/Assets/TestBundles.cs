/*
 * Packs names, types and texts into bundle bytes in memory and opens them in one shared set, so a
 * template in one bundle can refer to assets of another.
 */
using System.Text;

namespace Skarn.Platform.Tests;

/// <summary>Open bundles made from texts, and the faults found in them.</summary>
public sealed class TestBundles
{
    /// <summary>
    /// Each fault is kept as text, so a test can count and compare them.
    /// </summary>
    public TestBundles() => Set = new(error => Errors.Add(error.ToString()));

    public BundleSet Set { get; }
    public List<string> Errors { get; } = [];

    public static byte[] Pack(params ReadOnlySpan<(string Name, string TypeName, string Text)> assets)
    {
        List<BundleEntry> entries = [];
        foreach (var (name, typeName, text) in assets) entries.Add(new(name, typeName, Encoding.UTF8.GetBytes(text)));
        return BundleFile.Write(entries);
    }

    public Bundle Open(string name, params ReadOnlySpan<(string Name, string TypeName, string Text)> assets) => Set.Open(name, Pack(assets))!;
}
