/*
 * Packs the bytes of each .bin file unchanged as one BinaryAsset.
 */
namespace Skarn.ContentBuilder;

sealed class BinaryImporter : IImporter
{
    public IReadOnlyList<string> Endings => [".bin"];

    public IEnumerable<PackedAsset> Import(SourceFile file) => [new(file.Name, typeof(BinaryAsset), file.Bytes)];
}
