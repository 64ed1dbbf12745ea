namespace Skarn.Client;

/// <summary>The fonts and little pictures that texts of one language can use.</summary>
public sealed class RichTextAssetDatabase : DataAsset
{
    public Font?[] fonts = [];
    public SpriteSheet?[] sprites = [];
}
