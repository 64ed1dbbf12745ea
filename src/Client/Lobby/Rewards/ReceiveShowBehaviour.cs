namespace Skarn.Client;

/// <summary>Remembers that the player has tapped, for the <see cref="ReceiveTimeMachineTrack"/> of the same view.</summary>
public sealed class ReceiveShowBehaviour : Component
{
    public bool canSkipPlaying { get; set; }

    protected override void OnCreated()
    {
        if (Node.GetBelow<Button>() is { } button) button.onClick += () => canSkipPlaying = true;
    }

    public void ResetSkip() => canSkipPlaying = false;
}
