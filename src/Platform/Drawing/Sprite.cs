using System.Numerics;

namespace Skarn.Platform;

/// <summary>A piece of a texture with its size on the 1280 x 720 canvas and the borders that stay unstretched.</summary>
public sealed class Sprite : Asset
{
    public required Texture Texture { get; init; }
    /// <summary>In pixels of the texture, y from its top.</summary>
    public required Area Source { get; init; }
    /// <summary>In canvas units: sprites are rasterised larger than shown, so that they stay crisp in a large window.</summary>
    public required Vector2 Size { get; init; }
    /// <summary>Left, top, right, bottom in canvas units; all zero when it is stretched as a whole.</summary>
    public Vector4 Border { get; init; }
}
