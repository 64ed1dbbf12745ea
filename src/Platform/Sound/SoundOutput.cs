namespace Skarn.Platform;

/// <summary>Mixes all that sounds. A device asks for it from a thread of its own; without one, sounds pass unheard in game time.</summary>
public sealed class SoundOutput
{
    const float Scale = 1f / -short.MinValue;
    /// <summary>Many sounds at once are turned down together, and come back in a fifth of a second.</summary>
    const float Ceiling = 0.95f, Release = 0.9998f;
    const float MuteGlide = 0.002f;

    readonly Lock _lock = new();
    readonly List<Voice> _voices = [];
    float[] _unheard = [];
    float _peak, _volume = 1;

    public static SoundOutput Current => GameLoop.Current.Sound;

    /// <summary>A device calls <see cref="Read"/>.</summary>
    public bool HasDevice { get; set; }

    /// <summary>The one that came first hears.</summary>
    internal List<SoundListener> Listeners { get; } = [];

    internal void Start(Voice voice)
    {
        lock (_lock) _voices.Add(voice);
    }

    internal void Step(float seconds)
    {
        if (HasDevice) return;
        var length = (int)(seconds * SoundClip.Rate) * 2;
        if (_unheard.Length < length) _unheard = new float[length];
        Read(_unheard.AsSpan(0, length));
    }

    /// <summary>The next samples, left and right in turn, from -1 to 1. Safe on any thread.</summary>
    public void Read(Span<float> stereo)
    {
        stereo.Clear();
        lock (_lock)
        {
            foreach (var voice in _voices) voice.AddTo(stereo);
            _voices.RemoveAll(static voice => voice.Ended);
        }
        // A minimised game is silent.
        var volume = Application.IsPaused ? 0 : 1;
        for (var i = 0; i < stereo.Length; i += 2)
        {
            _volume += (volume - _volume) * MuteGlide;
            float left = stereo[i] * Scale, right = stereo[i + 1] * Scale;
            _peak = MathF.Max(_peak * Release, MathF.Max(MathF.Abs(left), MathF.Abs(right)));
            var gain = _volume * MathF.Min(1, Ceiling / _peak);
            stereo[i] = left * gain;
            stereo[i + 1] = right * gain;
        }
    }
}
