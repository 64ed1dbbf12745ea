using SkiaSharp;

namespace Skarn.Platform;

/// <summary>
/// Where the letters of a text come from: the strokes of the font's own file, then the named families that the system has,
/// then whatever font knows the letter, and a box where none does. The choice is made for each letter, so every language can be mixed.
/// </summary>
public sealed class Font : Asset
{
    static readonly string[] Families =
    [
        "URW Gothic", "Century Gothic", "Avenir Next", "Nunito",
        "Noto Sans CJK SC", "Microsoft YaHei", "PingFang SC",
    ];

    static readonly MissingFace Missing = new();
    static List<Face>? _systemFaces;

    readonly StrokeFace? _strokes;
    readonly Dictionary<int, Face> _chosen = [];

    /// <summary>Running text: fonts of the system only.</summary>
    public static Font Running { get; } = new("") { Name = "running" };

    /// <summary>Letters as lines of text: letter, width, SVG path.</summary>
    public Font(string strokes) => _strokes = strokes.Length > 0 ? new(strokes) : null;

    internal Face FaceOf(int letter)
    {
        if (_chosen.TryGetValue(letter, out var face)) return face;
        return _chosen[letter] = _strokes?.Has(letter) == true ? _strokes : SystemFaceOf(letter);
    }

    static Face SystemFaceOf(int letter)
    {
        _systemFaces ??= FindFamilies();
        foreach (var face in _systemFaces)
            if (face.Has(letter)) return face;
        var fallback = SKFontManager.Default.MatchCharacter(null, SKFontStyle.Bold, ["zh-Hans"], letter);
        if (fallback is null) return Missing;
        var found = new SystemFace(fallback);
        // The faces in fonts of coloured pictures have no lines to be drawn from.
        if (!found.Draws(letter)) return Missing;
        _systemFaces.Add(found);
        return found;
    }

    static List<Face> FindFamilies()
    {
        List<Face> found = [];
        foreach (var family in Families)
            // The system answers with a substitute for what it lacks.
            if (SKFontManager.Default.MatchFamily(family, SKFontStyle.Bold) is { } typeface && typeface.FamilyName == family) found.Add(new SystemFace(typeface));
        if (found.Count == 0) found.Add(new SystemFace(SKTypeface.Default));
        return found;
    }
}
