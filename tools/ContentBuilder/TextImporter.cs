namespace Skarn.ContentBuilder;

sealed class TextImporter : IImporter
{
    public IReadOnlyList<string> Endings => [".txt"];

    public IEnumerable<PackedAsset> Import(SourceFile file) => [new(file.Name, typeof(TextAsset), file.Bytes)];
}
