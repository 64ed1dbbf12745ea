namespace Skarn.Client;

/// <summary>Its clips act on pieces of UI: each clip on its own one.</summary>
// Not built yet: clips that show effects on pieces of UI.
public sealed class UIComponentPlayableTrack : TimelineTrack;
