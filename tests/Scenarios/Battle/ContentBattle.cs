using Skarn.Foundation;
using Skarn.Sim;

namespace Skarn.Scenarios;

/// <summary>
/// A battle with the game's own content, loaded as the game loads it, and played by computer players alone: one of each hero that
/// is given, the first half of them in the first group.
/// </summary>
sealed class ContentBattle : ISimFrameContainer, ISimClient, ILogger, IDisposable
{
    const int FrameTime = 50;
    const int Seconds = 120;

    readonly ManualResetEventSlim _resting = new();
    readonly List<string> _errors = [];
    readonly GameContent _content;
    readonly byte[] _begin;
    volatile int _frameCount;

    public ContentBattle(BattleType type, string sceneName, params int[] heroes)
    {
        Logger.SetLogger(this);
        _content = new(Keep);

        ISimEngine.Create("1.0");
        var engine = ISimEngine.Instance!;
        (engine.logger, engine.frameContainer, engine.genFrameMd5s) = (this, this, true);
        ISimLogicManage.Create();
        ISimLogicManage.Instance!.Init();
        var info = new BattleInfo { battleType = type.ToString(), resource = sceneName, playerCount = heroes.Length, groupCount = 2, battleTime = Seconds, frameTime = FrameTime };
        var scene = _content.Load(info);

        _begin = Begin(heroes);
        engine.Start(scene, this, FrameTime, info);
    }

    public ConfigManage Config => ConfigManage.Instance!;

    static byte[] Begin(int[] heroes)
    {
        var writer = new StoreArchive(256);
        writer.WriteInt8(0);                                    // begins a battle
        writer.WriteInt32(1);                                   // seed
        writer.WriteInt32(Seconds * 1000 / FrameTime);
        writer.WriteInt8(0);                                    // human players
        writer.WriteInt8(1);                                    // the free places are filled
        foreach (var hero in heroes)
        {
            writer.WriteString($"Bot {hero}");
            writer.WriteInt32(hero);
            writer.WriteInt32(1);
        }
        return writer.GetData()[..writer.GetLength()];
    }

    /// <summary>Lets the time pass, in whole frames. Until the next call the engine rests.</summary>
    public void Run(int milliseconds)
    {
        _resting.Reset();
        _frameCount += milliseconds / FrameTime;
        if (!_resting.Wait(TimeSpan.FromMinutes(1))) Assert.Fail("The battle hangs:\n" + string.Join('\n', TakeErrors()));
    }

    /// <summary>Errors in the log since the last call.</summary>
    public string[] TakeErrors()
    {
        lock (_errors)
        {
            string[] taken = [.. _errors];
            _errors.Clear();
            return taken;
        }
    }

    public void Dispose()
    {
        ISimEngine.Instance!.Stop();
        ISimLogicManage.Instance!.Shut();
        ISimLogicManage.Release();
        ISimEngine.Release();
        _content.Dispose();
        Logger.SetLogger(null);
    }

    int ISimFrameContainer.FrameCount
    {
        get
        {
            if (ISimEngine.Instance!.frame == _frameCount - 1) _resting.Set();
            return _frameCount;
        }
    }

    byte[] ISimFrameContainer.GetFrame(int frame, out int start, out int length)
    {
        var data = frame == 0 ? _begin : [];
        (start, length) = (0, data.Length);
        return data;
    }

    bool ISimClient.Init() => true;
    bool ISimClient.Input(SimMessageType messageType, byte[]? data, int start, int length) => true;
    bool ISimClient.Shut() => true;

    void ILogger.Debug(object? message) { }
    void ILogger.Warning(object? message) { }
    void ILogger.Error(object? message) => Keep(message);
    void ILogger.Exception(Exception e) => Keep(e);
    void ILogger.Assert(bool condition, string message) => Keep(message);

    void Keep(object? message)
    {
        lock (_errors) _errors.Add($"{message}");
    }
}
