/*
 * While enabled, answers each Filming call by copying the pose and half height of the last virtual
 * camera in the list to its own node and camera. Running impulses are summed into an offset on
 * top.
 */
using System.Numerics;

namespace Skarn.Platform;

/// <summary>Moves the camera beside it to the virtual camera that is in charge, and shakes it.</summary>
public sealed class CameraBrain : Component
{
    protected internal override void OnEnabled() => GameLoop.Current.Filming += Film;
    protected internal override void OnDisabled() => GameLoop.Current.Filming -= Film;

    void Film()
    {
        var view = SceneView.Current;
        if (Get<Camera>() is not { } camera || view.VirtualCameras.Count == 0) return;
        var shown = view.VirtualCameras[^1];
        shown.Place();
        Node.Rotation = shown.Node.Rotation;
        // Turned by the rotation just set, so the shake follows the camera's own axes.
        Node.Position = shown.Node.Position + Vector3.Transform(Shake(view), Node.Rotation);
        camera.HalfHeight = shown.HalfHeight;
    }

    static Vector3 Shake(SceneView view)
    {
        var sum = Vector3.Zero;
        // Backwards, so that a removal shifts only entries already visited.
        for (var i = view.Impulses.Count - 1; i >= 0; i--)
        {
            var (source, start) = view.Impulses[i];
            // A share of the duration: 0.5 into 2 gives 0.25.
            var age = (float)(Time.Now - start) / source.Duration;
            if (age >= 1) view.Impulses.RemoveAt(i);
            else sum += source.At(age);
        }
        return sum;
    }
}
