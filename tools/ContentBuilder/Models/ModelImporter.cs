namespace Skarn.ContentBuilder;

/// <summary>A model recipe. Others that it uses lie in the same folder.</summary>
sealed class ModelImporter : IImporter
{
    public IReadOnlyList<string> Endings { get; } = [".model"];
    public bool IsSlow => true;

    public IEnumerable<PackedAsset> Import(SourceFile file)
    {
        var recipe = Recipe.Read(file.Path, file.Text, (name, line) => file.ReadOther(name + ".model", line) is var other ? (other.Path, other.Text) : default);
        return [new(file.Name, typeof(ModelAsset), ModelFile.Write(recipe.Build(file.Name)))];
    }
}
