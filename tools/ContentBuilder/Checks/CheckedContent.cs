using System.Text;
using System.Xml;
using System.Xml.Linq;

namespace Skarn.ContentBuilder;

/// <summary>One asset as the game reads it, and the file from which it was made.</summary>
sealed record CheckedAsset(string Path, string Bundle, PackedAsset Packed, Asset Asset)
{
    /// <summary>A fault of this file; in the line of the first of the texts "near" that stands in it.</summary>
    public ContentError Error(string message, params string[] near) => new(Path, near.Select(LineOf).FirstOrDefault(static line => line > 0), message);

    public bool Says(string text) => LineOf(text) > 0;

    /// <summary>0 when it does not stand there.</summary>
    int LineOf(string text)
    {
        var source = Encoding.UTF8.GetString(Packed.Payload);
        var found = source.IndexOf(text, StringComparison.Ordinal);
        return found < 0 ? 0 : 1 + source.AsSpan(0, found).Count('\n');
    }
}

/// <summary>All assets, without a broken reference among them, and all texts in them that may be names.</summary>
sealed class CheckedContent
{
    readonly IReadOnlyList<CheckedAsset> _assets;

    public CheckedContent(IReadOnlyList<CheckedAsset> assets)
    {
        _assets = assets;
        var sources = assets.Where(static one => one.Asset is Template or TimelineAsset or AnimatorController).ToDictionary(static one => one, static one => Parse(one.Packed.Payload));
        var xml = new XmlTexts(sources.Where(static source => source.Key.Asset is Template).ToDictionary(static source => $"{source.Key.Bundle}:{source.Key.Asset.Name}", static source => source.Value));
        Texts = [.. assets.SelectMany(one => TextsOf(one, xml, sources))];
    }

    public IReadOnlyList<WrittenText> Texts { get; }

    public IEnumerable<T> All<T>() where T : Asset => _assets.Select(static one => one.Asset).OfType<T>();

    public IEnumerable<(CheckedAsset File, T Asset)> Files<T>() where T : Asset =>
        _assets.Where(static one => one.Asset is T).Select(static one => (one, (T)one.Asset));

    public IEnumerable<string> Written<T>(string member) => Texts.Where(text => text.Fills(typeof(T), member)).Select(static text => text.Text);

    /// <summary>The names of all assets of a class in the bundles below a folder.</summary>
    public IEnumerable<string> NamesIn<T>(string folder) where T : Asset => Files<T>().Where(one => one.File.Bundle.StartsWith(folder, StringComparison.Ordinal)).Select(static one => one.Asset.Name);

    static IEnumerable<WrittenText> TextsOf(CheckedAsset one, XmlTexts xml, Dictionary<CheckedAsset, XElement> sources)
    {
        var texts = one.Asset is DataAsset ? JsonTexts.Read(one.Path, one.Asset.GetType(), one.Packed.Payload)
            : sources.TryGetValue(one, out var source) ? xml.Read(one.Path, one.Bundle, source) : [];
        return one.Packed.Lines is null ? texts : texts.Select(text => one.Packed.LineOf(text.Text) is { } line ? text with { Path = line.File, Line = line.Number } : text with { Line = 0 });
    }

    static XElement Parse(byte[] payload)
    {
        using var reader = XmlReader.Create(new MemoryStream(payload));
        return XDocument.Load(reader, LoadOptions.SetLineInfo).Root!;
    }
}
