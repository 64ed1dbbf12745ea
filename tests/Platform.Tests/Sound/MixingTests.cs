/*
 * Measures volumes by playing clips of one constant value, so that a single output sample shows
 * the product of all volumes in force. Hear attaches a device, then steps the loop and reads as
 * much sound as a frame lasts, which keeps game time and sound time together. Tests that never
 * call it run without a device, where the sounds pass with game time alone. A steady clip at full
 * volume reads 0.5.
 */
using System.Numerics;

namespace Skarn.Platform.Tests;

public sealed class MixingTests : IDisposable
{
    readonly TestLoop _loop = new();

    public void Dispose() => _loop.Dispose();

    /// <summary>A clip that stands still at half the highest value, so that volumes can be read from it.</summary>
    static SoundClip Steady(float seconds = 10) => new(1, [.. Enumerable.Repeat((short)16384, (int)(seconds * SoundClip.Rate))]);

    static SoundSource Source(SoundClip? clip) => new Node("source").Add(new SoundSource { Clip = clip });

    /// <summary>What a device gets at the end of some frames.</summary>
    (float Left, float Right) Hear(int frames = 5)
    {
        SoundOutput.Current.HasDevice = true;
        // Room for one frame of 0.02 seconds, with left and right taking turns.
        var heard = new float[(int)(0.02f * SoundClip.Rate) * 2];
        for (var i = 0; i < frames; i++)
        {
            _loop.Step();
            SoundOutput.Current.Read(heard);
        }
        // Only the last pair counts, so changes of volume have the earlier frames to settle.
        // Rounding to three places hides float noise.
        return (MathF.Round(heard[^2], 3), MathF.Round(heard[^1], 3));
    }

    [Fact]
    public void Without_a_device_sounds_end_in_game_time()
    {
        var source = Source(Steady(0.1f));
        source.PlayDelayed(0.1f);
        // The delay and the clip take 0.1 seconds each, which is 5 + 5 frames of 0.02.
        Assert.Equal(10, FramesUntilSilent(source));

        source.Loop = true;
        source.Play();
        _loop.Step(100);
        Assert.True(source.IsPlaying);
        source.Stop();
        Assert.False(source.IsPlaying);

        source.Clip = null;
        source.Play();
        Assert.False(source.IsPlaying);
    }

    /// <summary>
    /// The source must be playing a clip that ends, as a looping one would keep this running
    /// forever. The one frame that only finds out about the end is taken off again.
    /// </summary>
    int FramesUntilSilent(SoundSource source)
    {
        var frames = 0;
        // The mix tells the end when it is asked for more.
        for (; source.IsPlaying; frames++) _loop.Step();
        return frames - 1;
    }

    [Fact]
    public void One_shots_sound_over_the_clip_and_many_at_once_are_turned_down_together()
    {
        var source = Source(Steady());
        source.Volume = 0.5f;
        source.Play();
        Assert.Equal((0.25f, 0.25f), Hear());

        source.PlayOnce(Steady(0.05f));
        // The one-shot also gets the source's volume, so 0.25 + 0.25 = 0.5. It lasts two and a
        // half frames: one frame still hears it, and five more do not.
        Assert.Equal(0.5f, Hear(1).Left);
        Assert.Equal(0.25f, Hear().Left);

        for (var i = 0; i < 20; i++) source.PlayOnce(Steady());
        // Unlimited, the clip and twenty one-shots would add up to 21 * 0.25 = 5.25. The mix is
        // held at 0.95.
        Assert.Equal(0.95f, Hear().Left);

        // Played anew, the clip takes the place of its former playing.
        source.Stop();
        source.Play();
        source.Play();
        // After these 4 seconds the one-shots of 10 seconds would still sound, so Stop has ended
        // them too. Two playings of the clip at once would give 0.5.
        Assert.Equal(0.25f, Hear(200).Left);
    }

    [Fact]
    public void A_source_plays_when_it_is_switched_on_and_falls_silent_when_it_is_switched_off()
    {
        var source = new Node(active: false).Add(new SoundSource { Clip = Steady(), PlayOnWake = true });
        // On an inactive node this has no effect. The sound heard further down comes from
        // PlayOnWake.
        source.Play();
        Assert.Equal(0, Hear().Left);

        source.Node.Active = true;
        Assert.Equal(0.5f, Hear().Left);

        source.Node.Destroy();
        Assert.Equal(0, Hear().Left);
    }

    [Fact]
    public void A_minimised_game_is_silent()
    {
        Source(Steady()).Play();
        Application.TellPaused(true);
        Assert.Equal(0, Hear(50).Left);
        Application.TellPaused(false);
        Assert.Equal(0.5f, Hear(50).Left);
    }

    [Fact]
    public void The_mixer_rules_groups_and_all_below_them()
    {
        var bundles = new TestBundles();
        var mixer = bundles.Open("audiomixer", ("audiomixer", nameof(SoundMixer), """
            {
              "groups": [{ "path": "SFX", "parameter": "SFXVolume", "parameterShare": 0.5 }, { "path": "SFX/UI", "volume": -6.0206 }],
              "snapshots": [{ "name": "Normal" }, { "name": "Loading", "volumes": { "SFX/UI": -12.0412 } }]
            }
            """)).Take<SoundMixer>("audiomixer")!;
        Assert.Empty(bundles.Errors);
        Assert.Null(mixer.FindGroup("Music/BGM"));

        var source = Source(Steady());
        source.Output = mixer.FindGroup("SFX/UI");
        source.Play();
        // -6.0206 decibels halve a volume, so 0.5 becomes 0.25.
        Assert.Equal(0.25f, Hear().Left);

        // The group takes half of the parameter: -12.0412 * 0.5 = -6.0206 decibels, which halves
        // the volume again. The next call names a parameter that the mixer lacks, and it changes
        // nothing.
        mixer.SetFloat("SFXVolume", -12.0412f);
        mixer.SetFloat("MusicVolume", -80);
        Assert.Equal(0.125f, Hear().Left);

        mixer.TransitionTo("Loading", 1);
        mixer.TransitionTo("Nowhere", 0);
        // After half a second, half of the snapshot's -12.0412 decibels is added to the group's
        // own volume, so 0.125 becomes 0.0625. At the end it is 0.03125. The unknown snapshot did
        // not disturb the transition.
        Assert.Equal(0.063f, Hear(25).Left, 0.002f);
        Assert.Equal(0.031f, Hear(30).Left);

        mixer.TransitionTo("Normal", 0);
        mixer.SetFloat("SFXVolume", -80);
        // Half of -80 decibels would still leave about 0.0025, so a parameter at -80 means silence
        // whatever its share.
        Assert.Equal(0, Hear().Left);
    }

    [Theory]
    [InlineData(0, 0, 0.5f, 0.5f)]
    [InlineData(0, 200, 0.25f, 0.25f)]      // half the way to silence
    [InlineData(0, 400, 0, 0)]
    [InlineData(100, 0, 0.15f, 0.5f)]       // to the right
    [InlineData(-50, 0, 0.5f, 0.325f)]      // so near that both ears hear it well
    public void A_sound_with_a_place_is_heard_from_there(float x, float z, float left, float right)
    {
        var listener = new Node().Add<SoundListener>();
        // Away from the origin, so that only the distance between the two can give the right
        // result.
        listener.Node.Position = new(1000, 0, 0);
        var source = Source(Steady());
        (source.SpatialBlend, source.MinDistance, source.MaxDistance) = (1, 100, 300);
        source.Node.Position = new Vector3(1000 + x, 0, z);
        source.Play();
        // Volume falls evenly from 100 to 300 units. To the side, the far ear keeps 0.3 at 100
        // units and 0.65 at 50, hence 0.5 * 0.65 = 0.325.
        Assert.Equal((left, right), Hear());

        listener.Enabled = false;
        // With no listener switched on, the place no longer matters and both ears get the full
        // clip.
        Assert.Equal((0.5f, 0.5f), Hear());
    }
}
