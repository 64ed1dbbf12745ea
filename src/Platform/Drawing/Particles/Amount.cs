using System.Globalization;

namespace Skarn.Platform;

/// <summary>
/// A number that can depend on time (0 to 1) or chance. As text: "10", "8~12" for anything between, "0:0 0.3:1 1:0" for a
/// curve through these points.
/// </summary>
public readonly struct Amount : IParsable<Amount>
{
    readonly float _low, _high;
    readonly Curve? _curve;

    public Amount(float value) => _low = _high = value;
    public Amount(float low, float high) => (_low, _high) = (low, high);
    public Amount(Curve curve) => _curve = curve;

    public static implicit operator Amount(float value) => new(value);

    /// <summary>Chance from 0 to 1 chooses within the range.</summary>
    public float At(float time, float chance = 0.5f) => _curve?.At(time) ?? float.Lerp(_low, _high, chance);

    /// <summary>The value when it is always the same.</summary>
    public float Constant => At(0);

    public static bool TryParse(string? text, IFormatProvider? provider, out Amount amount)
    {
        amount = default;
        if (text is null) return false;
        if (text.Contains(':'))
        {
            if (!Curve.TryParse("linear " + text, provider, out var curve)) return false;
            amount = new(curve);
            return true;
        }
        var range = text.Split('~');
        if (range.Length > 2 || !Read(range[0], out var low) || !Read(range[^1], out var high)) return false;
        amount = new(low, high);
        return true;
    }

    static bool Read(string text, out float value) => float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out value);

    public static Amount Parse(string text, IFormatProvider? provider) =>
        TryParse(text, provider, out var amount) ? amount : throw new FormatException($"'{text}' is no amount: write 10, 8~12 or 0:0 1:5");
}
