namespace Skarn.Platform;

/// <summary>Where particles start and which way they fly, when nobody says it.</summary>
public enum ParticleShape
{
    /// <summary>From one point along +z.</summary>
    Point,
    /// <summary>Along +z, apart by an angle.</summary>
    Cone,
    /// <summary>To all sides.</summary>
    Ball,
    /// <summary>Outward over the ground.</summary>
    Circle,
}
