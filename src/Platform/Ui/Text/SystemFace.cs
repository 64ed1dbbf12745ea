using System.Text;
using SkiaSharp;

namespace Skarn.Platform;

/// <summary>A font of the system. Its letters are drawn a little fatter than they are: that makes toys of them.</summary>
sealed class SystemFace(SKTypeface typeface) : Face
{
    const float Measure = 1000;

    readonly SKFont _measuring = Font(typeface, Measure);
    readonly Dictionary<int, float> _advances = [];

    public override bool Filled => true;
    public override float Spacing(bool outlined) => outlined ? 0.045f : 0.02f;
    public override float Weight(bool outlined) => outlined ? 0.045f : 0.012f;
    public override bool Has(int letter) => _measuring.GetGlyph(letter) != 0;

    public override float Advance(int letter)
    {
        if (letter == ' ') return 0.27f;
        if (_advances.TryGetValue(letter, out var advance)) return advance;
        return _advances[letter] = _measuring.MeasureText(new Rune(letter).ToString()) / Measure;
    }

    public override SKPath? Shape(int letter, float size)
    {
        using var font = Font(typeface, size);
        return font.GetGlyphPath(font.GetGlyph(letter));
    }

    /// <summary>Whether something is to be seen of a letter, if there is anything to see.</summary>
    public bool Draws(int letter)
    {
        using var shape = Shape(letter, Measure);
        return shape is { IsEmpty: false } || Rune.IsWhiteSpace(new(letter));
    }

    static SKFont Font(SKTypeface typeface, float size) => new(typeface, size) { Subpixel = true, LinearMetrics = true, Hinting = SKFontHinting.None };
}
