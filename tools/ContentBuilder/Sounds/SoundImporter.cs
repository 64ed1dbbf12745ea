namespace Skarn.ContentBuilder;

/// <summary>Plays the recipes of music and effects.</summary>
sealed class SoundImporter : IImporter
{
    public IReadOnlyList<string> Endings { get; } = [".sound"];
    public bool IsSlow => true;

    public IEnumerable<PackedAsset> Import(SourceFile file) => [new(file.Name, typeof(SoundClip), new SongReader(file).Read().Play().Write())];
}
