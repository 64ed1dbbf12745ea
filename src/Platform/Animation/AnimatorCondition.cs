using System.Globalization;

namespace Skarn.Platform;

/// <summary>
/// What must be true of an animator's parameters. As text, all parted by semicolons: "Jump" for a switch, "Speed &gt; 0.1",
/// "AiState = 2", each with "!" before it for the opposite.
/// </summary>
readonly record struct AnimatorCondition(string Parameter, char Operation, double Value, bool Negated) : IParsable<AnimatorCondition>
{
    const char IsOn = ' ';

    public bool Holds(double value) => Negated != Operation switch
    {
        '>' => value > Value,
        '=' => value == Value,
        _ => value != 0,
    };

    public static bool TryParse(string? text, IFormatProvider? provider, out AnimatorCondition condition)
    {
        condition = default;
        if (string.IsNullOrWhiteSpace(text)) return false;
        var negated = text.StartsWith('!');
        if (negated) text = text[1..];
        var operation = text.IndexOfAny(['>', '=']);
        if (operation < 0)
        {
            condition = new(text.Trim(), IsOn, 0, negated);
            return true;
        }
        if (!double.TryParse(text.AsSpan(operation + 1), NumberStyles.Float, CultureInfo.InvariantCulture, out var value)) return false;
        condition = new(text[..operation].Trim(), text[operation], value, negated);
        return true;
    }

    public static AnimatorCondition Parse(string text, IFormatProvider? provider) =>
        TryParse(text, provider, out var condition) ? condition : throw new FormatException($"'{text}' is no condition: write Jump, Speed > 0.1 or !AiState = 2");
}
