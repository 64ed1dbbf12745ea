namespace Skarn.ContentBuilder;

enum Wave { Sine, Tri, Saw, Square, Noise }

/// <summary>One wave of an instrument with its own way to swell, fade, bend and darken. Times are seconds.</summary>
sealed record Layer(Wave Wave)
{
    /// <summary>Pitch and filter move once in so many samples.</summary>
    const int Control = 16;
    /// <summary>Fading by 60 decibels.</summary>
    const float Fall = 6.9f;
    const float VibratoRate = 5.5f, VibratoDelay = 0.25f;

    /// <summary>After the beginning of the note.</summary>
    public float At { get; init; }
    public float Level { get; init; } = 1;
    /// <summary>Pitch as a multiple of the note's; <see cref="Hz"/>, when given, for every note.</summary>
    public float Ratio { get; init; } = 1;
    public float Hz { get; init; }

    public float Attack { get; init; } = 0.002f;
    public float Decay { get; init; } = 0.5f;
    /// <summary>Above 0 it sounds until the note ends, and fades in <see cref="Release"/>.</summary>
    public float Sustain { get; init; }
    public float Release { get; init; } = 0.1f;

    /// <summary>Begins so many semitones off and glides home in the time.</summary>
    public (float Semitones, float Time) Bend { get; init; }
    /// <summary>In semitones; long notes only.</summary>
    public float Vibrato { get; init; }
    /// <summary>A second sine of this ratio shakes the phase: bells, mallets, electric pianos.</summary>
    public (float Ratio, float Depth, float Decay) Shake { get; init; }
    /// <summary>So many players who are never quite in tune, spread between both ears.</summary>
    public int Players { get; init; } = 1;
    public float Detune { get; init; } = 0.08f;

    public Cut? Low { get; init; }
    public Cut? High { get; init; }
    public float Drive { get; init; }

    public Tape Play(float note, float length)
    {
        var left = Render(note, length, ear: 0);
        return new(left, Players > 1 ? Render(note, length, ear: 1) : left);
    }

    float[] Render(float note, float length, int ear)
    {
        var end = Sustain > 0 ? MathF.Max(length, Attack) + Release : Attack + Decay;
        var first = (int)(At * SoundClip.Rate);
        var samples = new float[first + (int)(end * SoundClip.Rate)];
        var random = new Random(ear);
        var turns = new double[Players];
        var tunes = new float[Players];
        for (var player = 0; player < Players; player++)
        {
            // Both ears hear the same spread, mirrored.
            var off = Players == 1 ? 0 : (2f * player / (Players - 1) - 1) * (ear == 0 ? 1 : -1);
            tunes[player] = MathF.Pow(2, off * Detune / 12);
            turns[player] = Players == 1 ? 0 : random.NextSingle();
        }
        Filter low = new(), high = new();
        float step = 0, shake = 0;
        for (var i = 0; first + i < samples.Length; i++)
        {
            var time = i / (float)SoundClip.Rate;
            if (i % Control == 0)
            {
                step = (Hz > 0 ? Hz : note * Ratio) * MathF.Pow(2, Offset(time) / 12) / SoundClip.Rate;
                shake = Shake.Depth * Fading(time, Shake.Decay);
                if (Low is not null) low.Tune(Low.At(time, note), Low.Resonance);
                if (High is not null) high.Tune(High.At(time, note), High.Resonance);
            }
            var sum = 0f;
            for (var player = 0; player < Players; player++)
            {
                turns[player] += step * tunes[player];
                sum += Sample(turns[player], step * tunes[player], shake, random);
            }
            sum /= MathF.Sqrt(Players);
            if (Low is not null) sum = low.Run(sum).Low;
            if (High is not null) sum = high.Run(sum).High;
            if (Drive > 0) sum = MathF.Tanh(sum * (1 + Drive)) / MathF.Tanh(1 + Drive);
            samples[first + i] = sum * VolumeAt(time, length) * MathF.Min(1, (end - time) * 200);
        }
        return samples;
    }

    float VolumeAt(float time, float length)
    {
        if (time < Attack) return Level * time / Attack;
        var volume = Level * (Sustain + (1 - Sustain) * Fading(time - Attack, Decay));
        return Sustain > 0 && time > length ? volume * Fading(time - length, Release) : volume;
    }

    static float Fading(float time, float whole) => MathF.Exp(-Fall * time / MathF.Max(whole, 0.001f));

    float Offset(float time)
    {
        var offset = Bend.Time > 0 ? Bend.Semitones * MathF.Exp(-3 * time / Bend.Time) : 0;
        if (Vibrato > 0 && time > VibratoDelay)
            offset += Vibrato * MathF.Min(1, (time - VibratoDelay) * 4) * MathF.Sin(time * VibratoRate * MathF.Tau);
        return offset;
    }

    float Sample(double turns, float step, float shake, Random random)
    {
        var phase = Fraction(turns);
        return Wave switch
        {
            Wave.Sine when shake > 0 => MathF.Sin(MathF.Tau * phase + shake * MathF.Sin(MathF.Tau * Fraction(turns * Shake.Ratio))),
            Wave.Sine => MathF.Sin(MathF.Tau * phase),
            Wave.Tri => 1 - 4 * MathF.Abs(Fraction(turns + 0.25) - 0.5f),
            Wave.Saw => 2 * phase - 1 - Edge(phase, step),
            Wave.Square => (phase < 0.5f ? 1 : -1) + Edge(phase, step) - Edge((phase + 0.5f) % 1, step),
            _ => random.NextSingle() * 2 - 1,
        };
    }

    static float Fraction(double turns) => (float)(turns - Math.Floor(turns));

    /// <summary>Rounds the leap of a wave, which else would ring with tones that are not its own.</summary>
    static float Edge(float phase, float step)
    {
        if (phase < step && phase / step is var after) return after + after - after * after - 1;
        if (phase > 1 - step && (phase - 1) / step is var before) return before * before + before + before + 1;
        return 0;
    }
}

/// <summary>Where a filter cuts: it goes from the first frequency to the second in the time. Up to 100 they are multiples of the note.</summary>
sealed record Cut(float From, float To, float Time, float Resonance)
{
    public float At(float time, float note)
    {
        var cut = Time > 0 ? To * MathF.Pow(From / To, MathF.Exp(-3 * time / Time)) : To;
        return cut > 100 ? cut : cut * note;
    }
}
