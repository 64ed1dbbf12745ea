namespace Skarn.Platform;

/// <summary>
/// Clips of one timeline that act on the same thing. As it is, it takes any clip and is bound to nothing. Classes below it
/// say what they are bound to, or have a say before and while their clips play.
/// </summary>
[Authored]
public class TimelineTrack
{
    public string Name { get; set; } = "";
    public List<TimelineClip> Clips { get; } = [];

    /// <summary>The class that the clips act on: a component's, an interface, or <see cref="Node"/>. None when nothing is bound.</summary>
    public virtual Type? OutputType => null;

    /// <summary>
    /// Once for each play, for all tracks before any clip makes its behaviour: the place to read and change <see cref="Clips"/>.
    /// </summary>
    protected internal virtual TrackMixer? CreateMixer(Director director) => null;
}
