/*
 * Picks the importer for a file by the ending of its name, from a table that is sorted once so
 * that longer endings are tried first.
 */
namespace Skarn.ContentBuilder;

static class Importers
{
    /// <summary>Every kind of source file, one line each.</summary>
    public static readonly IImporter[] All =
    [
        new XmlImporter(".xml", typeof(Template)),
        new XmlImporter(".timeline.xml", typeof(TimelineAsset)),
        new XmlImporter(".animator.xml", typeof(AnimatorController)),
        new DataAssetImporter(),
        new TextImporter(),
        new BinaryImporter(),
        new SvgImporter(),
        new ModelImporter(),
        new FontImporter(),
        new MapImporter(),
        new SoundImporter(),
    ];

    /// <summary>
    /// It must stay below All, because static fields are filled in the order they are written.
    /// Sorting by length lets "door.timeline.xml" meet ".timeline.xml" before ".xml", which fits it
    /// too.
    /// </summary>
    static readonly (string Ending, IImporter Importer)[] ByEnding =
        [.. All.SelectMany(static importer => importer.Endings.Select(ending => (ending, importer))).OrderByDescending(static pair => pair.ending.Length)];

    /// <summary>None for a kind of file that nobody imports.</summary>
    public static (string Ending, IImporter Importer)? For(string fileName)
    {
        foreach (var pair in ByEnding)
            if (fileName.EndsWith(pair.Ending, StringComparison.Ordinal)) return pair;
        return null;
    }
}
