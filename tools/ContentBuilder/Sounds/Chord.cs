namespace Skarn.ContentBuilder;

/// <summary>A chord by its name, such as Am7: its root, the scale above it and which steps of that are struck together.</summary>
sealed record Chord(int Root, int[] Scale, int[] Struck)
{
    static readonly int[] Major = [0, 2, 4, 5, 7, 9, 11], Minor = [0, 2, 3, 5, 7, 9, 10], Seventh = [0, 2, 4, 5, 7, 9, 10];

    static readonly Dictionary<string, (int[] Scale, int[] Struck)> Kinds = new()
    {
        [""] = (Major, [1, 3, 5]),
        ["6"] = (Major, [1, 3, 5, 6]),
        ["maj7"] = (Major, [1, 3, 5, 7]),
        ["add9"] = (Major, [1, 2, 3, 5]),
        ["m"] = (Minor, [1, 3, 5]),
        ["m7"] = (Minor, [1, 3, 5, 7]),
        ["m9"] = (Minor, [2, 3, 5, 7]),
        ["7"] = (Seventh, [1, 3, 5, 7]),
        ["sus4"] = (Seventh, [1, 4, 5]),
    };

    public static Chord? Read(string name)
    {
        var length = name is [_, '#' or 'b', ..] ? 2 : Math.Min(1, name.Length);
        if (Pitch.Read(name[..length].ToLowerInvariant() + "0") is not { } root || !Kinds.TryGetValue(name[length..], out var kind)) return null;
        return new(root, kind.Scale, kind.Struck);
    }

    /// <summary>A step of its scale: 1 is the root, 8 the root an octave higher.</summary>
    public int Step(int step, int octave) => Root + octave * 12 + (step - 1) / 7 * 12 + Scale[(step - 1) % 7];

    /// <summary>All its tones within one octave, so that a row of chords moves as little as it can.</summary>
    public int[] Strike(int octave) => Array.ConvertAll(Struck, step => (Root + Scale[step - 1]) % 12 + octave * 12);
}
