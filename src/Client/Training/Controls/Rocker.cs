using System.Numerics;

namespace Skarn.Client;

/// <summary>A stick of the training ground. Its value may be longer than 1; its knob stays on the rim.</summary>
public sealed class Rocker : Component, IPointerDown, IPointerUp, IDrag, IEndDrag
{
    /// <summary>Squared: shorter is nothing.</summary>
    const float Nothing = 1e-10f;

    float m_Radius;
    Vector2 m_Value, m_LastSetValue;
    bool m_IsPress;
    Rect m_RectTransform = null!;

    /// <summary>Its knob.</summary>
    public Rect? target;

    /// <summary>The share of its value that it loses in each frame once it is let go.</summary>
    public float dampValue = 0.5f;

    public Vector2 value => m_Value;

    internal static bool IsZero(Vector2 value) => value.LengthSquared() < Nothing;

    protected override void OnCreated() => m_RectTransform = Node.GetOrAdd<Rect>();
    protected override void OnStarted() => m_Radius = m_RectTransform.sizeDelta.X / 2;

    public void OnPointerDown(PointerEvent pointer)
    {
        m_IsPress = true;
        Pull(pointer);
    }

    public void OnDrag(PointerEvent pointer) => Pull(pointer);
    public void OnEndDrag(PointerEvent pointer) => m_IsPress = false;
    public void OnPointerUp(PointerEvent pointer) => m_IsPress = false;

    void Pull(PointerEvent pointer)
    {
        // Touched before its first frame, it does not know its size yet.
        if (m_Radius > 0 && m_RectTransform.ScreenToLocal(pointer.Position, out var point)) m_Value = point / m_Radius;
    }

    /// <summary>Pulls it without a finger. Only changes count, so that resting keys leave it to the finger.</summary>
    public void SetValue(Vector2 value)
    {
        if (IsZero(value - m_LastSetValue)) return;
        m_LastSetValue = value;
        m_IsPress = !IsZero(value);
        m_Value = value;
    }

    protected override void OnFrame()
    {
        if (!m_IsPress) m_Value -= m_Value * dampValue;
        if (m_Value.Length() <= 1e-5f) m_Value = Vector2.Zero;
        target?.anchoredPosition = (m_Value.Length() > 1 ? Vector2.Normalize(m_Value) : m_Value) * m_Radius;
    }
}
