namespace Skarn.Sim.Tests;

/// <summary>
/// A started engine together with all that it meets: frames, mirror and log.
/// <see cref="Run"/> returns when the frames are processed. Until the next call the engine rests, so a test may use it from its own thread.
/// </summary>
sealed class TestEngine : ISimFrameContainer, ISimClient, ILogger, IDisposable
{
    readonly Lock _lock = new();
    readonly ManualResetEventSlim _resting = new();
    int _frameCount;

    public readonly ISimEngine Engine;
    public readonly List<(SimMessageType Type, string Bytes)> Messages = [];
    public readonly List<string> Lines = [];

    /// <summary>With what the rules ended the battle, if they did.</summary>
    public string? BattleResult;

    /// <summary>A frame that has not arrived while later ones have.</summary>
    public int? MissingFrame;

    readonly Func<int, byte[]>? _input;

    /// <param name="setUp">Runs before the start, as the rule modules' set-up does.</param>
    /// <param name="frames">Frames that wait already.</param>
    /// <param name="battleInfo">The set-up of a real battle, whose rules bring their own prototypes.</param>
    /// <param name="input">What stands in each frame.</param>
    public TestEngine(Action<ISimEngine>? setUp = null, int frames = 0, BattleInfo? battleInfo = null, Func<int, byte[]>? input = null)
    {
        _input = input;
        ISimEngine.Create("1.0");
        Engine = ISimEngine.Instance!;
        Engine.logger = this;
        Engine.frameContainer = this;
        if (battleInfo == null) Engine.RegEventCallback("engine", SimEventType.onStart, (object? _, StartEventArgs _) => AddPrototypes());
        setUp?.Invoke(Engine);
        _frameCount = frames;
        Engine.Start(new SimSceneInfo(SampleContent.Terrain()), this, 50, (object?)battleInfo ?? "set-up");
        WaitForRest();
    }

    void AddPrototypes()
    {
        Add(SimObjectType.scene, "scene");
        Add(SimObjectType.player, "player");
        Add(SimObjectType.npc, "npc");
        Add(SimObjectType.item, "item");
        Add(SimObjectType.item, "bufferItem");
        Add(SimObjectType.bullet, "bullet");
        Add(SimObjectType.helper, "helper");

        void Add(SimObjectType type, string logicType)
        {
            var attributes = new ObjectAttrContainer();
            attributes.Add("hp", 100, true, true);
            attributes.Add("gold", 0, true, false);
            attributes.Add("cantCollide", 0, false, false);
            attributes.Add("rushAngle", 0, false, false);
            var records = new ObjectRecordContainer();
            records.Add("skills", [VarType.Int32, VarType.String], true, true);
            records.Add("flags", [VarType.Int64], false, false);
            Engine.AddSimObjectProto(type, logicType, attributes, records);
        }
    }

    /// <summary>Puts an upright body of radius 50 at exactly this place.</summary>
    public ObjectID Add(string logicType, int x = 0, int z = 0)
    {
        var collide = (SimCapsuleCollide)SimCollideFactory.get(SimCollideType.capsule);
        collide.radius = 50;
        collide.height = 150;
        return Engine.CreateSimObject(logicType, x, 0, z, 0, collide, true);
    }

    public void Run(int frames)
    {
        lock (_lock)
        {
            _resting.Reset();
            _frameCount += frames;
        }
        WaitForRest();
    }

    void WaitForRest() => Assert.True(_resting.Wait(TimeSpan.FromMinutes(1)), "The engine's thread has ended or hangs:\n" + string.Join('\n', Lines));

    int ISimFrameContainer.FrameCount
    {
        get
        {
            lock (_lock)
            {
                if (Engine.frame == _frameCount - 1 || Engine.frame + 1 == MissingFrame) _resting.Set();
                return _frameCount;
            }
        }
    }

    byte[]? ISimFrameContainer.GetFrame(int frame, out int start, out int length)
    {
        var data = _input?.Invoke(frame) ?? [];
        start = 0;
        length = data.Length;
        return frame == MissingFrame ? null : data;
    }

    bool ISimClient.Input(SimMessageType messageType, byte[]? data, int start, int length)
    {
        Messages.Add((messageType, Convert.ToHexString(data.AsSpan(start, length))));
        if (messageType == SimMessageType.stopBattle)
        {
            Assert.Null(BattleResult);
            BattleResult = new LoadArchive(data!, start, length).ReadString();
        }
        if (messageType == SimMessageType.end) _resting.Set();
        return true;
    }

    bool ISimClient.Init() => true;
    bool ISimClient.Shut() => true;

    void ILogger.Debug(object? message) => Log("debug", message);
    void ILogger.Warning(object? message) => Log("warning", message);
    void ILogger.Error(object? message) => Log("error", message is Exception e ? e.Message : message);
    void ILogger.Exception(Exception e) => Log("exception", e.Message);
    void ILogger.Assert(bool condition, string message) => Log("assert", message);

    void Log(string level, object? message)
    {
        lock (Lines) Lines.Add($"{level} {message}");
    }

    /// <summary>Errors since the last call.</summary>
    public string[] TakeErrors()
    {
        lock (Lines)
        {
            var errors = Lines.Where(line => line.StartsWith("e")).ToArray();
            Lines.Clear();
            return errors;
        }
    }

    public void Dispose()
    {
        Engine.Stop();
        ISimEngine.Release();
    }
}
