namespace Skarn.Platform;

/// <summary>How a part is coloured: from its lowest to its highest point. Gloss adds a highlight, glow ignores the light.</summary>
readonly record struct Paint(Color Low, Color High, float Gloss = 0, float Glow = 0)
{
    public static Paint Flat(Color color) => new(color, color, 0, 1);
}
