/*
 * Tests of music, button sounds and volumes that measure what comes out of the sound output. The
 * constructor offers two pieces and a click as bundles, each a clip of constant height, so the sum
 * heard tells which clips play and how far a fade has come. Clips load while the client steps, so
 * a test calls Play or taps, waits for the clip and then listens with Hear. Hear moves the game
 * and the sound on together, and what it returns is the level at the end of that time.
 */
using Skarn.Platform;

namespace Skarn.Client.Tests;

/// <summary>Pieces are clips that stand still at one height, so that one can hear which of them plays, and how loud.</summary>
public sealed class MusicTests : IDisposable
{
    readonly TestClient _client = new();

    public MusicTests()
    {
        // The bundle's path is in lower case while the piece inside keeps its own spelling, so
        // "Calm" has to be found in "musics/calm".
        foreach (var (key, height) in (ReadOnlySpan<(string, char)>)[("Calm", '\x10'), ("wild", '\x20')])
            _client.AddBundle("musics/" + key.ToLowerInvariant(), (key, nameof(SoundClip), Clip(height)));
        _client.AddBundle("uiaudios/click", ("click", nameof(SoundClip), Clip('\x08')));
        SoundOutput.Current.HasDevice = true;
    }

    public void Dispose() => _client.Dispose();

    /// <summary>One channel, then ten seconds of samples of 0x0101 times the height.</summary>
    static string Clip(char height) => "\x01\0" + new string(height, 10 * SoundClip.Rate * 2);

    /// <summary>In parts of the height of a clip of 1.</summary>
    int Hear(float seconds = 0.1f)
    {
        // Holds 20 ms: a fiftieth of the rate in frames, with two values to a frame.
        var heard = new float[SoundClip.Rate / 50 * 2];
        // The margin of 0.001 keeps rounding from adding a turn: 0.1 s gives five turns, at 0,
        // 0.02, 0.04, 0.06 and 0.08.
        for (var time = 0f; time < seconds - 0.001f; time += 0.02f)
        {
            _client.Step();
            SoundOutput.Current.Read(heard);
        }
        // Takes the last value alone, so a fade is measured where it stands now. A full clip of
        // height 16 has samples of 16 * 0x0101 and gives 16.
        return (int)MathF.Round(heard[^1] * short.MaxValue / 0x0101);
    }

    /// <summary>
    /// Play returns before its piece has loaded. A fade measured without this wait would begin at
    /// an unknown time.
    /// </summary>
    void WaitFor(string piece) => _client.StepUntil(() => MusicManager.current.GetClip(piece) != null);

    [Fact]
    public void A_new_piece_fades_in_while_the_former_one_fades_out()
    {
        MusicManager.current.Play("Calm", 1, loop: true);
        WaitFor("Calm");
        // At a rate of 1 a fade takes one second, so half a second brings about half of 16. The
        // range allows for one step more or less.
        Assert.InRange(Hear(0.5f), 7, 9);
        // It goes round and round.
        Assert.Equal(16, Hear(12));

        MusicManager.current.Play("wild", 1, loop: true);
        WaitFor("wild");
        // Halfway, 8 is left of "Calm" and 16 has come of "wild", 24 together.
        Assert.InRange(Hear(0.5f), 23, 25);
        Assert.Equal(32, Hear(1));

        MusicManager.current.Play("unknown", 1, loop: true);
        // A piece that does not exist still sends the former one away. The fade has begun once
        // less than 32 is heard, and 1.1 s more are enough for its one second.
        _client.StepUntil(() => Hear() < 32);
        Assert.Equal(0, Hear(1.1f));
    }

    [Fact]
    public void The_last_piece_that_was_asked_for_plays_though_a_slower_one_arrives_after_it()
    {
        // At a rate of 100 a fade is over within a single reading, so the level shows plainly
        // which piece has won.
        MusicManager.current.Play("wild", 100, loop: true);
        WaitFor("wild");
        MusicManager.current.Play("Calm", 100, loop: true);
        MusicManager.current.Play("wild", 100, loop: true);
        // "Calm" arrives when "wild" has been asked for again. Had it taken over on arrival, 16
        // would be heard instead of 32.
        WaitFor("Calm");
        Assert.Equal(32, Hear(0.2f));
    }

    [Fact]
    public void Presses_sound_over_each_other_as_soon_as_the_sound_is_there()
    {
        var button = WindowDatabase.CreateRectTransform("Button", 0, null).Node;
        button.Add<Image>();
        button.Add(new UIAudioOnClick { key = "click" });
        _client.Tap(button);
        // The tap came before its sound was loaded. It is not lost, and sounds when the clip is
        // there.
        _client.StepUntil(() => UIAudioManager.current.GetClip("click") != null);
        Assert.Equal(8, Hear());
        _client.Tap(button);
        // The first click lasts ten seconds and still sounds, so the second adds its 8 to it.
        Assert.Equal(16, Hear());
    }

    [Fact]
    public void A_scene_can_begin_its_music_late()
    {
        new Node("Music").Add(new MusicBehaviour { clipKey = "wild", crossFadeRate = 100, startDelay = 1 });
        // The two steps lie on either side of the delay of one second, at 0.9 and 1.1.
        _client.Step(0.9f);
        Assert.Null(Find<MusicManager>());
        _client.Step(0.2f);
        Assert.NotNull(Find<MusicManager>());

        // Asks the game loop and not MusicManager.current, so that the question depends only on
        // what the scene holds.
        static T? Find<T>() where T : class => GameLoop.Current.Find<T>();
    }

    /// <summary>As players hear them: from -10 to 20 decibels in whole steps, and nothing at all at zero.</summary>
    [Theory]
    [InlineData(-1, -80)]
    [InlineData(0, -80)]
    [InlineData(0.02f, -10)]
    [InlineData(0.034f, -9)]
    [InlineData(0.3f, -1)]
    [InlineData(0.7f, 11)]
    [InlineData(1.5f, 20)]
    public void Volumes_become_decibels(float volume, int decibels) => Assert.Equal(decibels, AudioMixerManager.GetVolumeFromRatio(volume));
}
