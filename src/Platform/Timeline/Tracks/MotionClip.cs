namespace Skarn.Platform;

/// <summary>
/// How a piece of UI looks over the time of the clip. What a clip says holds before it and after it, until another clip of
/// the track says something else about the same.
/// </summary>
public sealed class MotionClip : TimelineClip
{
    public Curve? Alpha { get; set; }
    /// <summary>Multiplies the colours of the element and of all below it.</summary>
    public Gradient? Color { get; set; }
    public Curve? Scale { get; set; }
    /// <summary>Scale across alone, as of a card that is turned over.</summary>
    public Curve? Width { get; set; }
    /// <summary>Distance from its place in canvas units, y up.</summary>
    public Curve? X { get; set; }
    public Curve? Y { get; set; }
    /// <summary>Degrees, to the left.</summary>
    public Curve? Turn { get; set; }
}
