namespace Skarn.Platform;

/// <summary>Its clips take over the joints of an animator's model.</summary>
public sealed class AnimationTrack : TimelineTrack
{
    public override Type OutputType => typeof(Animator);
}
