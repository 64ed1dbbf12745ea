using System.Numerics;

namespace Skarn.Platform;

/// <summary>Plays clips, everywhere alike or from the place of its node. It falls silent when it is switched off.</summary>
public sealed class SoundSource : Component
{
    /// <summary>What the far ear still hears of a sound from the side.</summary>
    const float FarEar = 0.3f;

    readonly List<Voice> _voices = [];
    Voice? _main;

    public SoundClip? Clip { get; set; }
    public float Volume { get; set; } = 1;
    public bool Loop { get; set; }
    /// <summary>Plays whenever it is switched on.</summary>
    public bool PlayOnWake { get; set; }
    /// <summary>Whose volume governs it; none for always full.</summary>
    public SoundGroup? Output { get; set; }

    /// <summary>From 0, heard everywhere alike, to 1, heard from its place.</summary>
    public float SpatialBlend { get; set; }
    /// <summary>Up to here it keeps its full volume.</summary>
    public float MinDistance { get; set; } = 500;
    /// <summary>From here on it is silent.</summary>
    public float MaxDistance { get; set; } = 2500;

    /// <summary>Also while it waits for a delayed start.</summary>
    public bool IsPlaying => _voices.Exists(static voice => !voice.Ended);

    /// <summary>Plays the clip from its beginning.</summary>
    public void Play() => PlayDelayed(0);

    public void PlayDelayed(float seconds)
    {
        if (_main is not null)
        {
            _main.Stop();
            _voices.Remove(_main);
        }
        _main = Start(Clip, seconds, Loop);
    }

    /// <summary>Plays a clip once, over all that sounds already.</summary>
    public void PlayOnce(SoundClip? clip) => Start(clip, delay: 0, loop: false);

    public void Stop()
    {
        foreach (var voice in _voices) voice.Stop();
        _voices.Clear();
        _main = null;
    }

    Voice? Start(SoundClip? clip, float delay, bool loop)
    {
        if (clip is null || !Running) return null;
        var voice = new Voice(clip, delay) { Loop = loop };
        _voices.Add(voice);
        Tune();
        SoundOutput.Current.Start(voice);
        return voice;
    }

    void Tune()
    {
        if (_voices.Count == 0) return;
        _voices.RemoveAll(static voice => voice.Ended);
        _main?.Loop = Loop;
        var (left, right) = Hear();
        foreach (var voice in _voices) (voice.Left, voice.Right) = (left, right);
    }

    (float Left, float Right) Hear()
    {
        var volume = Volume * (Output?.Gain ?? 1);
        if (SpatialBlend <= 0 || SoundOutput.Current.Listeners is not [var listener, ..]) return (volume, volume);
        var way = Vector3.Transform(Node.Position - listener.Node.Position, Quaternion.Inverse(listener.Node.Rotation));
        var distance = way.Length();
        var far = Math.Clamp((distance - MinDistance) / MathF.Max(1, MaxDistance - MinDistance), 0, 1);
        volume *= 1 - far * SpatialBlend;
        var side = way.X / MathF.Max(distance, MinDistance) * SpatialBlend * (1 - FarEar);
        return (volume * (1 - MathF.Max(0, side)), volume * (1 - MathF.Max(0, -side)));
    }

    protected internal override void OnEnabled()
    {
        if (PlayOnWake) Play();
    }

    protected internal override void OnDisabled() => Stop();
    protected internal override void OnAfterFrame() => Tune();
}
