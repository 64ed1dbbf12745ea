/*
 * Plays keyed sounds through one shared source, whose group AudioMixerManager sets again once the
 * mixer is loaded.
 */
namespace Skarn.Client;

/// <summary>The sounds of buttons and windows.</summary>
public sealed class UIAudioManager() : ClipPlayer<UIAudioManager>("uiaudios/")
{
    SoundSource m_audio = null!;

    protected override void OnCreated() => m_audio = CreateSource("audio", AudioMixerManager.GetUIAudioGroup());

    public void SetAudioGroup(SoundGroup? group) => m_audio.Output = group;

    /// <summary>Over all that sounds already.</summary>
    public void Play(string key)
    {
        if (key == "") return;
        // A clip not kept yet sounds only when its load ends, so later than asked.
        if (GetClip(key) is { } clip) m_audio.PlayOnce(clip);
        else StartRoutine(Load(key, m_audio.PlayOnce));
    }
}
