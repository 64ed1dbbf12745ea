/*
 * Shows the map texture handed to Refresh in a frame that the zoom button switches between two
 * sizes.
 */
using System.Numerics;

namespace Skarn.Client;

/// <summary>The small map, which a tap makes larger.</summary>
public sealed class MapWindow : Window
{
    public CheckButton? zoomButton;
    public Rect? frameRectTransform;
    public RawImage? rawImage;
    public Vector2 zoomMinSize = new(320, 320), zoomMaxSize = new(420, 420);

    /// <summary>
    /// The sizes are read at each tap, so those given to Refresh later apply without subscribing
    /// again.
    /// </summary>
    protected override void OnInit() => zoomButton?.onCheckChanged += large => frameRectTransform?.size = large ? zoomMaxSize : zoomMinSize;

    public void Refresh(Area uvRect, Vector2 minSize, Vector2 maxSize, Texture texture)
    {
        (zoomMinSize, zoomMaxSize) = (minSize, maxSize);
        if (rawImage) (rawImage.texture, rawImage.uvRect) = (texture, uvRect);
        frameRectTransform?.size = minSize;
    }
}
