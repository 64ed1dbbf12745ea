using System.Text;

namespace Skarn.ContentBuilder;

/// <summary>One authored file.</summary>
public sealed class SourceFile(string path, string name, byte[] bytes)
{
    public string Path => path;
    /// <summary>The file's name without its ending: the usual name of its asset.</summary>
    public string Name => name;
    public byte[] Bytes => bytes;
    public string Text => Encoding.UTF8.GetString(bytes);

    public ContentError Error(int line, string message) => new(path, line, message);
}
