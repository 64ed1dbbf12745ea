/*
 * Gives other code the training camera through a static reference, which the instance created last
 * takes over and which is cleared when the application ends.
 */
namespace Skarn.Client;

/// <summary>Marks the camera that shows the training ground.</summary>
public sealed class TrainCamera : Component
{
    static TrainCamera? m_Current;
    Camera m_Camera = null!;

    static TrainCamera() => Application.Ended += static () => m_Current = null;

    public static TrainCamera? current => m_Current ? m_Current : null;

    public Camera camera => m_Camera;

    /// <summary>None without one.</summary>
    public static Camera? GetCamera() => current?.camera;

    protected override void OnCreated()
    {
        m_Current = this;
        m_Camera = Get<Camera>()!;
    }
}
