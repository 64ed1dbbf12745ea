namespace Skarn.Client;

/// <summary>Lets the camera beside it draw for windows, which show it by <see cref="BindRenderTextureValueToRawImage"/> with the same key.</summary>
public sealed class BindRenderTextureToCamera : Component
{
    public string key = "";

    protected override void OnEnabled() => DrawInto(ScreenRenderTextureManager.Get(key));

    protected override void OnDisabled()
    {
        DrawInto(null);
        ScreenRenderTextureManager.Release(key);
    }

    void DrawInto(Texture? texture)
    {
        if (Get<Camera>() is { } camera) (camera.Target, camera.Enabled) = (texture, texture != null);
    }
}
