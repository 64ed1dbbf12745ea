namespace Skarn.Platform;

/// <summary>Shows what lies below its node only inside the node's rectangle, and lets touches through only there.</summary>
public sealed class ClipArea : Component;
