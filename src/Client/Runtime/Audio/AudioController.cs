namespace Skarn.Client;

/// <summary>Plays sounds of the scene at its place, from the source beside it.</summary>
public sealed class AudioController : Component
{
    readonly Dictionary<string, double> lastAudioPlay = [];
    SoundSource? m_source;

    protected override void OnStarted()
    {
        m_source = Get<SoundSource>();
        m_source?.Output = AudioMixerManager.GetEffectAudioGroup();
    }

    /// <summary>Without repeat, a sound that has not ended yet is not begun again.</summary>
    public void PlayAudio(string key, bool repeat)
    {
        if (!m_source || AudioDatabase.Get(key) is not { } clip) return;
        if (!repeat)
        {
            if (lastAudioPlay.TryGetValue(key, out var start) && Time.Now - start < clip.Length) return;
            lastAudioPlay[key] = Time.Now;
        }
        m_source.PlayOnce(clip);
    }
}
