namespace Skarn.Client;

/// <summary>Makes a scene a training scene: the director beside it plays what happens there, and when that ends the player is back in the lobby.</summary>
public sealed class TrainScene : Component
{
    /// <summary>The key of the scene with which new players begin.</summary>
    public const string FirstTrain = "train1";

    Director m_Director = null!;
    bool m_IsPlayed;

    public event Action? stopped;

    protected override void OnCreated()
    {
        m_Director = Get<Director>()!;
        m_Director.PlayOnActivation = false;
        m_Director.Stopped += OnStopped;
        m_Director.Play();
        TouchEffectPanel.Disable();
        TrainSceneManager.current.SetTrainScene(this);
    }

    public void Stop() => m_Director.Stop();

    void OnStopped(Director director)
    {
        // With the scene itself, whose successor has come already.
        if (!this) return;
        m_IsPlayed = true;
        Listeners.Call(stopped, static listener => listener());
    }

    protected override void OnDestroyed()
    {
        TouchEffectPanel.Enable();
        // Who closes the game or loses the connection begins anew.
        if (m_IsPlayed && NetTrainInfo.Instance is { } trains && !trains.IsTrainComplete(FirstTrain)) trains.CompleteTrain(FirstTrain);
    }
}
