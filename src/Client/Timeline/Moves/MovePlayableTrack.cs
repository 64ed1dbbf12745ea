namespace Skarn.Client;

/// <summary>Its clips move things; they find them by references, or take the one that plays the timeline.</summary>
public sealed class MovePlayableTrack : TimelineTrack;
