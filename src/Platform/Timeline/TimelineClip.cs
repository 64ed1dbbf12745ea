namespace Skarn.Platform;

/// <summary>
/// A stretch of a track and what happens in it. Content fills the public members of classes below this one; name, start and
/// duration are here, so they need none of their own. A class without a behaviour only marks its stretch.
/// </summary>
[Authored]
public abstract class TimelineClip
{
    /// <summary>What authors see; also the key by which code finds a clip.</summary>
    public string Name { get; set; } = "";
    /// <summary>Seconds on the timeline.</summary>
    public double Start { get; set; }
    public double Duration { get; set; }
    public double End => Start + Duration;

    /// <summary>Seconds in which its weight grows at the beginning and shrinks at the end; only for classes that blend.</summary>
    public double FadeIn { get; set; }
    public double FadeOut { get; set; }

    /// <summary>Whether its weight changes at all; then overlapping clips of a track fade into each other.</summary>
    public virtual bool Blends => false;

    /// <summary>
    /// Once for each play, called on a copy of the authored clip: the behaviour can keep and read it while it plays.
    /// None leaves the stretch empty, such as when an essential setting is missing.
    /// </summary>
    protected internal virtual ClipBehaviour? CreateBehaviour(Director director) => null;

    internal TimelineClip Copy() => (TimelineClip)MemberwiseClone();
}
