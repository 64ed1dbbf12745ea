namespace Skarn.ContentBuilder;

/// <summary>Templates, scenes, timelines and animators are packed as they were written: the game reads the same text.</summary>
sealed class XmlImporter(string ending, Type type) : IImporter
{
    public IReadOnlyList<string> Endings { get; } = [ending];

    public IEnumerable<PackedAsset> Import(SourceFile file) => [new(file.Name, type, file.Bytes)];
}
