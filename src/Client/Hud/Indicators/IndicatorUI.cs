using System.Numerics;

namespace Skarn.Client;

/// <summary>A sign at the edge of the screen, with an arrow that is drawn pointing up.</summary>
public sealed class IndicatorUI : Component
{
    Rect m_icon = null!;
    Rect? m_rectTransform;

    public Rect? arrow;
    public Image? countDownImage;

    /// <summary>What other things on the screen need, from its top and in its corners.</summary>
    public float top;
    public Vector2 topLeft, topRight, bottomRight;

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
        var place = Vector2.Clamp(position, -room, room with { Y = Math.Max(room.Y - top, 0) });
        // Round a corner that is taken the sign comes nearer, still on its way to the thing.
        var inner = Vector2.Max(room - TakenCorner(place), default);
        var distance = Vector2.Abs(place);
        if (distance.X > inner.X && distance.Y > inner.Y) place *= Math.Max(inner.X / distance.X, inner.Y / distance.Y);
        m_icon.anchoredPosition = place;
    }

    Vector2 TakenCorner(Vector2 place) => place switch
    {
        { X: < 0, Y: > 0 } => topLeft,
        { Y: > 0 } => topRight,
        { X: > 0 } => bottomRight,
        _ => default,
    };

    public void SetArrowRotation(Vector2 direction) => arrow?.Node.LocalAngles = new(0, 0, JoyStick.GetSignedAngle(direction));
}
