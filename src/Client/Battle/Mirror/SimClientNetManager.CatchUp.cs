using Skarn.Sim;

namespace Skarn.Client;

// While the mirror stands still, players see how far the battle has caught up.
public sealed partial class SimClientNetManager
{
    const float ProgressInterval = 0.2f;

    WaitingBox? mWaitingBox;
    Routine? mSimClientPauseRoutine;

    /// <summary>The battle catches up with the server's frames.</summary>
    public bool continueServer { get; private set; }

    /// <summary>From 0 to below 1, five times a second while the battle catches up.</summary>
    public event Action<float>? continueProcess;

    void OnPause()
    {
        Logger.Debug("simClientPause");
        continueServer = true;
        mMainPlayerIndex = 0;
        if (mSimClientPauseRoutine is not { IsDone: false }) mSimClientPauseRoutine = CoroutineHandler.StartStaticCoroutine(SimClientPauseRoutine());
        OnSimClientPauseEvent?.Invoke();
    }

    void OnResume()
    {
        Logger.Debug("simClientResume");
        EndCatchUp();
        OnSimClientResumeEvent?.Invoke();
    }

    void EndCatchUp()
    {
        CoroutineHandler.StopStaticCoroutine(mSimClientPauseRoutine);
        continueServer = false;
        if (mWaitingBox) mWaitingBox.Close();
        mWaitingBox = null;
    }

    Steps SimClientPauseRoutine()
    {
        var startFrame = ISimEngine.Instance?.frame ?? 0;
        while (ISimEngine.Instance is { } engine)
        {
            var progress = (engine.frame - startFrame) / (float)Math.Max(engine.frameContainer.FrameCount - startFrame, 1);
            continueProcess?.Invoke(progress);
            // Before the battle the loading window shows it.
            if (GameManager.Instance.curState != GameState.EnterBattle) ShowProgress(progress);
            yield return Wait.Seconds(ProgressInterval);
        }
    }

    void ShowProgress(float progress)
    {
        if (!mWaitingBox) mWaitingBox = WaitingBox.Show("");
        mWaitingBox?.SetText($"{TextManager.GetText("gamePause")}{progress * 100:F2}%");
    }
}
