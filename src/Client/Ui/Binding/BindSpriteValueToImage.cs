namespace Skarn.Client;

/// <summary>Shows a sprite; without one the image is hidden.</summary>
public sealed class BindSpriteValueToImage : KeyBinder
{
    protected override void Pull(IBindableDataProvider provider)
    {
        if (Get<Image>() is not { } image) return;
        image.sprite = provider.GetSprite(key);
        image.Enabled = image.sprite != null;
    }
}
