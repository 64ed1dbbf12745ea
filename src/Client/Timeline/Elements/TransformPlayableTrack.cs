namespace Skarn.Client;

/// <summary>Its clips hold how a model moves.</summary>
public sealed class TransformPlayableTrack : TimelineTrack
{
    public override Type OutputType => typeof(Node);
}
