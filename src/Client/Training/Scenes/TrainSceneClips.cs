namespace Skarn.Client;

/// <summary>What happens around a training scene: its windows, and the way out.</summary>
public sealed class TrainSceneTrack : TimelineTrack;

/// <summary>Lets players leave the scene after a while. The time goes on while a task holds the timeline.</summary>
public sealed class TrainSceneControlClip : TimelineClip
{
    public bool canAutoSkip = true;

    /// <summary>Seconds.</summary>
    public float skipMaxWaitTime = 20;

    protected override ClipBehaviour CreateBehaviour(Director director) => new TrainSceneControlBehaviour(canAutoSkip, skipMaxWaitTime);

    sealed class TrainSceneControlBehaviour(bool canAutoSkip, float skipMaxWaitTime) : ClipBehaviour
    {
        float m_Time;
        bool m_ShowSkip;

        protected override void OnClipStarted()
        {
            m_Time = 0;
            m_ShowSkip = false;
        }

        protected override void OnFrame(object? bound, PlayingClip clip)
        {
            if (!canAutoSkip) return;
            m_Time += Time.Delta;
            if (m_Time < skipMaxWaitTime || m_ShowSkip) return;
            m_ShowSkip = true;
            TrainSkipWindow.ShowSkip(TrainSceneManager.current.ExitTrainScenePlay);
        }

        protected override void OnGraphStopped() => TrainSkipWindow.CloseSkip();
    }
}

/// <summary>Opens a window, which stays until the scene's timeline ends.</summary>
public sealed class TrainSceneShowWindowClip : TimelineClip
{
    public string windowName = "";

    protected override ClipBehaviour? CreateBehaviour(Director director) => windowName == "" ? null : new TrainSceneShowWindowBehaviour(windowName);

    sealed class TrainSceneShowWindowBehaviour(string windowName) : ClipBehaviour
    {
        protected override void OnClipStarted() => WindowDatabase.ShowWindow(windowName);
        protected override void OnGraphStopped() => WindowDatabase.CloseWindow(windowName);
    }
}
