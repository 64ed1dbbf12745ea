namespace Skarn.Client;

/// <summary>Lets touches pass where the image beside it is see-through.</summary>
public sealed class ImageAlphaHit : Component
{
    public float alphaHitTestMinimumThreshold = 0.5f;

    protected override void OnStarted() => Get<Image>()?.touchAlpha = alphaHitTestMinimumThreshold;
}
