/*
 * Builds songs from their text form with the real content builder and examines the samples that
 * come out. Build writes the text into a temporary content folder and returns the errors, while
 * Play insists that there are none and loads the finished clip from the bundle. Tones then turns a
 * clip into a row of pitches that can be compared with the notes.
 */
using Skarn.ContentBuilder;

namespace Skarn.Platform.Tests;

public sealed class SongTests : IDisposable
{
    /// <summary>
    /// Its sound dies away within a step of a tenth of a second, so each note is followed by
    /// measurable silence, even when it is held.
    /// </summary>
    const string Beep = "instrument beep\n  sine decay=.05\n";

    readonly string _folder = Directory.CreateTempSubdirectory("skarn-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    IReadOnlyList<ContentError> Build(string text)
    {
        var folder = Directory.CreateDirectory(Path.Combine(_folder, "content", "sounds")).FullName;
        File.WriteAllText(Path.Combine(folder, "_beep.sound"), Beep);
        File.WriteAllText(Path.Combine(folder, "song.sound"), text);
        return new Builder(Path.Combine(_folder, "content"), Path.Combine(_folder, "bundles")).Run();
    }

    SoundClip Play(string text)
    {
        Assert.Empty(Build(text));
        return new BundleSet().Open("sounds", File.ReadAllBytes(Path.Combine(_folder, "bundles", "sounds")))!.Take<SoundClip>("song")!;
    }

    /// <summary>For each tenth of a second the tone in hertz; 0 for silence.</summary>
    static int[] Tones(SoundClip clip) => [.. clip.Samples.ToArray().Chunk(SoundClip.Rate / 10).Select(static step =>
    {
        // Only the first quarter of each step is measured, while the beep is still loud enough.
        var part = step[..(SoundClip.Rate / 40)];
        var rises = Enumerable.Range(1, part.Length - 1).Where(i => part[i - 1] < 0 && part[i] >= 0).ToList();
        // A peak below 1000 counts as silence. Otherwise the whole waves between the first and the
        // last rise through zero give the pitch, rounded to tens: F at 349 hertz becomes 350.
        return part.Max(Math.Abs) < 1000 ? 0 : (int)MathF.Round((rises.Count - 1f) * SoundClip.Rate / (rises[^1] - rises[0]) / 10) * 10;
    })];

    [Fact]
    public void Notes_sound_at_their_time_and_pitch()
    {
        // A step is a tenth of a second.
        var clip = Play("""
            sound tempo=150 loop
            use _beep
            order a b a
            section a
              chords Am,F
              beep step=.25  a5 . 1 .
                a5 - . .
            section b
              chords C
              beep step=1 octave=5  5
            """);

        // At tempo 150 a beat lasts 0.4 seconds, so a section of four beats takes 1.6.
        Assert.Equal(3 * 1.6f, clip.Length, 0.001f);
        // A digit picks a tone of the current chord: 1 is 440 over Am and 350 over F, and 5 over C
        // in octave 5 is 780. The beep lines are shorter than their sections and repeat until
        // these are full.
        int[] a = [880, 0, 440, 0, 880, 0, 0, 0, 880, 0, 350, 0, 880, 0, 0, 0], b = [780, 0, 0, 0];
        Assert.Equal([.. a, .. b, .. b, .. b, .. b, .. a], Tones(clip));
    }

    [Fact]
    public void What_rings_on_after_a_loop_is_heard_over_its_beginning()
    {
        // The note starts in the last of four seconds and needs 2 more to fade, so its end has to
        // be mixed into the start of the clip.
        var clip = Play("sound tempo=60 loop\ninstrument horn\n  sine sustain=1 attack=.2 release=2\nhorn step=1  . . . a4");

        var samples = clip.Samples;
        var wave = SoundClip.Rate / 440;
        int Height(ReadOnlySpan<short> part) => part.ToArray().Max(Math.Abs);
        Assert.Equal(4, clip.Length);
        // One wave at the start is as loud as one at the end, within 2 percent, and the next check
        // allows no jump at the seam that would be heard as a click.
        Assert.Equal(1, Height(samples[..wave]) / (float)Height(samples[^wave..]), 0.02f);
        Assert.True(Math.Abs(samples[0] - samples[^1]) < Height(samples) / 8);
    }

    /// <summary>
    /// Lines count from 1, and 0 stands for a fault of the song as a whole. Each text has one
    /// fault, which must bring exactly one error.
    /// </summary>
    [Theory]
    [InlineData("use _beep\nbeep h5", 2, "'h5' is no tone")]
    [InlineData("use _beep\nbeep step=1 c5 c5 c5 | c5", 2, "a bar ends after 3 beats")]
    [InlineData("use _beep\nsection a\n  chords Hm", 3, "there is no chord 'Hm'")]
    [InlineData("flute c5", 1, "there is no instrument 'flute'")]
    [InlineData("instrument a\n  sine loudness=3", 2, "'sine' knows no 'loudness'")]
    [InlineData("sound wide", 0, "there is nothing to hear")]
    public void A_wrong_note_is_told_with_its_line(string text, int line, string message)
    {
        var error = Assert.Single(Build(text));

        Assert.Equal(("song.sound", line), (Path.GetFileName(error.Place), error.Line));
        Assert.Contains(message, error.Message);
    }
}
