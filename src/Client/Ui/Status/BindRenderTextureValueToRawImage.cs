namespace Skarn.Client;

/// <summary>Shows in the image beside it what a camera with a <see cref="BindRenderTextureToCamera"/> of the same key sees.</summary>
public sealed class BindRenderTextureValueToRawImage : Component
{
    public string key = "";

    // Each time: while the window was hidden, the camera may have given its texture back, and others draw into that now.
    protected override void OnEnabled()
    {
        if (Get<RawImage>() is not { } image) return;
        image.texture = ScreenRenderTextureManager.Get(key);
        image.Enabled = image.texture != null;
    }
}
