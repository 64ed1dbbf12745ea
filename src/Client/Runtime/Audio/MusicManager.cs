namespace Skarn.Client;

/// <summary>The music in the background. A new piece fades in while the former one fades out.</summary>
public sealed class MusicManager() : ClipPlayer<MusicManager>("musics/")
{
    SoundSource m_activeMusic = null!, m_inactiveMusic = null!;
    Routine? m_crossFading;
    string m_wantedKey = "";

    protected override void OnCreated()
    {
        m_activeMusic = CreateSource("audio1", AudioMixerManager.GetMusicGroup());
        m_inactiveMusic = CreateSource("audio2", AudioMixerManager.GetMusicGroup());
    }

    public void SetAudioGroup(SoundGroup? group) => m_activeMusic.Output = m_inactiveMusic.Output = group;

    /// <summary>The rate is how much of the volume changes in a second.</summary>
    public void Play(string clipKey, float crossFadeRate, bool loop)
    {
        if (clipKey == "") return;
        m_wantedKey = clipKey;
        if (GetClip(clipKey) is { } known)
        {
            Play(known, crossFadeRate, loop);
            return;
        }
        StartRoutine(Load(clipKey, clip =>
        {
            if (clip != null) Logger.Debug("装载 MusicManager AudioClip 成功 " + clipKey);
            // Another piece may have been asked for since, and have been faster.
            if (m_wantedKey == clipKey) Play(clip, crossFadeRate, loop);
        }));
    }

    /// <summary>Without a clip the music fades to silence.</summary>
    public void Play(SoundClip? clip, float crossFadeRate, bool loop)
    {
        m_crossFading?.Stop();
        m_crossFading = StartRoutine(CrossFade(clip, crossFadeRate, loop));
    }

    Steps CrossFade(SoundClip? clip, float rate, bool loop)
    {
        (m_inactiveMusic.Clip, m_inactiveMusic.Volume, m_inactiveMusic.Loop) = (clip, 0, loop);
        m_inactiveMusic.Play();
        while (m_activeMusic.Volume > 0)
        {
            var step = rate * Time.Delta;
            m_activeMusic.Volume = Math.Clamp(m_activeMusic.Volume - step, 0, 1);
            m_inactiveMusic.Volume = Math.Clamp(m_inactiveMusic.Volume + step, 0, 1);
            yield return null;
        }
        (m_activeMusic, m_inactiveMusic) = (m_inactiveMusic, m_activeMusic);
        m_activeMusic.Volume = 1;
        m_inactiveMusic.Stop();
    }
}
