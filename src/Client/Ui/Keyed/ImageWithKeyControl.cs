namespace Skarn.Client;

/// <summary>Gives an image the picture of the player's language.</summary>
public sealed class ImageWithKeyControl : Component
{
    public string key = "";
    /// <summary>The one beside it when nothing is said.</summary>
    public Image? image;

    protected override void OnCreated() => SpriteAssetManager.GetSpriteAsset(key, image ??= Get<Image>());
}
