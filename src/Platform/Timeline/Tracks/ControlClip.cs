namespace Skarn.Platform;

/// <summary>Plays a director's timeline along with this one, in the time of this clip.</summary>
public sealed class ControlClip : TimelineClip
{
    /// <summary>The reference that leads to the director.</summary>
    public string Source { get; set; } = "";

    protected internal override ClipBehaviour? CreateBehaviour(Director director) =>
        director.Resolve<Director>(Source) is { } follower && follower != director ? new Lead(follower) : null;

    sealed class Lead(Director follower) : ClipBehaviour
    {
        bool _wasManual;

        protected internal override void OnClipStarted()
        {
            _wasManual = follower.Manual;
            follower.Manual = true;
            follower.Play();
        }

        protected internal override void OnFrame(object? bound, PlayingClip clip) => follower.Follow(clip.Time, Director.HasJumped);

        protected internal override void OnClipStopped()
        {
            follower.Stop();
            follower.Manual = _wasManual;
        }
    }
}
