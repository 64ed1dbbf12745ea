namespace Skarn.Client;

/// <summary>The virtual camera beside it follows the player's hero.</summary>
public sealed class BindTrainPlayerToCamera : Component
{
    protected override void OnStarted()
    {
        if (TrainPlayer.current?.Node is { } hero && Get<VirtualCamera>() is { } camera) camera.Follow = camera.LookAt = hero;
    }
}
