using BenchmarkDotNet.Attributes;
using Skarn.Foundation;
using Skarn.Sim;

namespace Skarn.Bench;

/// <summary>
/// One frame of a full battle: 200 objects, 60 of them on the move through a crowd. May take 150 µs and allocate nothing.
/// The digest, which only replays write, may cost as much again.
/// </summary>
[MemoryDiagnoser]
public class EngineBenchmarks : ISimFrameContainer, ISimClient, ILogger
{
    const int FramesPerRun = 2000;

    static readonly byte[] EmptyFrame = [];

    readonly Lock _lock = new();
    readonly ManualResetEventSlim _done = new();
    readonly List<ObjectID> _movers = [];
    ISimEngine _engine = null!;
    int _frameCount;

    [Params(false, true)]
    public bool Digests;

    [GlobalSetup]
    public void Start()
    {
        ISimEngine.Create("1.0");
        _engine = ISimEngine.Instance!;
        _engine.logger = this;
        _engine.frameContainer = this;
        _engine.genFrameMd5s = Digests;
        _engine.RegEventCallback("engine", SimEventType.onStart, OnStart);
        _engine.RegEventCallback("player", SimEventType.onMoved, OnMoved);
        _engine.RegEventCallback("bullet", SimEventType.onMoved, OnMoved);
        _engine.RegEventCallback("player", SimEventType.onCheckCollide, OnCheckCollide);
        var ground = new SimSceneConfig
        {
            BeginX = -2000,
            BeginZ = -2000,
            Rows = 40,
            Cols = 40,
            CellSize = 100,
            GridHeights = new int[40, 40],
            StepHeight = 50,
            MinHeight = -50,
            MaxHeight = 1000,
        };
        _engine.Start(new SimSceneInfo(ground), this, 50, "");
        Frame();
    }

    [GlobalCleanup]
    public void Stop()
    {
        _engine.Stop();
        ISimEngine.Release();
    }

    [Benchmark(OperationsPerInvoke = FramesPerRun)]
    public void Frame()
    {
        lock (_lock)
        {
            _done.Reset();
            _frameCount += FramesPerRun;
        }
        _done.Wait();
    }

    void OnStart(object? sender, StartEventArgs args)
    {
        AddPrototype(SimObjectType.player, "player");
        AddPrototype(SimObjectType.bullet, "bullet");
        AddPrototype(SimObjectType.npc, "npc");
        AddPrototype(SimObjectType.item, "item");
        AddPrototype(SimObjectType.helper, "helper");
        for (var i = 0; i < 50; i++) _movers.Add(Add("player", i));
        for (var i = 0; i < 10; i++) _movers.Add(Add("bullet", i * 5));
        for (var i = 0; i < 40; i++) Add("npc", i);
        for (var i = 0; i < 20; i++) _engine.SetBeSpring(Add("item", i * 3), true, 100);
        for (var i = 0; i < 50; i++) Add("item", i);
        for (var i = 0; i < 29; i++) _engine.AddHeartBeat(_engine.CreateSimObject("helper"), HBIdle, 1000, VarList.Empty);
        _engine.AddHeartBeat(_engine.CreateSimObject("helper"), HBSetOut, 500, VarList.Empty);
    }

    void AddPrototype(SimObjectType type, string logicType)
    {
        var attributes = new ObjectAttrContainer();
        foreach (var name in (string[])["uid", "name", "hp", "hpMax", "camp", "level", "speed", "cantCollide", "rushAngle"]) attributes.Add(name, 0, true, true);
        var records = new ObjectRecordContainer();
        records.Add("skills", [VarType.Int32, VarType.Int32], true, true);
        _engine.AddSimObjectProto(type, logicType, attributes, records);
    }

    ObjectID Add(string logicType, int place)
    {
        var body = SimCollideFactory.get(SimCollideType.capsule);
        body.radius = 40;
        var id = _engine.CreateSimObject(logicType, place % 8 * 300 - 1200, 0, place / 8 * 300 - 1200, 0, body, false);
        if (logicType == "player") _engine.SetSpringer(id, true);
        return id;
    }

    void OnMoved(object? sender, SimObjectMovedEventArgs args) => SetOut(args.objId);

    /// <summary>Some stand, as their way was blocked at once.</summary>
    void HBSetOut(ObjectID objId, int sepTime, VarList paras)
    {
        foreach (var mover in _movers)
        {
            if (_engine.GetMoveType(mover) == MoveType.stop) SetOut(mover);
        }
    }

    void SetOut(ObjectID objId)
    {
        var from = _engine.GetPosition(objId);
        var to = Point3.Translate(Point3.Zero, _engine.Range(0, 360), 1500);
        if (_engine.GetSimObjectType(objId) == SimObjectType.player) _engine.MoveTarget(objId, from, to, 300);
        else _engine.FlyTarget(objId, from, to, 900);
    }

    /// <summary>Every third contact blocks.</summary>
    void OnCheckCollide(object? sender, SimObjectCheckCollideEventArgs args) => args.result = (args.objId.Ident + args.collideObject.Ident) % 3 == 0;

    void HBIdle(ObjectID objId, int sepTime, VarList paras) { }

    int ISimFrameContainer.FrameCount
    {
        get
        {
            lock (_lock)
            {
                if (_engine.frame == _frameCount - 1) _done.Set();
                return _frameCount;
            }
        }
    }

    byte[]? ISimFrameContainer.GetFrame(int frame, out int start, out int length)
    {
        start = length = 0;
        return EmptyFrame;
    }

    bool ISimClient.Input(SimMessageType messageType, byte[]? data, int start, int length) => true;
    bool ISimClient.Init() => true;
    bool ISimClient.Shut() => true;

    void ILogger.Debug(object? message) { }
    void ILogger.Warning(object? message) { }
    void ILogger.Error(object? message) => Console.Error.WriteLine(message);
    void ILogger.Exception(Exception e) => Console.Error.WriteLine(e);
    void ILogger.Assert(bool condition, string message) { }
}
