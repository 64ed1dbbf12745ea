using System.Numerics;
using System.Text.Json.Serialization;

namespace Skarn.Client;

/// <summary>
/// The stick that moves the player. This file holds what it says and how its knob moves; <c>JoyStickControl.Fingers.cs</c> finds the finger
/// that holds it. Its node and its knob are placed from the middle of their parents.
/// </summary>
public partial class JoyStickControl : Component, IPointerDown, IPointerUp, IDrag, IEndDrag
{
    Canvas? m_canvas;
    Rect m_rectTransform = null!;
    Rect? m_parentRect;
    Vector2 m_anchoredPosition;

    /// <summary>Where the finger is, where it shall be at the next update, and what is added to it without a finger.</summary>
    Vector2 m_localPoint, m_willLocalPoint, m_manualLocalPoint;
    bool m_lastLocked, m_lastPressed;
    bool m_canDrag = true;

    /// <summary>The stick jumps to where the finger lands.</summary>
    public bool clickMove;

    /// <summary>Where a finger takes the stick; its own rectangle when none is given.</summary>
    public Rect? m_boundRect;

    /// <summary>The knob.</summary>
    public Rect? content;

    /// <summary>A release over it does not count.</summary>
    public Rect? cancelRect;

    /// <summary>Radius of the dead zone.</summary>
    public float muteDistance = 10;
    public EventList onPointDownEvent = new();
    public EventList onPointUpEvent = new();
    public EventList onLockEvent = new();
    public EventList onUnlockEvent = new();

    public Vector2 direction { get; private set; }

    /// <summary>How far the knob is pulled, from 0 to 1.</summary>
    public float ratio { get; private set; }
    public Vector2 radioDirection => direction * ratio;
    public bool pressed { get; private set; }
    public bool canceled { get; private set; }
    public bool pointDown => !m_lastLocked && pressed && !m_lastPressed;

    /// <summary>Once after each release that counts.</summary>
    public bool pointUp
    {
        get
        {
            if (m_lastLocked || canceled || !m_lastPressed) return false;
            m_lastPressed = false;
            return true;
        }
    }

    public float radius => m_rectTransform ? m_rectTransform.size.X / 2 : 0;
    public Canvas? canvas => m_canvas ? m_canvas : m_canvas = Node.GetAbove<Canvas>();
    public Camera? eventCamera => canvas?.camera;

    [JsonIgnore]
    public bool locked
    {
        get => m_lastLocked;
        set
        {
            if (m_lastLocked == value) return;
            if (value) OnLock();
            else OnUnlock();
            m_lastLocked = value;
        }
    }

    protected override void OnCreated()
    {
        m_rectTransform = Node.GetOrAdd<Rect>();
        m_parentRect = Node.Parent?.Get<Rect>();
        m_anchoredPosition = m_rectTransform.anchoredPosition;
        if (!m_boundRect) m_boundRect = m_rectTransform;
    }

    public void Show() => Node.Active = true;
    public void Close() => Node.Active = false;

    public void IsCanDrag(bool canDrag)
    {
        m_canDrag = canDrag;
        content?.Node.Active = canDrag;
    }

    // ---- press and release

    void Press(Vector2 screen)
    {
        if (m_lastLocked || !eventCamera) return;
        if (clickMove && m_parentRect && m_parentRect.ScreenToLocal(screen, out var point)) MoveTo(point);
        onPointDownEvent.Raise();
        pressed = true;
        m_lastPressed = false;
    }

    /// <summary>The whole stick stays inside its parent.</summary>
    void MoveTo(Vector2 point)
    {
        Area around = m_parentRect!.area, own = m_rectTransform.area;
        var scale = new Vector2(Node.LocalScale.X, Node.LocalScale.Y);
        var low = new Vector2(around.X, around.Y) - new Vector2(own.X, own.Y) * scale;
        var high = new Vector2(around.Right, around.Top) - new Vector2(own.Right, own.Top) * scale;
        m_rectTransform.anchoredPosition = Vector2.Max(low, Vector2.Min(point, high));
    }

    // The canvas may tell of a release before or after the touches are looked at: the first counts.

    void Release(Vector2 screen)
    {
        if (m_lastLocked || !pressed || !eventCamera) return;
        onPointUpEvent.Raise();
        pressed = false;
        // At once: whoever stopped on the event must not find the old pull and go on.
        SetContentPosition(Vector2.Zero);
        if (cancelRect && cancelRect.ContainsScreenPoint(screen)) canceled = true;
    }

    public void OnPointerUp(PointerEvent pointer)
    {
        if (m_lastLocked || !pressed || !eventCamera) return;
        m_rectTransform.anchoredPosition = m_anchoredPosition;
        Release(pointer.Position);
        m_lastPressed = true;
    }

    // They only keep what lies below from being pressed or dragged.
    public void OnPointerDown(PointerEvent pointer) { }
    public void OnDrag(PointerEvent pointer) { }
    public void OnEndDrag(PointerEvent pointer) { }

    // ---- the knob

    public void SetWillContentPosition(Vector2 point) => m_willLocalPoint = point;

    void SetContentPosition(Vector2 point)
    {
        if (!m_canDrag) return;
        m_localPoint = m_willLocalPoint = point;
        PlaceContent();
    }

    void SetManualPosition(Vector2 offset)
    {
        if (!m_canDrag) return;
        m_manualLocalPoint = offset;
        PlaceContent();
    }

    void PlaceContent()
    {
        if (!content) return;
        var point = m_localPoint + m_manualLocalPoint;
        var distance = point.Length();
        if (distance < muteDistance || distance == 0)
        {
            (direction, ratio) = (Vector2.Zero, 0);
            content.anchoredPosition = Vector2.Zero;
            return;
        }
        direction = point / distance;
        ratio = distance > radius ? 1 : distance / radius;
        content.anchoredPosition = direction * MathF.Min(distance, radius);
    }

    // ---- without a finger

    /// <param name="direction">At most 1 long.</param>
    public void ManualSetContentPosition(Vector2 direction)
    {
        if (!m_lastLocked) SetManualPosition(direction * radius);
    }

    public void ManualPointDown()
    {
        if (m_lastLocked) return;
        pressed = true;
        onPointDownEvent.Raise();
    }

    public void ManulPointUp()
    {
        if (m_lastLocked) return;
        pressed = false;
        onPointUpEvent.Raise();
    }

    // ---- lock

    protected virtual void OnLock()
    {
        LetGo();
        canceled = true;
        onLockEvent.Raise();
    }

    protected virtual void OnUnlock()
    {
        LetGo();
        canceled = false;
        onUnlockEvent.Raise();
    }

    void LetGo()
    {
        pressed = m_lastPressed = false;
        SetContentPosition(Vector2.Zero);
        SetManualPosition(Vector2.Zero);
    }
}
