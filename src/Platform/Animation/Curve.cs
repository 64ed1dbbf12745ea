/*
 * Evaluates a value over time from keys sorted by time, and reads such keys from text. At finds
 * the pair of keys around a time and blends their values and tangents with a cubic Hermite
 * polynomial. TryParse leaves the tangents at zero, or sets them to the slope of each stretch when
 * the text begins with "linear"; Parse throws where TryParse returns false.
 */
using System.Globalization;

namespace Skarn.Platform;

/// <summary>
/// A value over time through keys, cubic between them by their tangents; constant before the first and after the last.
/// As text "0:0.8 0.7:1.04 1:1", which comes to rest at each key, or "linear 0:0 1:360", which goes straight from key to key.
/// </summary>
public sealed class Curve(params Curve.Key[] keys) : IParsable<Curve>
{
    public readonly record struct Key(float Time, float Value, float In = 0, float Out = 0);

    public Key[] Keys { get; } = keys;

    public float Length => Keys.Length == 0 ? 0 : Keys[^1].Time;

    public float At(float time)
    {
        if (Keys.Length == 0) return 0;
        if (time <= Keys[0].Time) return Keys[0].Value;
        for (var i = 1; i < Keys.Length; i++)
        {
            // Equal times go on to the next stretch, so of later keys that share a time the last
            // one wins, and length is above zero when dividing.
            if (time >= Keys[i].Time) continue;
            Key from = Keys[i - 1], to = Keys[i];
            float length = to.Time - from.Time, t = (time - from.Time) / length, t2 = t * t, t3 = t2 * t;
            // Tangents are per unit of time, hence the factor length. For "linear 0:0 1:360" at
            // 0.5 the terms are 0 + 45 + 180 - 45 = 180.
            return (2 * t3 - 3 * t2 + 1) * from.Value + (t3 - 2 * t2 + t) * length * from.Out
                + (3 * t2 - 2 * t3) * to.Value + (t3 - t2) * length * to.In;
        }
        return Keys[^1].Value;
    }

    public static bool TryParse(string? text, IFormatProvider? provider, out Curve curve)
    {
        curve = new();
        var words = text?.Split(' ', StringSplitOptions.RemoveEmptyEntries) ?? [];
        var linear = words is ["linear", ..];
        if (linear) words = words[1..];
        if (words.Length == 0) return false;
        var keys = new Key[words.Length];
        for (var i = 0; i < keys.Length; i++)
        {
            // Times may repeat, which makes a jump, but not fall, as At relies on their order.
            if (words[i].Split(':') is not [var time, var value] || !Read(time, out var t) || !Read(value, out var v) || i > 0 && t < keys[i - 1].Time) return false;
            keys[i] = new(t, v);
        }
        for (var i = 1; linear && i < keys.Length; i++)
        {
            // Two keys at one time have no slope; 0 avoids the division by zero.
            var slope = keys[i].Time > keys[i - 1].Time ? (keys[i].Value - keys[i - 1].Value) / (keys[i].Time - keys[i - 1].Time) : 0;
            keys[i - 1] = keys[i - 1] with { Out = slope };
            keys[i] = keys[i] with { In = slope };
        }
        curve = new(keys);
        return true;

        static bool Read(string text, out float value) => float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out value);
    }

    public static Curve Parse(string text, IFormatProvider? provider) =>
        TryParse(text, provider, out var curve) ? curve : throw new FormatException($"'{text}' is no curve: write 0:0 0.5:1 1:0");
}
