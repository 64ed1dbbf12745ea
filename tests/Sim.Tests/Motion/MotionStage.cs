namespace Skarn.Sim.Tests;

/// <summary>An engine whose motion messages, in brackets, and events are noted in the order in which they come.</summary>
sealed class MotionStage : IDisposable
{
    readonly TestEngine _test;
    readonly List<string> _notes = [];
    int _notedMessages;

    public MotionStage()
    {
        _test = new(engine =>
        {
            foreach (var logicType in new[] { "player", "npc", "bullet" })
            {
                engine.RegEventCallback(logicType, SimEventType.onBeginMove, (object? _, SimObjectBeginMoveEventArgs e) => Note($"began {e.moveType}"));
                engine.RegEventCallback(logicType, SimEventType.onMoved, (object? _, SimObjectMovedEventArgs e) => Note($"moved {e.moveResult}"));
                engine.RegEventCallback(logicType, SimEventType.onCollide, (object? _, SimObjectCollideEventArgs e) =>
                    Note(e.collideObject.IsNull ? "hit nothing" : "hit " + engine.GetLogicType(e.collideObject)));
                engine.RegEventCallback(logicType, SimEventType.onRotated, (object? _, SimObjectMovedEventArgs e) => Note($"turned {e.moveResult}"));
                engine.RegEventCallback(logicType, SimEventType.onLocation, (object? _, SimObjectEventArgs _) => Note("placed"));
                engine.RegEventCallback(logicType, SimEventType.onMoveDistanceThresholdValue, (object? _, SimObjectMoveDistanceThresholdValueEventArgs e) =>
                    Note($"walked {e.times}"));
            }
        }, frames: 1);
    }

    public ISimEngine Engine => _test.Engine;

    public void Run(int frames = 1) => _test.Run(frames);

    public string[] TakeErrors() => _test.TakeErrors();

    public ObjectID Add(string logicType, int x = 0, int z = 0) => _test.Add(logicType, x, z);

    public ObjectID AddMainPlayer(int x = 0, int z = 0)
    {
        var body = SimCollideFactory.get(SimCollideType.capsule);
        body.radius = 50;
        return Engine.CreateMainPlayer(x, 0, z, 0, body);
    }

    /// <summary>Where the object stands, as "x,z" in whole units.</summary>
    public string Place(ObjectID objId)
    {
        var position = Engine.GetPosition(objId);
        return $"{position.x},{position.z}";
    }

    /// <summary>What was noted since the last call.</summary>
    public string TakeNotes()
    {
        NoteMessages();
        var notes = string.Join(", ", _notes);
        _notes.Clear();
        return notes;
    }

    void Note(string note)
    {
        NoteMessages();
        _notes.Add(note);
    }

    void NoteMessages()
    {
        for (; _notedMessages < _test.Messages.Count; _notedMessages++)
        {
            var type = _test.Messages[_notedMessages].Type;
            if (type is >= SimMessageType.stopAt and <= SimMessageType.flyTarget) _notes.Add($"[{type}]");
        }
    }

    public void Dispose() => _test.Dispose();
}
