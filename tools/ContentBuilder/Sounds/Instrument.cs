namespace Skarn.ContentBuilder;

/// <summary>Waves that sound together, and where they stand in the room.</summary>
sealed class Instrument
{
    readonly Dictionary<(float, float), Tape> _played = [];

    public List<Layer> Layers { get; } = [];
    public float Volume { get; init; } = 1;
    /// <summary>From -1, left, to 1.</summary>
    public float Pan { get; init; }
    /// <summary>How much of it the walls and the echo give back.</summary>
    public float Room { get; init; }
    public float Echo { get; init; }

    public Tape Play(float hz, float length)
    {
        // Only what is held sounds differently when it is longer.
        if (!Layers.Exists(static layer => layer.Sustain > 0)) length = 0;
        if (_played.TryGetValue((hz, length), out var played)) return played;
        var waves = Layers.ConvertAll(layer => layer.Play(hz, length));
        var tape = new Tape(waves.Max(static wave => wave.Length));
        foreach (var wave in waves) tape.Add(wave, 0, 1, 1);
        return _played[(hz, length)] = tape;
    }
}
