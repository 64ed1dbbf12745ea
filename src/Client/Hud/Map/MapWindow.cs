using System.Numerics;

namespace Skarn.Client;

/// <summary>The small map, which a tap makes larger.</summary>
public sealed class MapWindow : Window
{
    Vector2 m_zoomMinSize, m_zoomMaxSize;

    public CheckButton? zoomButton;
    public Rect? frameRectTransform;
    public RawImage? rawImage;

    protected override void OnInit() => zoomButton?.onCheckChanged += large => frameRectTransform?.size = large ? m_zoomMaxSize : m_zoomMinSize;

    public void Refresh(Area uvRect, Vector2 zoomMinSize, Vector2 zoomMaxSize, Texture texture)
    {
        (m_zoomMinSize, m_zoomMaxSize) = (zoomMinSize, zoomMaxSize);
        if (rawImage) (rawImage!.texture, rawImage.uvRect) = (texture, uvRect);
        frameRectTransform?.size = zoomMinSize;
    }
}
