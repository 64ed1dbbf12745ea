using System.Runtime.ExceptionServices;

namespace Skarn.BattleRunner;

/// <summary>A battle, played to its end as fast as the machine can. There is one engine for each process: play one after the other.</summary>
public sealed class BattleRun : ISimFrameContainer, ISimClient
{
    readonly ManualResetEventSlim _done = new();
    readonly BattleData _battle;
    readonly Action<int>? _afterFrame;

    /// <summary>What the look after a frame has thrown. The engine would go on with the same frame for ever.</summary>
    ExceptionDispatchInfo? _failure;

    /// <summary>How many frames the battle took.</summary>
    public int Frames { get; }

    /// <summary>A <see cref="BattleResult"/> as JSON; empty when the battle was not over with its last frame.</summary>
    public string Result { get; private set; } = "";

    /// <summary>One line for each frame.</summary>
    public string Digests { get; }
    public string[] Errors { get; }

    /// <param name="content">For all battles of the process.</param>
    /// <param name="battle">Its frames are the input.</param>
    /// <param name="digests">Whether they are made. They cost more than the battle.</param>
    /// <param name="afterFrame">Looks at the state after each frame.</param>
    public BattleRun(GameContent content, BattleData battle, bool digests = true, Action<int>? afterFrame = null)
    {
        _battle = battle;
        _afterFrame = afterFrame;
        // The version stands in the result.
        ISimEngine.Create(battle.battleResult != "" ? BattleResult.Parse(battle.battleResult).version! : "1.0");
        var engine = ISimEngine.Instance!;
        engine.logger = content.Log;
        engine.frameContainer = this;
        engine.genFrameMd5s = digests;
        ISimLogicManage.Create();
        ISimLogicManage.Instance!.Init();
        var (scene, info) = GameContent.LoadBattle(battle);
        engine.Start(scene, this, battle.frameTime, info);
        _done.Wait();
        engine.Stop();

        Frames = engine.frame + 1;
        Look(engine.frame);
        Digests = engine.QueryInfo(SimEngineInfoType.allFrameMd5, "");
        ISimLogicManage.Instance.Shut();
        ISimLogicManage.Release();
        ISimEngine.Release();
        Errors = content.Log.Take();
        _failure?.Throw();
    }

    void Look(int frame)
    {
        if (_failure != null) return;
        try
        {
            _afterFrame?.Invoke(frame);
        }
        catch (Exception e)
        {
            _failure = ExceptionDispatchInfo.Capture(e);
            _done.Set();
        }
    }

    int ISimFrameContainer.FrameCount
    {
        get
        {
            if (ISimEngine.Instance!.frame == _battle.PlayedFrames - 1) _done.Set();
            return _battle.PlayedFrames;
        }
    }

    byte[]? ISimFrameContainer.GetFrame(int frame, out int start, out int length)
    {
        if (frame > 0) Look(frame - 1);
        (start, length) = _battle.frames[frame];
        return _battle.frameData;
    }

    bool ISimClient.Input(SimMessageType messageType, byte[]? data, int start, int length)
    {
        if (messageType == SimMessageType.stopBattle) Result = new LoadArchive(data!, start, length).ReadString();
        if (messageType == SimMessageType.end) _done.Set();
        return true;
    }

    bool ISimClient.Init() => true;
    bool ISimClient.Shut() => true;
}
