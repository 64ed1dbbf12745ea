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
    /// <summary>
    /// The width or height (the other one 0) at which the borders have their own size; they grow with the image within
    /// <see cref="BorderScale"/>. Zero: they never change.
    /// </summary>
    public Vector2 BorderBase { get; init; }
    /// <summary>Least and greatest size of the borders against their own.</summary>
    public Vector2 BorderScale { get; init; } = Vector2.One;

    /// <summary>Its part of the texture from 0 to 1, y from the top.</summary>
    public Area Uv => new(Source.X / Texture.Width, Source.Y / Texture.Height, Source.Width / Texture.Width, Source.Height / Texture.Height);
}
