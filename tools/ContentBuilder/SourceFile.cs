using System.Text;

namespace Skarn.ContentBuilder;

/// <summary>One authored file.</summary>
public sealed class SourceFile(string path, string name, byte[] bytes)
{
    readonly List<SourceFile> _others = [];

    public string Path => path;
    /// <summary>The file's name without its ending: the usual name of its asset.</summary>
    public string Name => name;
    public byte[] Bytes => bytes;
    public string Text => Encoding.UTF8.GetString(bytes).TrimStart('\uFEFF');

    /// <summary>What the importer has read besides this file.</summary>
    internal IReadOnlyList<SourceFile> Others => _others;

    /// <summary>
    /// Another file that this one builds on, by its path from here. Files that only serve others begin with "_", so that
    /// they make no assets.
    /// </summary>
    public SourceFile ReadOther(string relativePath, int line = 0)
    {
        var other = System.IO.Path.Combine(System.IO.Path.GetDirectoryName(path)!, relativePath);
        if (!File.Exists(other)) throw Error(line, $"there is no file '{relativePath}'");
        _others.Add(new(other, System.IO.Path.GetFileNameWithoutExtension(other), File.ReadAllBytes(other)));
        return _others[^1];
    }

    public ContentError Error(int line, string message) => new(path, line, message);
}
