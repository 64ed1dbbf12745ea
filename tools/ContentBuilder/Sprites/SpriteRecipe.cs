using System.Globalization;
using System.Numerics;
using System.Xml.Linq;
using SkiaSharp;

namespace Skarn.ContentBuilder;

/// <summary>
/// One sprite that an SVG file gives: which part of the drawing, in which colours, with which borders. An element "sprite" in
/// the file's "metadata" describes it; what it leaves out is taken from "sprites" around it.
/// </summary>
sealed class SpriteRecipe(XElement element, string fileName)
{
    /// <summary>Pixels for each canvas unit, so that sprites stay crisp in a window of 2560 x 1440.</summary>
    const float DefaultDensity = 2;

    public string Name => Text("name") ?? fileName;
    /// <summary>The part of the drawing, in its own units; none for all.</summary>
    public SKRect? Crop => Numbers("crop", 4) is [var x, var y, var width, var height] ? SKRect.Create(x, y, width, height) : null;
    /// <summary>Left, top, right, bottom.</summary>
    public Vector4 Border => Numbers("border", 4) is [var left, var top, var right, var bottom] ? new(left, top, right, bottom) : default;
    public Vector2 BorderBase => Numbers("base", 2) is [var width, var height] ? new(width, height) : default;
    public Vector2 BorderScale => Numbers("scale", 2) is [var least, var most] ? new(least, most) : Vector2.One;
    public float Density => Numbers("density", 1) is [var density] ? density : DefaultDensity;

    /// <summary>Texts to replace: colours, and widths of lines.</summary>
    public IEnumerable<(string From, string To)> Swaps =>
        Pairs("swap").Concat(Pairs("lines").Select(pair => ($"stroke-width=\"{pair.From}\"", $"stroke-width=\"{pair.To}\"")));

    /// <summary>Ids of elements that are left out.</summary>
    public IEnumerable<string> Hidden => (Text("hide") ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries);

    string? Text(string attribute) => (string?)element.Attribute(attribute) ?? (string?)element.Parent?.Attribute(attribute);

    float[] Numbers(string attribute, int count)
    {
        if (Text(attribute) is not { } text) return [];
        var numbers = text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(number => float.Parse(number, CultureInfo.InvariantCulture)).ToArray();
        return numbers.Length == count ? numbers : throw new FormatException($"{attribute}=\"{text}\" should be {count} numbers");
    }

    IEnumerable<(string From, string To)> Pairs(string attribute) =>
        from pair in (Text(attribute) ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries)
        let parts = pair.Split(':')
        select parts.Length == 2 ? (parts[0], parts[1]) : throw new FormatException($"'{pair}' in {attribute} should be from:to");
}
