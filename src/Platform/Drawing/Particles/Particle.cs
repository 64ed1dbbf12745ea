using System.Numerics;

namespace Skarn.Platform;

/// <summary>One live particle. Whoever reads them may change and write them back.</summary>
public struct Particle
{
    public Vector3 Position;
    public Vector3 Velocity;
    /// <summary>Degrees about x, y and z; facing the camera only the last one counts.</summary>
    public Vector3 Rotation;
    /// <summary>At the start; the system's own curve works on it.</summary>
    public float Size;
    public Color Color;
    /// <summary>Seconds it has been given, and what is left of them. At 0 it goes.</summary>
    public float Lifetime, Remaining;
    /// <summary>Kept as it was given: owners find their particle by it.</summary>
    public uint Seed;

    public readonly float Age => Lifetime > 0 ? Math.Clamp(1 - Remaining / Lifetime, 0, 1) : 1;
}

/// <summary>What is said about a new particle; the system's settings say the rest.</summary>
public readonly record struct ParticleStart(
    Vector3? Position = null, Vector3? Velocity = null, float? Lifetime = null, float? Size = null,
    Color? Color = null, Vector3? Rotation = null, uint? Seed = null);
