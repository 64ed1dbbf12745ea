/*
 * Mixes the notes of a song into one finished clip. Play lays each note, as its instrument renders
 * it, on a dry tape and, where the instrument asks for it, on two more that feed the echo and the
 * hall. The echo is worked out first, since its answer goes into the hall as well. Finish then
 * sets the loudness and makes 16-bit samples. Notes and Beats must be filled before Play, which
 * sizes its tapes by Beats.
 */
namespace Skarn.ContentBuilder;

/// <summary>All notes of a sound, and how they are played together.</summary>
sealed class Song
{
    /// <summary>What rings on after the last note.</summary>
    const float Tail = 4;
    const float UsualLoudness = 0.3f, HighestPeak = 1.2f, Knee = 0.7f;
    const float EchoFades = 0.38f;

    public float Tempo { get; init; } = 120;
    /// <summary>How much later the second half of each beat comes, as a part of that half.</summary>
    public float Swing { get; init; }
    /// <summary>Players are never quite even.</summary>
    public float Looseness { get; init; }
    /// <summary>Its end flows into its beginning.</summary>
    public bool Loop { get; init; }
    public bool Wide { get; init; }
    public float Volume { get; init; } = 1;
    /// <summary>Seconds in which the room falls silent.</summary>
    public float Room { get; init; } = 1;
    /// <summary>In beats.</summary>
    public float Echo { get; init; } = 0.75f;

    public List<Note> Notes { get; } = [];
    public float Beats { get; set; }

    public SoundClip Play()
    {
        var length = ToSamples(Beats);
        Tape all = new(length + (int)(Tail * SoundClip.Rate)), room = new(all.Length), echo = new(all.Length);
        // The fixed seed lets a song come out the same each time. Each note draws twice, for start
        // and volume, so moving one in the list changes the looseness of others.
        var random = new Random(1);
        foreach (var note in Notes)
        {
            var instrument = note.Instrument;
            var start = ToSamples(note.Start) + (int)(random.NextSingle() * Looseness * 0.03f * SoundClip.Rate);
            // Both ends are swung before they are subtracted, so a note's length follows the swing
            // too.
            var played = instrument.Play(Pitch.ToHz(note.Pitch), (ToSamples(note.Start + note.Length) - ToSamples(note.Start)) / (float)SoundClip.Rate);
            var volume = note.Volume * instrument.Volume * (1 - random.NextSingle() * Looseness);
            float left = volume * MathF.Min(1, 1 - instrument.Pan), right = volume * MathF.Min(1, 1 + instrument.Pan);
            all.Add(played, start, left, right);
            if (instrument.Room > 0) room.Add(played, start, left * instrument.Room, right * instrument.Room);
            if (instrument.Echo > 0) echo.Add(played, start, left * instrument.Echo, right * instrument.Echo);
        }
        if (Notes.Exists(static note => note.Instrument.Echo > 0))
        {
            var answer = Repeat(echo, ToSamples(Echo));
            all.Add(answer, 0, 1, 1);
            room.Add(answer, 0, 0.3f, 0.3f);
        }
        if (Notes.Exists(static note => note.Instrument.Room > 0)) all.Add(Hall.Answer(room, Room), 0, 1, 1);
        return Finish(Loop ? all.Cut(length, loop: true) : all);
    }

    /// <summary>
    /// Whole beats stay put and what lies between them moves: with a Swing of 0.2, beat 2.25
    /// becomes 2.3 and 2.5 becomes 2.6, which at tempo 120 is 1.3 seconds.
    /// </summary>
    int ToSamples(float beat)
    {
        var whole = MathF.Floor(beat);
        var part = beat - whole;
        part = part < 0.5f ? part * (1 + Swing) : 1 - (1 - part) * (1 - Swing);
        return (int)((whole + part) * 60 / Tempo * SoundClip.Rate);
    }

    /// <summary>From ear to ear, softer each time.</summary>
    static Tape Repeat(Tape heard, int delay)
    {
        var echo = new Tape(heard.Length);
        // Runs forward, since each sample reads echoes written one delay earlier. A beat on the
        // left returns on the right at 0.38, then on the left at about 0.14.
        for (var i = delay; i < heard.Length; i++)
        {
            echo.Left[i] = (heard.Right[i - delay] + echo.Right[i - delay]) * EchoFades;
            echo.Right[i] = (heard.Left[i - delay] + echo.Left[i - delay]) * EchoFades;
        }
        return echo;
    }

    /// <summary>As loud as all others, without a peak that would be cut off.</summary>
    SoundClip Finish(Tape tape)
    {
        var peak = MathF.Max(tape.Left.Max(MathF.Abs), tape.Right.Max(MathF.Abs));
        var gain = MathF.Min(UsualLoudness / Loudness.Of(tape), HighestPeak / peak) * Volume;
        var end = tape.Length;
        // A loop keeps its exact length, or its end would not meet its beginning in time.
        if (!Loop)
            while (end > 1 && MathF.Abs(tape.Left[end - 1]) + MathF.Abs(tape.Right[end - 1]) < peak * 0.003f) end--;
        var channels = Wide ? 2 : 1;
        var samples = new short[end * channels];
        for (var i = 0; i < end; i++)
        {
            float left = tape.Left[i] * gain, right = tape.Right[i] * gain;
            samples[i * channels] = ToSample(Wide ? left : (left + right) / 2);
            if (Wide) samples[i * 2 + 1] = ToSample(right);
        }
        return new(channels, samples);
    }

    /// <summary>
    /// Up to Knee nothing changes; above it the height nears 1 without passing it, so the cast
    /// cannot overflow. A peak of 1.2 becomes about 0.98.
    /// </summary>
    static short ToSample(float value)
    {
        var height = MathF.Abs(value);
        if (height > Knee) height = Knee + (1 - Knee) * MathF.Tanh((height - Knee) / (1 - Knee));
        return (short)(MathF.CopySign(height, value) * short.MaxValue);
    }
}
