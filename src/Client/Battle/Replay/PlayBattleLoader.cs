using System.Diagnostics;
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>
/// Plays a stored battle again, unseen and as fast as it can be computed, to check that this client comes to the same end. There is one engine
/// for all: while somebody else has it nothing is played, and a real battle that begins takes it away.
/// </summary>
public sealed partial class PlayBattleLoader
{
    public enum PlayState { none, play, pause, finish }

    /// <summary>Milliseconds of each fixed step: the game goes on meanwhile.</summary>
    const double StepTime = 10;

    /// <summary>An engine that has failed computes no more frames.</summary>
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(10);

    PlayState mPlayState;
    readonly FrameContainer mFrameContainer = new();
    int mCurrentFrame = -1;
    Routine? mStartCoroutine, mUpdateFrameDateCoroutine;

    /// <summary>The one that this loader has made.</summary>
    ISimEngine? mEngine;

    /// <summary>With the old state and the new one.</summary>
    public event Action<PlayState, PlayState>? OnPlayStateChanged;

    public event Action<int>? OnCurrentFrameChanged;

    public PlayState playState
    {
        get => mPlayState;
        private set
        {
            if (mPlayState == value) return;
            var old = mPlayState;
            mPlayState = value;
            OnPlayStateChanged?.Invoke(old, value);
        }
    }

    /// <summary>The last that the engine was given; -1 before the first.</summary>
    public int currentFrame
    {
        get => mCurrentFrame;
        private set
        {
            mCurrentFrame = value;
            if (value >= 0) OnCurrentFrameChanged?.Invoke(value);
        }
    }

    /// <summary>How the battle ended here; empty when it has not.</summary>
    public string simBattleResult { get; set; } = "";

    public BattleData? battleData { get; set; }

    /// <summary>The last frame before a pause; -1 for none.</summary>
    public int dstFrame { get; set; } = -1;

    /// <summary>Whether the next play keeps a digest of each frame.</summary>
    public bool genFrameMd5s { get; set; }

    /// <summary>Also while the content is still on its way.</summary>
    public bool isPlaying => mPlayState == PlayState.play || mStartCoroutine is { IsDone: false };

    bool IsEngineAlive => OwnsEngine && mEngine!.GetThreadState() != SimEngineThreadState.none;

    bool OwnsEngine => mEngine != null && ISimEngine.Instance == mEngine;

    /// <summary>Fetches a stored battle. What cannot be read is told like what cannot be fetched.</summary>
    public void Download(string url, Action<bool, string> onResult)
    {
        Stop(PlayState.none);
        // What the engine and the result say is of the former battle: nobody may take it for the next one's.
        Release();
        simBattleResult = "";
        battleData = null;
        var path = Path.Combine(AssetBundleManager.GetPersistentDataPath(), "playBattle.bin");
        CoroutineHandler.StartStaticCoroutine(INetDownloader.Instance.Download((ok, message) => onResult(ok && Load(path, out message), message), url, path));
    }

    bool Load(string path, out string message)
    {
        try
        {
            battleData = BattleData.Load(File.ReadAllBytes(path));
            message = "succeed";
            return true;
        }
        catch (Exception e) when (e is IOException or InvalidDataException or UnauthorizedAccessException or ArgumentException)
        {
            Logger.Error(e.Message);
            message = e.Message;
            return false;
        }
    }

    /// <summary>From the first frame. False when there is nothing to play, or a battle that must not be disturbed.</summary>
    public bool Play(int dstFrame)
    {
        if (battleData == null || isPlaying || mPlayState == PlayState.pause) return false;
        if (GameManager.Instance.curState >= GameState.ReadyBattle || (ISimEngine.Instance != null && !OwnsEngine)) return false;
        Release();
        mStartCoroutine = CoroutineHandler.StartStaticCoroutine(Start(battleData, dstFrame));
        return true;
    }

    Steps Start(BattleData data, int dstFrame)
    {
        simBattleResult = "";
        var engine = CreateEngine();
        var info = data.CreateInfo();
        var terrain = new SimSceneConfig();
        for (var content = BattleContent.Load(info, terrain); content.MoveNext();)
        {
            yield return content.Current;
            // Else this would go on to write into the configuration of another battle.
            if (!OwnsEngine) yield break;
        }
        engine.Start(new SimSceneInfo(terrain), SimClient.Instance!, data.frameTime, info);
        mCurrentFrame = -1;
        this.dstFrame = dstFrame;
        playState = PlayState.play;
        mUpdateFrameDateCoroutine = CoroutineHandler.StartStaticCoroutine(UpdateFrameData(data, engine));
    }

    ISimEngine CreateEngine()
    {
        var engine = mEngine = NetBattleManager.CreateEngine(mFrameContainer);
        engine.SetLoadingScene(true);
        engine.genFrameMd5s = genFrameMd5s;
        ISimLogicManage.Instance!.Init();
        SimClient.Instance!.RegEventCallback(SimClient.EventType.OnEnd, new SimClient.EventHandle(OnSimClientEnd));
        SimClient.Instance.RegEventCallback(SimClient.EventType.OnStopBattle, new SimClient.EventStopBattle(OnSimStopBattle));
        return engine;
    }

    /// <summary>Gives the engine the next frame when it has taken the last.</summary>
    Steps UpdateFrameData(BattleData data, ISimEngine engine)
    {
        var progress = Stopwatch.GetTimestamp();
        while (OwnsEngine)
        {
            var start = Stopwatch.GetTimestamp();
            if (mPlayState != PlayState.play) progress = start;
            while (OwnsEngine && mPlayState == PlayState.play && Stopwatch.GetElapsedTime(start).TotalMilliseconds <= StepTime)
            {
                // Before its thread runs the engine's frame says nothing.
                if (engine.GetThreadState() != SimEngineThreadState.none && engine.frame >= currentFrame)
                {
                    AddNextFrame(data);
                    progress = Stopwatch.GetTimestamp();
                }
                SimClient.Instance?.Update();
            }
            // A frame counts as taken before it is computed: the last may still bring the end.
            if (OwnsEngine && mPlayState == PlayState.finish) SimClient.Instance?.Update();
            if (Stopwatch.GetElapsedTime(progress) > Patience)
            {
                Logger.Error($"The battle does not go on after frame {engine.frame}");
                Stop(PlayState.none);
            }
            yield return Wait.FixedStep;
        }
        playState = PlayState.none;
    }

    void AddNextFrame(BattleData data)
    {
        var next = currentFrame + 1;
        if (next >= data.frames.Count)
        {
            Stop(PlayState.finish);
        }
        else if (dstFrame >= 0 && next > dstFrame)
        {
            Pause();
        }
        else
        {
            var (offset, length) = data.frames[next];
            mFrameContainer.AddFrame(next, data.frameData, offset, length);
            currentFrame = next;
        }
    }

    public void Pause()
    {
        if (mPlayState != PlayState.play) return;
        if (IsEngineAlive) mEngine!.Pause();
        playState = PlayState.pause;
    }

    public void Resume(int dstFrame)
    {
        if (mPlayState != PlayState.pause) return;
        this.dstFrame = dstFrame;
        if (IsEngineAlive) mEngine!.Resume();
        playState = PlayState.play;
    }

    /// <summary>The engine stays as it is, to be looked at.</summary>
    public void Stop(PlayState state)
    {
        if (mPlayState is not (PlayState.play or PlayState.pause)) return;
        if (mPlayState == PlayState.play && OwnsEngine && mEngine!.GetThreadState() == SimEngineThreadState.running) mEngine.Pause();
        playState = state;
    }

    /// <summary>Gives the engine back.</summary>
    public void Release()
    {
        CoroutineHandler.StopStaticCoroutine(mStartCoroutine);
        CoroutineHandler.StopStaticCoroutine(mUpdateFrameDateCoroutine);
        if (OwnsEngine)
        {
            mEngine!.Stop();
            ISimLogicManage.Instance?.Shut();
            ISimLogicManage.Release();
            SimClient.Release();
            ISimEngine.Release();
        }
        mEngine = null;
        mFrameContainer.Clear();
    }

    void OnSimStopBattle(object? sender, SimClient.EventStopBattleArgs e)
    {
        simBattleResult = e.battleResult;
        // It is on its way out by itself; what it has computed can be looked at when it is.
        mEngine!.Stop();
        Stop(PlayState.finish);
    }

    void OnSimClientEnd(object? sender) => Stop(PlayState.none);
}
