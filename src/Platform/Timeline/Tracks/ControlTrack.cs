namespace Skarn.Platform;

/// <summary>Its clips play the timelines of other directors.</summary>
public sealed class ControlTrack : TimelineTrack;
