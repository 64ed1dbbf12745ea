namespace Skarn.Platform;

/// <summary>Looks at a whole track while it plays.</summary>
public abstract class TrackMixer : PlayingPart
{
    /// <summary>
    /// In every evaluation, after the clips of the track; also when the time is in none of them. It sees all of the track, in
    /// its order: those outside the time have weight 0.
    /// </summary>
    protected internal abstract void OnFrame(object? bound, ReadOnlySpan<PlayingClip> clips);
}
