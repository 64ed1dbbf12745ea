namespace Skarn.ContentBuilder;

/// <summary>
/// Turns one kind of source file into packed assets. Write a class, add it to <see cref="Importers.All"/>, and register the
/// reader of the asset class in <see cref="AssetTypes"/>: the builder reads every payload back with it to check references.
/// It runs for many files at once and keeps nothing between them.
/// </summary>
public interface IImporter
{
    /// <summary>File endings such as ".svg" or ".model.txt"; the longest that fits wins and is no part of the asset's name.</summary>
    IReadOnlyList<string> Endings { get; }

    /// <summary>Its results are worth keeping until the file, what it has read besides, or this program changes.</summary>
    bool IsSlow => false;

    /// <summary>A fault throws a <see cref="ContentError"/> from <see cref="SourceFile.Error"/>; the other files go on.</summary>
    IEnumerable<PackedAsset> Import(SourceFile file);
}
