namespace Skarn.ContentBuilder;

/// <summary>A font of strokes stays the text that it is.</summary>
sealed class FontImporter : IImporter
{
    public IReadOnlyList<string> Endings { get; } = [".font.txt"];

    public IEnumerable<PackedAsset> Import(SourceFile file) => [new(file.Name, typeof(Font), file.Bytes)];
}
