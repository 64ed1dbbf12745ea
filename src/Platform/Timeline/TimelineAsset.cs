namespace Skarn.Platform;

/// <summary>
/// An authored sequence for a <see cref="Director"/>: tracks in order, each with its clips. Code may look for clips and change
/// them at any time; what plays already has copies of its own.
/// </summary>
public sealed class TimelineAsset : Asset
{
    public List<TimelineTrack> Tracks { get; } = [];

    /// <summary>Seconds, up to the end of the last clip.</summary>
    public double Duration
    {
        get
        {
            var end = 0.0;
            foreach (var track in Tracks)
                foreach (var clip in track.Clips) end = Math.Max(end, clip.End);
            return end;
        }
    }
}
