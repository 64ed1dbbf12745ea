namespace Skarn.ContentBuilder;

/// <summary>A model recipe. Others that it uses lie in the same folder.</summary>
sealed class ModelImporter : IImporter
{
    public IReadOnlyList<string> Endings { get; } = [".model"];

    public IEnumerable<PackedAsset> Import(SourceFile file)
    {
        var recipe = Recipe.Read(file.Path, file.Text, name => Find(file, name));
        return recipe.IsShared ? [] : [new(file.Name, typeof(ModelAsset), ModelFile.Write(recipe.Build(file.Name)))];
    }

    static (string, string)? Find(SourceFile user, string name)
    {
        var path = Path.Combine(Path.GetDirectoryName(user.Path)!, name + ".model");
        return name == Path.GetFileName(name) && File.Exists(path) ? (path, File.ReadAllText(path)) : null;
    }
}
