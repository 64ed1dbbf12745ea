namespace Skarn.Client;

/// <summary>Shows a texture; without one the image is hidden.</summary>
public sealed class BindTextureValueToRawImage : KeyBinder
{
    protected override void Pull(IBindableDataProvider provider)
    {
        if (Get<RawImage>() is not { } image) return;
        image.texture = provider.GetTexture(key);
        image.Enabled = image.texture != null;
    }
}
