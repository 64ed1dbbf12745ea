namespace Skarn.Platform;

/// <summary>A letter as pixels in a texture. Left and top lead from its origin on the baseline to the picture's corner, y down.</summary>
sealed record GlyphImage(Texture Texture, Area Uv, int Left, int Top, int Width, int Height);
