/*
 * Cuts the text of a recipe into lines that carry their file and number, so that a fault found
 * later can still say where it stands. Read drops blank lines and comments, and the constructor
 * sorts what is left into words and key=value pairs. A caller asks for the keys it understands
 * through Text or the typed readers built on it, and calls End last.
 */
using System.Globalization;
using System.Numerics;

namespace Skarn.Platform;

/// <summary>One line of a recipe: its indent, plain words and key=value pairs. Every pair must be asked for, or it is a fault.</summary>
public sealed class RecipeLine
{
    readonly Dictionary<string, string> _values = [];
    /// <summary>
    /// Keys not yet asked for: Text strikes them off, and End faults the first that is left.
    /// </summary>
    readonly HashSet<string> _open = [];

    RecipeLine(string file, int number, string text)
    {
        // Set before the loop, because Error reads File and Number.
        File = file;
        Number = number;
        Indent = text.Length - text.TrimStart(' ').Length;
        List<string> words = [];
        foreach (var word in text.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            var equals = word.IndexOf('=');
            // Only the first '=' splits, so "a=b=c" gives the key a with the value "b=c"; a word
            // that begins with '=' stays a plain word.
            if (equals <= 0) words.Add(word);
            else if (_values.TryAdd(word[..equals], word[(equals + 1)..])) _open.Add(word[..equals]);
            else throw Error($"'{word[..equals]}' is given twice");
        }
        Words = [.. words];
    }

    public string File { get; }
    public int Number { get; }
    public int Indent { get; }
    public string[] Words { get; }

    public static IEnumerable<RecipeLine> Read(string file, string text)
    {
        var number = 0;
        foreach (var line in text.Split('\n'))
        {
            number++;
            var comment = line.IndexOf("//", StringComparison.Ordinal);
            // TrimEnd also takes the '\r' of Windows line ends.
            var content = (comment < 0 ? line : line[..comment]).TrimEnd();
            if (content.Contains('\t')) throw new ContentError(file, number, "indent with spaces, not tabs");
            if (content.Length > 0) yield return new(file, number, content);
        }
    }

    public ContentError Error(string message) => new(File, Number, message);

    public string Word(int index, string meaning) => index < Words.Length ? Words[index] : throw Error($"'{Words[0]}' needs {meaning}");

    /// <summary>
    /// Words are not struck off as keys are: End does not notice one that was never asked for.
    /// </summary>
    public bool Has(string word) => Words.Contains(word);

    public string? Text(string key)
    {
        _open.Remove(key);
        return _values.GetValueOrDefault(key);
    }

    public float Float(string key, float fallback) => Text(key) is { } text ? ToFloat(text) : fallback;

    public float[] Floats(string key, params float[] fallback) => Text(key) is { } text ? ToFloats(text) : fallback;

    public Vector3 Vector(string key, Vector3 fallback = default) => Text(key) is { } text ? ToVector(text) : fallback;

    public Vector3[] Points(string key, int least)
    {
        var points = (Text(key) ?? throw Error($"'{Words[0]}' needs {key}=x,y;x,y…")).Split(';').Select(ToVector).ToArray();
        return points.Length >= least ? points : throw Error($"{key} needs at least {least} points");
    }

    /// <summary>Call when everything that can stand here was asked for.</summary>
    public void End()
    {
        if (_open.Count > 0) throw Error($"'{Words[0]}' knows no '{_open.First()}'");
    }

    /// <summary>
    /// The invariant culture keeps '.' as the decimal mark on any machine, since ',' parts the
    /// numbers of a vector. "NaN" and "Infinity" can parse, but are refused as not finite.
    /// </summary>
    public float ToFloat(string text) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var value) && float.IsFinite(value)
            ? value : throw Error($"'{text}' is no number");

    float[] ToFloats(string text) => text.Split(',').Select(ToFloat).ToArray();

    /// <summary>One number stands for all three; a third that is left out is 0.</summary>
    Vector3 ToVector(string text) => ToFloats(text) switch
    {
        [var all] => new(all),
        [var x, var y] => new(x, y, 0),
        [var x, var y, var z] => new(x, y, z),
        _ => throw Error($"'{text}' is no point"),
    };
}
