using System.Numerics;

namespace Skarn.Client;

/// <summary>Lets the texture of the raw image beside it wander. The texture must repeat.</summary>
public sealed class RawImageUV : Component
{
    RawImage? m_RawImage;
    Vector2 m_Offset;

    /// <summary>In widths and heights of the texture for each second.</summary>
    public float scrollSpeedX = 0.5f, scrollSpeedY;

    protected override void OnEnabled()
    {
        m_Offset = default;
        m_RawImage = Get<RawImage>();
        if (m_RawImage == null) Enabled = false;
    }

    protected override void OnFrame()
    {
        m_Offset += Time.Delta * new Vector2(scrollSpeedX, scrollSpeedY);
        m_RawImage!.uvRect = m_RawImage.uvRect with { X = m_Offset.X, Y = m_Offset.Y };
    }
}
