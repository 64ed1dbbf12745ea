/*
 * Shows one spoken line with icon, text and sound, and tells the caller when it is over. Show asks
 * WindowDatabase for a window, and Refresh fills it and sets its clock to 0. OnFrame then counts
 * the time and either ends the line or first waits for a tap. The sound source is shared through a
 * static field and sits on a node of its own.
 */
namespace Skarn.Client;

/// <summary>Shows what somebody says. Each line has a window of its own.</summary>
public sealed class DialogWindow : Window, IPointerClick
{
    static SoundSource? m_AudioSource;

    Action? m_Callback;
    float m_Duration, m_Time;
    bool m_AutoClose, m_WaitsForTap, m_ClickToClose;

    public Image clickImage = null!, iconImage = null!;
    public Label contentText = null!, closeTipText = null!;

    static DialogWindow() => Application.Ended += static () => m_AudioSource = null;

    /// <summary>Calls back when the line is over, and at once when it cannot be shown.</summary>
    public static void Show(Sprite? icon, string content, SoundClip? clip, float duration, bool autoClose, Action? callback) =>
        WindowDatabase.ShowWindow<DialogWindow>(window =>
        {
            if (window) window.Refresh(icon, content, clip, duration, autoClose, callback);
            else callback?.Invoke();
        });

    /// <summary>Also one that is still being loaded.</summary>
    public static void CloseShow() => WindowDatabase.CloseWindow<DialogWindow>();

    public void Refresh(Sprite? icon, string content, SoundClip? clip, float duration, bool autoClose, Action? callback)
    {
        (m_Callback, m_Duration, m_AutoClose, m_Time) = (callback, duration, autoClose, 0);
        iconImage.sprite = icon;
        iconImage.Enabled = icon != null;
        contentText.text = content;
        WaitForTap(false);
        if (clip == null) return;
        // Made for the first line that has a sound and used again after that, so a new clip takes
        // the place of the one before.
        if (!m_AudioSource) m_AudioSource = new Node("DialogWindow AudioSource").Add(new SoundSource { Output = AudioMixerManager.GetEffectAudioGroup() });
        m_AudioSource.Clip = clip;
        m_AudioSource.Play();
    }

    /// <summary>Taps before that do not count.</summary>
    void WaitForTap(bool waits)
    {
        m_WaitsForTap = clickImage.touchable = closeTipText.Enabled = waits;
        m_ClickToClose = false;
    }

    public void OnPointerClick(PointerEvent pointer) => m_ClickToClose = true;

    protected override void OnFrame()
    {
        m_Time += Time.Delta;
        if (m_Time <= m_Duration) return;
        // With a duration of 2 and no auto close, the first frame past 2 seconds only shows the
        // tip and lets taps in; a later frame ends the line once a tap has come.
        if (!m_AutoClose && !m_WaitsForTap) WaitForTap(true);
        else if (m_AutoClose || m_ClickToClose) End();
    }

    void End()
    {
        var callback = m_Callback;
        // Taken out before the call, so the callback runs once at most even if End is reached
        // again.
        m_Callback = null;
        callback?.Invoke();
        Close();
    }
}
