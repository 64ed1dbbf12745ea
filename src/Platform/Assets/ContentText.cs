/*
 * Turns one text into a value of a wanted type. ParserOf looks the type up in a shared table; on a
 * miss MakeParser builds an entry for enums and for types that can parse themselves. The answer
 * that a type has no parser is kept as well. The lock covers only the table: the parser runs
 * later, in the caller.
 */
using System.Globalization;
using System.Numerics;
using System.Reflection;

namespace Skarn.Platform;

/// <summary>The one way in which content writes single values as text: the same in XML and in JSON.</summary>
static class ContentText
{
    /// <summary>
    /// These forms win over whatever MakeParser would find, since the table is asked first. "is var
    /// n" matches anything and only names the array, so the default is never the result.
    /// </summary>
    static readonly Dictionary<Type, Func<string, object>?> Parsers = new()
    {
        [typeof(string)] = static text => text,
        [typeof(Vector2)] = static text => Numbers(text, 2) is var n ? new Vector2(n[0], n[1]) : default,
        [typeof(Vector3)] = static text => Numbers(text, 3) is var n ? new Vector3(n[0], n[1], n[2]) : default,
        [typeof(Vector4)] = static text => Numbers(text, 4) is var n ? new Vector4(n[0], n[1], n[2], n[3]) : default,
        [typeof(Quaternion)] = static text => Numbers(text, 3) is var n ? Angles.ToRotation(new(n[0], n[1], n[2])) : default,
        [typeof(Area)] = static text => Numbers(text, 4) is var n ? new Area(n[0], n[1], n[2], n[3]) : default,
        [typeof(Color)] = static text => Color.Parse(text),
    };

    /// <summary>None for a class that is not written as one text. The parser throws a <see cref="FormatException"/>.</summary>
    public static Func<string, object>? ParserOf(Type type)
    {
        lock (Parsers) return Parsers.TryGetValue(type, out var parser) ? parser : Parsers[type] = MakeParser(type);
    }

    static Func<string, object>? MakeParser(Type type)
    {
        if (type.IsEnum)
            return text => Enum.TryParse(type, text, ignoreCase: true, out var value) ? value : throw new FormatException($"'{text}' is none of {string.Join(", ", Enum.GetNames(type))}");
        if (!type.GetInterfaces().Any(known => known.IsGenericType && known.GetGenericTypeDefinition() == typeof(IParsable<>))) return null;
        // T.TryParse can be called only where T is known, so reflection closes Parse over the type
        // once; the delegate then needs none.
        var parse = typeof(ContentText).GetMethod(nameof(Parse), BindingFlags.Static | BindingFlags.NonPublic)!.MakeGenericMethod(type);
        return parse.CreateDelegate<Func<string, object>>();
    }

    /// <summary>
    /// The invariant culture reads "1.5" alike on every machine.
    /// </summary>
    static object Parse<T>(string text) where T : IParsable<T> =>
        T.TryParse(text, CultureInfo.InvariantCulture, out var value) ? value : throw new FormatException($"'{text}' is no {typeof(T).Name}");

    /// <summary>Numbers parted by commas; a single one counts for all.</summary>
    static float[] Numbers(string text, int count)
    {
        // With a count of 3, "2" becomes 2, 2, 2 and "1,2,3" gives its own numbers, but "1,2"
        // throws.
        var parts = text.Split(',');
        if (parts.Length != count && parts.Length != 1) throw new FormatException($"'{text}' needs {count} numbers");
        var numbers = Array.ConvertAll(parts, static part => (float)Parse<float>(part));
        return numbers.Length == count ? numbers : [.. Enumerable.Repeat(numbers[0], count)];
    }
}
