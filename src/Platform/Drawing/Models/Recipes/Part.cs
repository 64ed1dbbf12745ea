using System.Numerics;

namespace Skarn.Platform;

/// <summary>One piece of a figure, in the space of the joint that carries it.</summary>
abstract record Part
{
    public Paint Paint { get; init; }
    public Vector3 At { get; init; }
    /// <summary>Degrees about x, y, z.</summary>
    public Vector3 Turn { get; init; }
    public bool Outlined { get; init; } = true;
    /// <summary>Has a twin on the other side.</summary>
    public bool Paired { get; init; }
    /// <summary>Built as its own reflection in the plane x = 0 of the joint.</summary>
    public bool Mirrored { get; init; }

    public abstract void Build(Surface surface);

    /// <summary>From the space in which it is built to the joint's, before mirroring.</summary>
    public abstract Matrix4x4 Place { get; }
}
