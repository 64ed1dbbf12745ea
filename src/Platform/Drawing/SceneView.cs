namespace Skarn.Platform;

/// <summary>What the scene has to show. Components enter and leave these lists themselves while they run.</summary>
public sealed class SceneView
{
    public static SceneView Current => GameLoop.Current.View;

    public List<Camera> Cameras { get; } = [];
    public List<ICanvas> Canvases { get; } = [];
}
