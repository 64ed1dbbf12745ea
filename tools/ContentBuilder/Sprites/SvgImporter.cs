using System.Xml;
using System.Xml.Linq;
using SkiaSharp;
using Svg.Skia;

namespace Skarn.ContentBuilder;

/// <summary>An SVG file becomes one texture with all its sprites, and these.</summary>
public sealed class SvgImporter : IImporter
{
    public IReadOnlyList<string> Endings { get; } = [".svg"];

    public IEnumerable<PackedAsset> Import(SourceFile file)
    {
        List<(SpriteRecipe Recipe, SKBitmap Picture)> sprites = [];
        try
        {
            var drawing = XDocument.Parse(file.Text, LoadOptions.SetLineInfo).Root!;
            var notes = drawing.Elements().FirstOrDefault(element => element.Name.LocalName == "metadata");
            notes?.Remove();
            var source = drawing.ToString(SaveOptions.DisableFormatting);
            var recipes = notes?.Descendants().Where(element => element.Name.LocalName == "sprite").ToList() ?? [];
            if (recipes.Count == 0) recipes.Add(new("sprite"));
            foreach (var element in recipes)
            {
                try
                {
                    var recipe = new SpriteRecipe(element, file.Name);
                    sprites.Add((recipe, Draw(source, recipe)));
                }
                catch (FormatException e)
                {
                    throw file.Error(((IXmlLineInfo)element).LineNumber, e.Message);
                }
            }
            return Pack(file.Name, sprites);
        }
        catch (XmlException e)
        {
            throw file.Error(e.LineNumber, e.Message);
        }
        finally
        {
            foreach (var (_, picture) in sprites) picture.Dispose();
        }
    }

    static SKBitmap Draw(string source, SpriteRecipe recipe)
    {
        using var svg = new SKSvg();
        var picture = svg.FromSvg(Change(source, recipe)) ?? throw new FormatException("the drawing cannot be read");
        var part = recipe.Crop ?? picture.CullRect;
        var bitmap = new SKBitmap(new SKImageInfo((int)MathF.Ceiling(part.Width * recipe.Density), (int)MathF.Ceiling(part.Height * recipe.Density), SKColorType.Rgba8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(SKColors.Transparent);
        canvas.Scale(bitmap.Width / part.Width, bitmap.Height / part.Height);
        canvas.Translate(-part.Left, -part.Top);
        canvas.DrawPicture(picture);
        return bitmap;
    }

    static string Change(string source, SpriteRecipe recipe)
    {
        // First all to marks, then the marks to their ends: no swap must meet what another one wrote.
        var swaps = recipe.Swaps.ToList();
        for (var i = 0; i < swaps.Count; i++)
        {
            if (!source.Contains(swaps[i].From)) throw new FormatException($"the drawing has no {swaps[i].From} to swap");
            source = source.Replace(swaps[i].From, $"\uE000{i}\uE001");
        }
        for (var i = 0; i < swaps.Count; i++) source = source.Replace($"\uE000{i}\uE001", swaps[i].To);

        foreach (var id in recipe.Hidden)
        {
            var mark = $"id=\"{id}\"";
            if (!source.Contains(mark)) throw new FormatException($"the drawing has nothing with the id {id}");
            source = source.Replace(mark, "display=\"none\"");
        }
        return source;
    }

    /// <summary>One texture with the pictures in it, and a sprite for each.</summary>
    internal static IEnumerable<PackedAsset> Pack(string name, List<(SpriteRecipe Recipe, SKBitmap Picture)> sprites)
    {
        var places = SpritePage.Arrange(sprites.Select(sprite => new SKSizeI(sprite.Picture.Width, sprite.Picture.Height)).ToList(), out var size);
        using var page = new SpritePage(size);
        for (var i = 0; i < places.Count; i++) page.Add(sprites[i].Picture, places[i]);
        List<PackedAsset> packed = [new(name, typeof(Texture), page.ToPng())];
        for (var i = 0; i < places.Count; i++) packed.Add(new(sprites[i].Recipe.Name, typeof(Sprite), Describe(name, sprites[i].Recipe, places[i], sprites[i].Picture)));
        return packed;
    }

    static byte[] Describe(string texture, SpriteRecipe recipe, SKPointI place, SKBitmap picture)
    {
        using var bytes = new MemoryStream();
        using var writer = new BinaryWriter(bytes);
        writer.Write(texture);
        float[] numbers =
        [
            place.X, place.Y, picture.Width, picture.Height,
            picture.Width / recipe.Density, picture.Height / recipe.Density,
            recipe.Border.X, recipe.Border.Y, recipe.Border.Z, recipe.Border.W,
            recipe.BorderBase.X, recipe.BorderBase.Y, recipe.BorderScale.X, recipe.BorderScale.Y,
        ];
        foreach (var number in numbers) writer.Write(number);
        return bytes.ToArray();
    }
}
