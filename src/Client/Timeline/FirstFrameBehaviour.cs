namespace Skarn.Client;

/// <summary>Acts once each time its clip starts, as soon as it sees what the track acts on.</summary>
public abstract class FirstFrameBehaviour : ClipBehaviour
{
    bool m_firstFrame;

    protected override void OnClipStarted() => m_firstFrame = true;

    protected override void OnFrame(object? bound, PlayingClip clip)
    {
        if (!m_firstFrame) return;
        m_firstFrame = false;
        OnFirstFrame(bound, clip);
    }

    protected abstract void OnFirstFrame(object? bound, PlayingClip clip);
}
