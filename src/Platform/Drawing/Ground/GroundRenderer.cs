using System.Numerics;

namespace Skarn.Platform;

/// <summary>The painted ground on which shadows fall: a square at height 0 round its node.</summary>
public sealed class GroundRenderer : Renderer
{
    /// <summary>Half the side of the square.</summary>
    public float Extent { get; set; } = 2700;
    /// <summary>Its top lies north (+z).</summary>
    public Texture? Picture { get; set; }

    /// <summary>The picture with the shadows of all that never moves.</summary>
    internal Texture? Shaded { get; set; }
    internal (int StillCount, Texture? Picture, int Version) ShadedState { get; set; }

    public override (Vector3 Center, float Radius) Bounds => (Node.Position, Extent * 1.42f);
}
