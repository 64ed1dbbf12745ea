namespace Skarn.Client;

/// <summary>The music of a scene.</summary>
public sealed class MusicBehaviour : Component
{
    public string clipKey = "";
    /// <summary>How much of the volume changes in a second.</summary>
    public float crossFadeRate = 1.5f;
    public bool loop = true;
    /// <summary>In seconds.</summary>
    public float startDelay;

    protected override void OnStarted() => StartRoutine(Start());

    Steps Start()
    {
        if (startDelay > 0) yield return Wait.Seconds(startDelay);
        MusicManager.current.Play(clipKey, crossFadeRate, loop);
    }
}
