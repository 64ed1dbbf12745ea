using System.Numerics;

namespace Skarn.Client;

/// <summary>A sign at the edge of the screen, with an arrow that is drawn pointing up.</summary>
public sealed class IndicatorUI : Component
{
    Rect m_icon = null!;
    Rect? m_rectTransform;

    public Rect? arrow;
    public Image? countDownImage;

    public bool Active => m_rectTransform is not null && Node.Active;

    public bool Visible
    {
        set
        {
            if (value == Active) return;
            SetIconVisible(value);
            SetArrowVisible(value);
        }
    }

    public float CountDown
    {
        set => countDownImage?.fillAmount = value;
    }

    /// <summary>Half of the layer that it moves in.</summary>
    public float halfWidth => (m_rectTransform?.width ?? 0) / 2;
    public float halfHeight => (m_rectTransform?.height ?? 0) / 2;

    protected override void OnCreated()
    {
        m_icon = Node.GetOrAdd<Rect>();
        m_rectTransform = Node.Parent?.Get<Rect>();
    }

    public UIComponent? GetUIComponent() => Get<UIComponent>();

    public void SetIconVisible(bool visible) => Node.Active = visible;

    public void SetArrowVisible(bool visible) => arrow?.Node.Active = visible;

    /// <summary>The offset leads from the player to the thing, on the ground as on the screen.</summary>
    public void OnUpdate(Vector2 offset, bool inProximity)
    {
        var longer = Math.Max(Math.Abs(offset.X), Math.Abs(offset.Y));
        if (inProximity || longer == 0)
        {
            Visible = false;
            return;
        }
        var direction = offset / longer;
        SetIconPosition(direction * new Vector2(halfWidth, halfHeight));
        SetArrowRotation(direction);
        Visible = true;
    }

    /// <summary>From the middle of the layer, which it does not leave.</summary>
    public void SetIconPosition(Vector2 position)
    {
        var room = Vector2.Max(new Vector2(halfWidth, halfHeight) - m_icon.size / 2, default);
        m_icon.anchoredPosition = Vector2.Clamp(position, -room, room);
    }

    public void SetArrowRotation(Vector2 direction) => arrow?.Node.LocalAngles = new(0, 0, JoyStick.GetSignedAngle(direction));
}
