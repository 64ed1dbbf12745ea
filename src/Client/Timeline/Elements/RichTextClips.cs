namespace Skarn.Client;

public sealed class RichTextPlayableTrack : TimelineTrack
{
    public override Type OutputType => typeof(Label);
}

/// <summary>Says something in a label, letter by letter or at once. It stays there.</summary>
public sealed class RichTextPlayableAsset : TimelineClip
{
    public string content = "";

    /// <summary>Only for a text that comes at once.</summary>
    public Color color = Color.White;
    public bool enableAnimate = true;

    /// <summary>For how many seconds at the clip's end the whole text stands.</summary>
    public float holdTime = 1;

    protected override ClipBehaviour CreateBehaviour(Director director) => enableAnimate ? new Typewriter(this) : new RichTextPlayableBehaviour(this);

    sealed class RichTextPlayableBehaviour(RichTextPlayableAsset clip) : FirstFrameBehaviour
    {
        protected override void OnFirstFrame(object? bound, PlayingClip playing)
        {
            if (bound is Label text) (text.text, text.color) = (clip.content, clip.color);
        }
    }

    sealed class Typewriter(RichTextPlayableAsset clip) : ClipBehaviour
    {
        int m_shown;

        protected override void OnClipStarted() => m_shown = -1;

        protected override void OnFrame(object? bound, PlayingClip playing)
        {
            if (bound is not Label text) return;
            var typing = playing.Duration - clip.holdTime;
            var share = typing > 0 ? (float)Math.Min(playing.Time / typing, 1) : 1;
            var count = Math.Min((int)(share * clip.content.Length) + 1, clip.content.Length);
            if (count == m_shown) return;
            m_shown = count;
            text.text = clip.content[..count];
        }
    }
}
