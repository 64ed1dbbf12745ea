namespace Skarn.Client;

/// <summary>Keeps what its camera shows in step with a flat picture behind it: a high window shows more of both, not a larger hero on the same island.</summary>
public sealed class CanvasCamera : Component
{
    Camera m_Camera = null!;

    /// <summary>Half the visible height at a distance of 1, in windows of the usual shape.</summary>
    float m_Slope;

    protected override void OnCreated()
    {
        m_Camera = Node.Get<Camera>()!;
        m_Slope = MathF.Tan(m_Camera.FieldOfView * MathF.PI / 360);
    }

    protected override void OnFrame() => m_Camera.FieldOfView = MathF.Atan(m_Slope * Screen.CanvasSize.Y / Screen.CanvasHeight) * 360 / MathF.PI;
}
