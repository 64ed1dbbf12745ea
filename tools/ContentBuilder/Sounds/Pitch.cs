namespace Skarn.ContentBuilder;

/// <summary>Tones are counted in semitones from c0.</summary>
static class Pitch
{
    const string Letters = "c d ef g a b";

    /// <summary>From names such as a4, f#5 or bb3.</summary>
    public static int? Read(string name)
    {
        var shift = name is [_, '#', _] ? 1 : name is [_, 'b', _] ? -1 : 0;
        if (name.Length != (shift == 0 ? 2 : 3) || name[0] == ' ' || Letters.IndexOf(name[0]) is not (>= 0 and var step) || !char.IsAsciiDigit(name[^1])) return null;
        return step + shift + (name[^1] - '0') * 12;
    }

    public static float ToHz(int pitch) => 440 * MathF.Pow(2, (pitch - 57) / 12f);
}
