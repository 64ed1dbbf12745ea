namespace Skarn.Platform;

/// <summary>Its node is on inside the clips and off outside. When the timeline ends it stays as it is.</summary>
public sealed class ActivationTrack : TimelineTrack
{
    public override Type OutputType => typeof(Node);

    protected internal override TrackMixer CreateMixer(Director director) => new Switch();

    sealed class Switch : TrackMixer
    {
        protected internal override void OnFrame(object? bound, ReadOnlySpan<PlayingClip> clips)
        {
            if (bound is not Node node) return;
            var active = false;
            foreach (var clip in clips) active |= clip.Weight > 0;
            node.Active = active;
        }
    }
}

public sealed class ActivationClip : TimelineClip;
