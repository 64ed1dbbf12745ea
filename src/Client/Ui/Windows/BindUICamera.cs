namespace Skarn.Client;

/// <summary>Keeps the UI camera where the scene's camera is, so that places in the scene and on canvases meet.</summary>
public sealed class BindUICamera : Component
{
    protected override void OnAfterFrame()
    {
        if (CameraManager.camera is not { } main) return;
        (Node.Position, Node.Rotation) = (main.Node.Position, main.Node.Rotation);
    }
}
