namespace Skarn.Client;

/// <summary>Its clips act on pieces of UI: each clip on its own one.</summary>
public sealed class UIComponentPlayableTrack : TimelineTrack;
