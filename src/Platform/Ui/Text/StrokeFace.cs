using System.Globalization;
using SkiaSharp;

namespace Skarn.Platform;

/// <summary>
/// Letters that are lines with round ends, written as text: a letter, its width, and an SVG path on a capital 10 units high.
/// </summary>
sealed class StrokeFace : Face
{
    const float Unit = CapHeight / 10, Pen = 2.5f, Gap = 1.25f, Blank = 3.2f;

    readonly Dictionary<int, (float Width, string Path)> _letters = [];

    public StrokeFace(string text)
    {
        foreach (var line in text.Split('\n'))
        {
            var parts = line.TrimEnd('\r').Split(' ', 3);
            if (parts.Length == 3) _letters[char.ConvertToUtf32(parts[0], 0)] = (float.Parse(parts[1], CultureInfo.InvariantCulture), parts[2]);
        }
    }

    public override bool Filled => false;
    public override float Spacing(bool outlined) => Gap * Unit;
    public override float Weight(bool outlined) => Pen * Unit;
    public override bool Has(int letter) => letter == ' ' || _letters.ContainsKey(letter);
    public override float Advance(int letter) => letter == ' ' ? Blank * Unit - Spacing(false) : (_letters[letter].Width + Pen) * Unit;

    public override SKPath? Shape(int letter, float size)
    {
        if (letter == ' ') return null;
        var path = SKPath.ParseSvgPathData(_letters[letter].Path);
        var scale = size * Unit;
        path.Transform(SKMatrix.CreateScaleTranslation(scale, scale, Pen / 2 * scale, -10 * scale));
        return path;
    }
}
