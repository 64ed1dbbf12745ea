using System.Globalization;
using SkiaSharp;

namespace Skarn.Platform;

/// <summary>
/// Letters that are lines with round ends. Each stands on a line of text: the letter, its width, and an SVG path on a capital
/// 10 units high with its baseline at 10. A letter with an accent names the letter and the accent in place of width and path.
/// </summary>
sealed class StrokeFace : Face
{
    const float Unit = CapHeight / 10, Pen = 2.5f, Gap = 1.25f, Blank = 4.4f;
    /// <summary>Accents are drawn for small letters; over capitals they stand this much higher.</summary>
    const float AccentRise = 3.3f;

    /// <summary>The least width of a letter against its accent's, or two accents would stand in each other.</summary>
    const float AccentRoom = 0.7f;

    readonly record struct Letter(float Width, string Path, float X = 0, string? Accent = null, float AccentX = 0, float AccentY = 0);

    readonly Dictionary<int, Letter> _letters = [];

    public StrokeFace(string text)
    {
        var number = 0;
        foreach (var line in text.Split('\n'))
        {
            number++;
            if (line.Length > 0) _letters[char.ConvertToUtf32(line, 0)] = Read(line.TrimEnd('\r').Split(' ', 3)) ?? throw new FormatException($"line {number} is no letter: {line}");
        }
    }

    Letter? Read(string[] parts)
    {
        if (parts.Length < 3) return null;
        if (float.TryParse(parts[1], CultureInfo.InvariantCulture, out var width)) return new(width, parts[2]);
        if (!_letters.TryGetValue(parts[1][0], out var letter) || !_letters.TryGetValue(parts[2][0], out var accent)) return null;
        var rise = char.IsUpper(parts[1][0]) && parts[2] != "¸" ? AccentRise : 0;
        width = MathF.Max(letter.Width, accent.Width * AccentRoom);
        return new(width, letter.Path, (width - letter.Width) / 2, accent.Path, (width - accent.Width) / 2, -rise);
    }

    public override bool Filled => false;
    public override float Spacing(bool outlined) => Gap * Unit;
    public override float Weight(bool outlined) => Pen * Unit;
    public override bool Has(int letter) => letter == ' ' || _letters.ContainsKey(letter);
    public override float Advance(int letter) => letter == ' ' ? Blank * Unit - Spacing(false) : (_letters[letter].Width + Pen) * Unit;

    public override SKPath? Shape(int letter, float size)
    {
        if (letter == ' ') return null;
        var (_, lines, x, accent, accentX, accentY) = _letters[letter];
        var path = SKPath.ParseSvgPathData(lines);
        if (accent is not null)
        {
            using var above = SKPath.ParseSvgPathData(accent);
            using var both = new SKPathBuilder(path);
            both.AddPath(above, accentX - x, accentY);
            path.Dispose();
            path = both.Detach();
        }
        var scale = size * Unit;
        path.Transform(SKMatrix.CreateScaleTranslation(scale, scale, (Pen / 2 + x) * scale, -10 * scale));
        return path;
    }
}
