namespace Skarn.Client;

/// <summary>Its clips write into the view model of the window that plays it: see <see cref="BindActionToPlayablePlay"/>.</summary>
public sealed class BindValueTrack : TimelineTrack
{
    public override Type OutputType => typeof(IBindableDataProvider);
}

/// <summary>Sets a flag, which stays set.</summary>
public sealed class SetBindBoolValueAsset : TimelineClip
{
    public string key = "";
    public bool value;

    protected override ClipBehaviour? CreateBehaviour(Director director) => key == "" ? null : new SetBindBoolValueBehaviour(this);

    sealed class SetBindBoolValueBehaviour(SetBindBoolValueAsset clip) : ClipBehaviour
    {
        IBindableDataProvider? provider;

        protected override void OnFrame(object? bound, PlayingClip playing)
        {
            provider = bound as IBindableDataProvider;
            provider?.SetBool(clip.key, clip.value);
        }

        protected override void OnClipStopped() => provider?.SetBool(clip.key, clip.value);
    }
}

/// <summary>Counts a number from one value of the view model to another.</summary>
public sealed class LerpBindIntValueAsset : TimelineClip
{
    public string key = "";
    public string minKey = "", maxKey = "";

    protected override ClipBehaviour? CreateBehaviour(Director director) => key == "" ? null : new LerpBindIntValueBehaviour(this);

    sealed class LerpBindIntValueBehaviour(LerpBindIntValueAsset clip) : ClipBehaviour
    {
        IBindableDataProvider? provider;
        int m_Min, m_Max;
        float m_T;

        protected override void OnClipStarted() => provider = null;

        protected override void OnFrame(object? bound, PlayingClip playing)
        {
            if (provider == null)
            {
                provider = bound as IBindableDataProvider;
                if (provider == null) return;
                (m_Min, m_Max, m_T) = (provider.GetInt(clip.minKey), provider.GetInt(clip.maxKey), -1);
            }
            // Never back, also when the timeline jumps back.
            if (playing.Progress <= m_T) return;
            m_T = playing.Progress;
            provider.SetInt(clip.key, m_Min + (int)MathF.Ceiling(m_T * (m_Max - m_Min)));
        }

        protected override void OnClipStopped() => provider?.SetInt(clip.key, m_Max);
    }
}
