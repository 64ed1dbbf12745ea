namespace Skarn.Client;

/// <summary>Gives a sprite in the scene the picture of the player's language.</summary>
public sealed class SpriteRenderWithKeyControl : Component
{
    public string key = "";
    /// <summary>The one beside it when nothing is said.</summary>
    public SpriteRenderer? image;

    protected override void OnCreated() => SpriteAssetManager.GetSpriteAsset(key, image ??= Get<SpriteRenderer>());
}
