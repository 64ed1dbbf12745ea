namespace Skarn.Sim;

/// <summary>
/// Runs one battle on a thread of its own: takes the stored input frames one by one and tells the mirror what changed.
/// This file holds the life cycle and the frame loop; each other part is one subject.
/// </summary>
sealed partial class SimEngine : ISimEngine
{
    /// <summary>Waiting frames from which on the mirror stands still until the engine has caught up.</summary>
    const int mNeedPauseFrames = 200;

    // Shared with the client's thread.
    volatile bool mRunning;
    volatile bool mEnginePause;
    volatile bool mLoadingScene;
    volatile bool mClientPaused;
    volatile SimEngineThreadState mThreadState;
    volatile int mFrame;
    volatile int mTick;
    volatile int mFrameTime = 50;

    Thread? mThread;
    SimObjectFactory mSimObjectFactory = null!;
    ISimSceneInfo mSceneInfo = null!;
    ILogger mLogger = null!;
    ISimFrameContainer mFrameContainer = null!;
    ISimClient? mSimClient;
    object mStartInfo = null!;

    public override bool clientPaused => mClientPaused;
    public override int tick => mTick;
    public override int frame => mFrame;
    public override int frameTick => mFrameTime;
    public override ILogger logger { get => mLogger; set => mLogger = value; }
    public override ISimFrameContainer frameContainer { get => mFrameContainer; set => mFrameContainer = value; }
    public override ISimSceneInfo sceneInfo => mSceneInfo;

    public override SimEngineThreadState GetThreadState() => mThreadState;

    public override bool Start(ISimSceneInfo sceneInfo, ISimClient simClient, int frameTime, object info)
    {
        if (mRunning) return false;
        mThread?.Join(); // The rules ended the last run: it may still be on its way out.
        mRunning = true;
        mFrameTime = frameTime;
        mEnginePause = false;
        mFrame = 0;
        mTick = 0;

        mSimObjectFactory = new(this);
        mSceneInfo = sceneInfo;
        mSimClient = simClient;
        mStartInfo = info;
        mMainPlayer = ObjectID.Null;
        InitSceneGrid();
        simClient.Init();

        mThread = new(DoWait) { Name = "Battle", IsBackground = true };
        mThread.Start();
        mLogger.Debug($"SimEngine Start, {mThread.ManagedThreadId}");
        return true;
    }

    public override bool Stop()
    {
        mLogger.Debug("SimEngine Stop");
        if (mThread != null)
        {
            mRunning = false;
            mThread.Join();
            mThread = null;
        }
        mLogger.Debug("SimEngine Stop, Thread ended");

        mSimClient?.Shut();
        mSimClient = null;
        return true;
    }

    public override bool Pause() => SetPause(true, "SimEngine Pause");

    public override bool Resume() => SetPause(false, "SimEngine Resume");

    bool SetPause(bool value, string name)
    {
        if (!mRunning)
        {
            mLogger.Error(name + " failed, not in running");
            return false;
        }
        mEnginePause = value;
        mLogger.Debug(name);
        return true;
    }

    public override void SetLoadingScene(bool value) => mLoadingScene = value;

    public override void StartBattle()
    {
        mLogger.Debug("SimEngine StartBattle");
        ClientStartBattle();
    }

    public override void StepBattle(int step, string stepResult)
    {
        mLogger.Debug($"SimEngine StepBattle, {step}, {stepResult}");
        ClientStepBattle(step, stepResult);
    }

    public override void StopBattle(string battleResult)
    {
        mLogger.Debug("SimEngine StopBattle, " + battleResult);
        ClientStopBattle(battleResult);
        mRunning = false;
    }

    /// <summary>The engine's thread.</summary>
    void DoWait()
    {
        try
        {
            mFrameMd5sStringBuilder.Clear();
            ClientBegin();
            mClientPaused = false;
            mFrame = -1;
            mTick = 0;
            TriggerStart(mStartInfo);
            ClientSyncProto();

            while (mRunning)
            {
                if (mEnginePause)
                {
                    mThreadState = SimEngineThreadState.paused;
                }
                else
                {
                    mThreadState = SimEngineThreadState.running;
                    ProcessFrames();
                }
                Thread.Sleep(1);
            }

            TriggerStop();
            ClientEnd();
        }
        catch (Exception e)
        {
            mLogger.Exception(e);
        }
        mThreadState = SimEngineThreadState.none;
    }

    /// <summary>One pass: all frames that have arrived, up to the first that is missing.</summary>
    void ProcessFrames()
    {
        if (mLoadingScene && !mClientPaused)
        {
            PauseClient();
            mLogger.Warning("Scene Is Loading! Client Pause!");
        }

        var last = mFrameContainer.FrameCount - 1;
        if (last < mFrame) mFrame = last; // The store was emptied under us.
        else HoldOrReleaseClient(last);

        while (mRunning && mFrame < last)
        {
            if (mFrameContainer.GetFrame(mFrame + 1, out var start, out var length) is not { } data) break;
            mFrame++;
            mTick = mFrameTime * mFrame;
            ProcessFrame(data, start, length);
        }
    }

    /// <summary>The mirror stands still while the engine is far behind, until a pass finds a single new frame.</summary>
    void HoldOrReleaseClient(int last)
    {
        var waiting = last - mFrame;
        if (waiting == 1)
        {
            if (!mClientPaused || mLoadingScene) return;
            mClientPaused = false;
            ClientResume();
            if (mSimObjectFactory.GetSimObject(mMainPlayer) is ISimMovable player) ClientStopAt(player, true);
            mLogger.Warning($"SimEngine.Dowait, client resume frame:{mFrame}, max_frame:{last}");
        }
        else if (waiting >= mNeedPauseFrames)
        {
            mLogger.Debug($"process multi frame {waiting}");
            if (mClientPaused) return;
            PauseClient();
            mLogger.Warning($"SimEngine.Dowait, client pause frame:{mFrame}, max_frame:{last}");
        }
    }

    void PauseClient()
    {
        ClientPause();
        mClientPaused = true;
    }

    void ProcessFrame(byte[] data, int start, int length)
    {
        UpdateMotion();
        UpdateSpring();
        UpdateHeartBeats();
        TriggerFrame(mFrame, data, start, length);
        mSimObjectFactory.ClearDeleted();
        if (genFrameMd5s) GenFrameMd5();
    }
}
