namespace Skarn.Platform;

/// <summary>How a kind of text looks. Outline and drop are shares of the font size, so that the look holds in every size.</summary>
public sealed class TextStyle : DataAsset
{
    public Font? font;
    public float size = 18;
    public Color color = Color.White;
    /// <summary>Colour of the lower half, for two-tone letters.</summary>
    public Color? lowColor;
    /// <summary>Width of the outline on every side.</summary>
    public float outline;
    public Color outlineColor = Color.Black;
    /// <summary>How much lower the outline is drawn once more.</summary>
    public float drop;
}
