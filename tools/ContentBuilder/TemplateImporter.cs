namespace Skarn.ContentBuilder;

/// <summary>Templates and scenes are packed as they were written: the game reads the same text.</summary>
sealed class TemplateImporter : IImporter
{
    public IReadOnlyList<string> Endings => [".xml"];

    public IEnumerable<PackedAsset> Import(SourceFile file) => [new(file.Name, typeof(Template), file.Bytes)];
}
