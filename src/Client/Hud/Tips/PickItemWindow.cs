using System.Numerics;

namespace Skarn.Client;

/// <summary>A bar in the scene that fills while something is picked up.</summary>
public sealed class PickItemWindow : Component
{
    float m_duration;
    double m_startTime;

    public Slider? m_slider;

    /// <summary>From the thing.</summary>
    public Vector3 m_offset = new(0, 150, 0);

    /// <summary>Seconds for which a full bar waits for somebody to take it away.</summary>
    public float m_waitCloseTime = 2;

    float value => (float)(Time.Now - m_startTime);

    public bool needClose => value >= m_duration + m_waitCloseTime;

    public void Show(float duration)
    {
        (m_duration, m_startTime) = (duration, Time.Now);
        m_slider?.maxValue = duration;
    }

    public void OnUpdate(Vector3 position, Quaternion rotation)
    {
        (Node.Position, Node.Rotation) = (position + m_offset, rotation);
        m_slider?.value = value;
    }
}
