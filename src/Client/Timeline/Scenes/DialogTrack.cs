namespace Skarn.Client;

/// <summary>Somebody speaks, and the timeline waits for him.</summary>
public sealed class DialogTrack : TimelineTrack;

/// <summary>One line. The timeline stands at its start until the line is over, and goes on from its end.</summary>
public sealed class DialogPlayableAsset : TimelineClip
{
    public Sprite? icon;
    [TextKey] public string text = "";
    public SoundClip? audio;
    /// <summary>Goes on after the clip's length; else the player has to tap as well.</summary>
    public bool autoClose = true;

    protected override ClipBehaviour? CreateBehaviour(Director director) => text == "" ? null : new DialogPlayableBehaviour(this);

    sealed class DialogPlayableBehaviour(DialogPlayableAsset clip) : ClipBehaviour
    {
        bool m_Waiting, m_Playing;

        protected override void OnClipStarted()
        {
            // Held at its start it begins only once.
            if (m_Playing) return;
            m_Waiting = m_Playing = true;
            DialogWindow.Show(clip.icon, TextManager.GetText(clip.text), clip.audio, (float)clip.Duration, clip.autoClose, () => m_Waiting = false);
        }

        protected override void OnFrame(object? bound, PlayingClip playing)
        {
            if (!m_Playing) return;
            if (m_Waiting)
            {
                if (Director.Time > clip.Start) Director.Time = clip.Start;
                return;
            }
            m_Playing = false;
            Director.Time = clip.End;
        }

        protected override void OnGraphStopped() => DialogWindow.CloseShow();
    }
}
