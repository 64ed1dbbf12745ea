namespace Skarn.Client;

/// <summary>Its clips set parameters of an animator.</summary>
public sealed class AnimatorPlayableTrack : TimelineTrack
{
    public override Type OutputType => typeof(Animator);
}
