namespace Skarn.Client;

/// <summary>The camera that shows the scene, found once for each scene.</summary>
public static class CameraManager
{
    static Camera? m_Camera;
    static CameraBrain? m_Brain;

    /// <summary>None in a scene without one.</summary>
    public static Camera? camera
    {
        // The main one begins the picture; all others only draw over it.
        get => m_Camera ? m_Camera : m_Camera = SceneView.Current.Cameras.Find(static seen => seen is { Target: null, ClearColor: not null });
        set => m_Camera = value;
    }

    /// <summary>What blends the views of virtual cameras into the main camera.</summary>
    public static CameraBrain? brain => m_Brain ? m_Brain : m_Brain = camera?.Node.GetOrAdd<CameraBrain>();
}
