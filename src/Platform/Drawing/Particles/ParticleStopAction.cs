namespace Skarn.Platform;

public enum ParticleStopAction
{
    None,
    /// <summary>Switches the node off, which sends a pooled one home.</summary>
    Deactivate,
}
