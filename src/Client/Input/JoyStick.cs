using System.Numerics;
using System.Text.Json.Serialization;

namespace Skarn.Client;

/// <summary>
/// The stick under a skill button. It says how far and where its knob is pulled, by a finger or by <see cref="SetValue"/>. Its node and
/// its knob are placed from the middle of their parents.
/// </summary>
public sealed class JoyStick : Component, IPointerDown, IPointerUp, IBeginDrag, IDrag, IEndDrag
{
    /// <summary>Seconds in which most of the way back is done.</summary>
    const float ReturnTime = 0.05f;

    Rect m_rectTransform = null!;
    Rect? m_parentRect;
    Vector2 m_anchoredPosition;
    Vector2 m_dragValue, m_setValue;
    bool m_IsOnceDump, m_dragVisible, m_setBool;
    PointerEvent? m_drag;

    /// <summary>The knob.</summary>
    public Rect? content;

    /// <summary>How far the knob goes.</summary>
    public float m_radius = 16;

    /// <summary>Of the dead zone.</summary>
    public float dumpRadius = 2;

    /// <summary>Where the stick follows a press.</summary>
    public Rect? m_boundRect;
    public bool dumpInBoundRect;

    /// <summary>The dead zone is gone as soon as the finger has left it.</summary>
    public bool onceDump;

    /// <summary>An arrow that points where the knob is pulled.</summary>
    public Rect? m_aim;

    /// <summary>Shown while the stick is held, as is the knob unless it is always there.</summary>
    public Rect? m_sign;
    public bool contentAlwaysVisible = true;

    /// <summary>Asked with the id of each touch: one that comes from no finger pulls the knob as it is pressed.</summary>
    [JsonIgnore] public Func<int, Vector2?>? findPressValue { get; set; }

    public EventList onDragBegin = new();

    /// <summary>In every frame in which the stick is held.</summary>
    public EventList<Vector2> onDrag = new();
    public EventList onDragEnd = new();

    /// <summary>A finger holds the stick.</summary>
    public bool isDraging { get; private set; }

    /// <summary>That finger has moved far enough to mean it.</summary>
    public bool hasDraging => m_drag != null;

    /// <summary>As soon as it can, the knob goes to the finger: one that rests by then would never pull it.</summary>
    [JsonIgnore]
    public bool isCanDrag
    {
        get;
        set
        {
            var follows = value && !field;
            field = value;
            if (follows && m_drag != null) OnDrag(m_drag);
        }
    } = true;

    /// <summary>At most 1 long.</summary>
    public Vector2 dragValue => AtMostOne(m_dragValue + m_setValue);

    [JsonIgnore]
    public Sprite? icon
    {
        set => content?.Node.Get<Image>()?.sprite = value;
    }

    static Vector2 AtMostOne(Vector2 value) => value.LengthSquared() > 1 ? Vector2.Normalize(value) : value;

    protected override void OnCreated()
    {
        m_rectTransform = Node.GetOrAdd<Rect>();
        m_parentRect = Node.Parent?.Get<Rect>();
        m_anchoredPosition = m_rectTransform.anchoredPosition;
    }

    protected override void OnStarted() => SetDragVisible(false);

    // ---- by hand

    public void OnPointerDown(PointerEvent pointer)
    {
        if (!TryLocate(pointer, out var point)) return;
        if (!dumpInBoundRect) OnDrag(pointer);
        else if (m_boundRect) MoveUnder(pointer, point);
        if (isCanDrag && findPressValue?.Invoke(pointer.Id) is { } value) Pull(value);
        isDraging = true;
        SetDragVisible(true);
        onDragBegin.Raise();
    }

    void MoveUnder(PointerEvent pointer, Vector2 point)
    {
        var bounds = m_boundRect!.BoundsIn(m_parentRect!);
        var nearest = Vector2.Clamp(point, new(bounds.X, bounds.Y), new(bounds.Right, bounds.Top));
        SetAnchoredPosition(nearest);
        if (nearest == point) Pull(Vector2.Zero);
        else OnDrag(pointer);
    }

    public void OnBeginDrag(PointerEvent pointer) => m_drag = pointer;

    public void OnDrag(PointerEvent pointer)
    {
        if (!isCanDrag || !TryLocate(pointer, out var point)) return;
        var offset = point - m_rectTransform.anchoredPosition;
        if (offset.Length() <= dumpRadius && !m_IsOnceDump)
        {
            Pull(Vector2.Zero);
            return;
        }
        m_IsOnceDump = onceDump;
        Pull(AtMostOne(offset / m_radius));
    }

    public void OnEndDrag(PointerEvent pointer)
    {
        m_IsOnceDump = false;
        m_drag = null;
        m_dragValue = Vector2.Zero;
    }

    public void OnPointerUp(PointerEvent pointer)
    {
        isDraging = false;
        SetDragVisible(false);
        onDragEnd.Raise();
        m_dragValue = Vector2.Zero;
        if (m_boundRect) SetAnchoredPosition(m_anchoredPosition);
    }

    bool TryLocate(PointerEvent pointer, out Vector2 point)
    {
        point = default;
        return m_parentRect && m_parentRect.ScreenToLocal(pointer.Position, out point);
    }

    /// <summary>As a finger does; it stays until the finger moves.</summary>
    public void Pull(Vector2 value)
    {
        m_dragValue = value;
        content?.anchoredPosition = value * m_radius;
    }

    /// <summary>Moves the stick within its parent.</summary>
    public void SetAnchoredPosition(Vector2 position) => m_rectTransform.anchoredPosition = position;

    /// <summary>The window point to which a finger pulls the knob for a value.</summary>
    public Vector2 ToScreen(Vector2 value) => m_rectTransform.ToScreen(value * m_radius);

    // ---- by code

    /// <summary>Pulls the stick without a finger, until it is set to zero. Both pulls add up.</summary>
    public void SetValue(Vector2 value) => m_setValue = AtMostOne(value);

    protected override void OnFrame()
    {
        if (m_setBool != (m_setValue != Vector2.Zero))
        {
            m_setBool = !m_setBool;
            SetDragVisible(m_setBool);
            (m_setBool ? onDragBegin : onDragEnd).Raise();
        }
        if (!isDraging && content) content.anchoredPosition *= MathF.Exp(-Time.Delta / ReturnTime);
        if (!isDraging && !m_setBool) return;
        if (m_dragVisible) TurnAim(dragValue);
        onDrag.Raise(dragValue);
    }

    // ---- looks

    public void SetDragVisible(bool visible)
    {
        m_dragVisible = visible;
        if (!visible) m_aim?.Node.Active = false;
        m_sign?.Node.Active = visible;
        content?.Node.Active = contentAlwaysVisible || visible;
    }

    void TurnAim(Vector2 value)
    {
        if (!m_aim) return;
        m_aim.Node.Active = value != Vector2.Zero;
        if (value != Vector2.Zero) m_aim.Node.LocalAngles = new(0, 0, GetSignedAngle(value));
    }

    /// <summary>The heading in whole degrees: 0 up, 90 to the right.</summary>
    public static int GetAngle(Vector2 value) => ((int)(MathF.Atan2(value.X, value.Y) * 180 / MathF.PI) + 360) % 360;

    /// <summary>The turn of an arrow on the screen, in degrees: 0 up, 90 to the left, -90 to the right.</summary>
    public static float GetSignedAngle(Vector2 value) => value == Vector2.Zero ? 0 : MathF.Atan2(-value.X, value.Y) * 180 / MathF.PI;
}
