namespace Skarn.Platform;

/// <summary>Plays a timeline on the animator's own node while a state lasts: so do states of UI pieces, which have no joints.</summary>
public sealed class PlayTimeline : StateBehaviour
{
    Director? _director;

    public TimelineAsset? Timeline { get; set; }
    public DirectorWrap Wrap { get; set; }

    protected internal override void OnStateEntered(Animator animator, StateInfo state)
    {
        if (Timeline is null) return;
        _director ??= animator.Node.Add(new Director { Timeline = Timeline, Wrap = Wrap, PlayOnActivation = false });
        foreach (var track in Timeline.Tracks) _director.Bind(track, animator.Node);
        _director.Play();
    }

    protected internal override void OnStateLeft(Animator animator, StateInfo state) => _director?.Stop();
}
