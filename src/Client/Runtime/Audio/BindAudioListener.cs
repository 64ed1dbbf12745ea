namespace Skarn.Client;

/// <summary>Lets the game hear from here, and from nowhere else, as long as it is switched on.</summary>
public sealed class BindAudioListener : Component
{
    SoundListener m_AudioListener = null!;
    SoundListener? m_LastAudioListener;

    protected override void OnCreated() => m_AudioListener = Get<SoundListener>()!;

    protected override void OnEnabled()
    {
        m_LastAudioListener = GameLoop.Current.TopNodes.SelectMany(static top => top.GetAllBelow<SoundListener>())
            .FirstOrDefault(listener => listener && listener.Enabled && listener != m_AudioListener);
        m_LastAudioListener?.Enabled = false;
    }

    protected override void OnDisabled()
    {
        if (m_LastAudioListener) m_LastAudioListener.Enabled = true;
    }
}
