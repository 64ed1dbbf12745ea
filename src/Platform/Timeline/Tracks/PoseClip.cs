namespace Skarn.Platform;

/// <summary>A movement of a model. The joints that it names follow it, whatever the animator's states do with them.</summary>
public sealed class PoseClip : TimelineClip
{
    public PoseClip() => FadeIn = FadeOut = 0.08;

    /// <summary>None takes the one of this clip's name from the model, so that one timeline serves all heroes.</summary>
    public AnimationClip? Animation { get; set; }

    public override bool Blends => true;

    protected internal override ClipBehaviour CreateBehaviour(Director director) => new Pose(this);

    sealed class Pose(PoseClip source) : ClipBehaviour
    {
        protected internal override void OnFrame(object? bound, PlayingClip clip)
        {
            if (bound is Animator animator && (source.Animation ?? animator.FindClip(source.Name)) is { } animation) animator.Show(animation, (float)clip.Time, clip.Weight);
        }
    }
}
