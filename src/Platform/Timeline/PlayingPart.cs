namespace Skarn.Platform;

/// <summary>What behaviours and mixers have in common: they live as long as one play of a timeline.</summary>
public abstract class PlayingPart
{
    /// <summary>The one that plays. Setting its time or stopping it takes effect at its next evaluation.</summary>
    public Director Director { get; internal set; } = null!;

    /// <summary>Inside the call that plays, when all behaviours have been made.</summary>
    protected internal virtual void OnGraphStarted() { }
    /// <summary>When the timeline ends or is stopped, after all its clips have stopped.</summary>
    protected internal virtual void OnGraphStopped() { }
}
