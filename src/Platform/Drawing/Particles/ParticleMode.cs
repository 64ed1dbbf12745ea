namespace Skarn.Platform;

/// <summary>How particles stand in the picture.</summary>
public enum ParticleMode
{
    Billboard,
    /// <summary>Long in the direction of flight.</summary>
    Stretched,
    /// <summary>Flat on the ground.</summary>
    Horizontal,
    /// <summary>Upright.</summary>
    Vertical,
    /// <summary>Turned freely by its three angles.</summary>
    World,
    /// <summary>A model in place of a sprite.</summary>
    Mesh,
    None,
}
