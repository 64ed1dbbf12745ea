using System.Xml.Linq;
using SkiaSharp;

namespace Skarn.ContentBuilder;

/// <summary>
/// A model recipe, its movements by themselves, and sprites of the pictures that it wants: model-movement, model-picture.
/// Others that it uses lie in the same folder.
/// </summary>
sealed class ModelImporter : IImporter
{
    /// <summary>Pixels for each canvas unit.</summary>
    const int Density = 2;

    public IReadOnlyList<string> Endings { get; } = [".model"];
    public bool IsSlow => true;

    public IEnumerable<PackedAsset> Import(SourceFile file)
    {
        var recipe = Recipe.Read(file.Path, file.Text, (name, line) => file.ReadOther(name + ".model", line) is var other ? (other.Path, other.Text) : default);
        var model = recipe.Build(file.Name);
        List<PackedAsset> packed = [new(file.Name, typeof(ModelAsset), ModelFile.Write(model))];
        packed.AddRange(model.Clips.Select(clip => new PackedAsset($"{file.Name}-{clip.Name}", typeof(AnimationClip), ModelFile.Write(clip))));
        if (recipe.Pictures.Count > 0) packed.AddRange(SvgImporter.Pack(file.Name, [.. recipe.Pictures.Select(picture => Paint(model, picture))]));
        return packed;
    }

    static (SpriteRecipe, SKBitmap) Paint(ModelAsset model, Recipe.Picture picture) => (
        new(new XElement("sprite", new XAttribute("density", Density)), $"{model.Name}-{picture.Name}"),
        ModelPainter.Paint(model, picture, (int)(picture.Size * Density)));
}
