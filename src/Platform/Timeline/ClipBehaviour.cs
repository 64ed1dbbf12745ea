namespace Skarn.Platform;

/// <summary>What one clip does while a timeline plays. Content can write it inside a clip as its settings; each play then takes a copy.</summary>
[Authored]
public abstract class ClipBehaviour : PlayingPart
{
    /// <summary>The time has come into the clip, also when it comes again.</summary>
    protected internal virtual void OnClipStarted() { }

    /// <summary>
    /// In every evaluation inside the clip, also while the time is held. A clip that is played to its end is last shown there.
    /// Bound is what the track acts on now; none when it is gone.
    /// </summary>
    protected internal virtual void OnFrame(object? bound, PlayingClip clip) { }

    /// <summary>The time has left the clip, or the timeline ends.</summary>
    protected internal virtual void OnClipStopped() { }

    public ClipBehaviour Copy() => (ClipBehaviour)MemberwiseClone();
}
