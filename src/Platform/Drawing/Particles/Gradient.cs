/*
 * Finds a colour by walking a list of timed stops and blending between the two around the asked
 * time. The text form is split at spaces, each piece becoming one stop; stops stay in the order
 * written and At relies on rising times, since nothing sorts them.
 */
using System.Globalization;

namespace Skarn.Platform;

/// <summary>Colours over time (0 to 1). As text: one colour, or "0:#FFFFFF 1:#FF8A1F00".</summary>
public sealed class Gradient(params (float Time, Color Color)[] stops) : IParsable<Gradient>
{
    public static readonly Gradient White = new((0, Color.White));

    public static implicit operator Gradient(Color color) => new((0, color));

    public Color At(float time)
    {
        // Before the first stop its colour holds, so a single stop answers here or at the end with
        // the same colour.
        if (time <= stops[0].Time) return stops[0].Color;
        for (var i = 1; i < stops.Length; i++)
        {
            if (time > stops[i].Time) continue;
            var (from, to) = (stops[i - 1], stops[i]);
            // With stops at 0.2 and 0.6, time 0.3 gives a share of 0.25. The test keeps the
            // division from a zero or negative span.
            return Color.Lerp(from.Color, to.Color, to.Time > from.Time ? (time - from.Time) / (to.Time - from.Time) : 1);
        }
        return stops[^1].Color;
    }

    public static bool TryParse(string? text, IFormatProvider? provider, out Gradient gradient)
    {
        gradient = White;
        var parts = text?.Split(' ', StringSplitOptions.RemoveEmptyEntries) ?? [];
        if (parts.Length == 0) return false;
        var stops = new (float, Color)[parts.Length];
        for (var i = 0; i < parts.Length; i++)
        {
            var colon = parts[i].IndexOf(':');
            var time = 0f;
            // Without a colon the index is -1: time stays 0 and the slice from colon + 1 is the
            // whole piece.
            if (colon >= 0 && !float.TryParse(parts[i].AsSpan(0, colon), NumberStyles.Float, CultureInfo.InvariantCulture, out time)) return false;
            if (!Color.TryParse(parts[i].AsSpan(colon + 1), out var color)) return false;
            stops[i] = (time, color);
        }
        gradient = new(stops);
        return true;
    }

    public static Gradient Parse(string text, IFormatProvider? provider) =>
        TryParse(text, provider, out var gradient) ? gradient : throw new FormatException($"'{text}' is no gradient: write #RRGGBB or 0:#RRGGBB 1:#RRGGBB");
}
