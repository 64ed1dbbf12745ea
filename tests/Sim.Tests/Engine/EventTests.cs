/*
 * Covers how engine events reach their handlers: how often, in which order, and what happens when
 * a handler fails, changes the registrations or destroys the object concerned. Handlers are
 * registered by object type and event and note their calls in a list. Running frames or creating
 * and destroying objects raises the events, and failures are read from the errors the TestEngine
 * collected.
 */
namespace Skarn.Sim.Tests;

public sealed class EventTests : IDisposable
{
    readonly TestEngine _battle = new();
    readonly List<string> _heard = [];

    ISimEngine Engine => _battle.Engine;

    public void Dispose() => _battle.Dispose();

    void OnFrame(object? sender, FrameEventArgs args) => _heard.Add($"frame {args.frame}");

    [Fact]
    public void Handler_runs_as_often_as_it_is_registered()
    {
        Engine.RegEventCallback("engine", SimEventType.onFrame, OnFrame);
        Engine.RegEventCallback("engine", SimEventType.onFrame, OnFrame);
        _battle.Run(1);
        // Takes away one of the two registrations, not both, so one call is left in the next
        // frame.
        Engine.UnRegEventCallback("engine", SimEventType.onFrame, OnFrame);
        _battle.Run(1);

        Assert.Equal(["frame 0", "frame 0", "frame 1"], _heard);
    }

    [Fact]
    public void Change_of_the_handlers_counts_from_the_next_event_on()
    {
        Engine.RegEventCallback("engine", SimEventType.onFrame, Once);
        Engine.RegEventCallback("engine", SimEventType.onFrame, OnFrame);

        _battle.Run(2);

        // In frame 0 the handler removed itself and added another, yet OnFrame was not skipped and
        // the new one not called. Both changes count from frame 1, where the new handler comes
        // last.
        Assert.Equal(["once", "frame 0", "frame 1", "late 1"], _heard);

        void Once(object? sender, FrameEventArgs args)
        {
            _heard.Add("once");
            Engine.UnRegEventCallback("engine", SimEventType.onFrame, Once);
            Engine.RegEventCallback("engine", SimEventType.onFrame, (object? _, FrameEventArgs args) => _heard.Add($"late {args.frame}"));
        }
    }

    [Fact]
    public void Failing_handler_ends_its_event_not_the_frame()
    {
        // Registered before OnFrame, so its failure must keep OnFrame from running in both frames
        // while the frames themselves go on.
        Engine.RegEventCallback("engine", SimEventType.onFrame, OnFrameFail);
        Engine.RegEventCallback("engine", SimEventType.onFrame, OnFrame);
        Engine.RegEventCallback("bullet", SimEventType.onDestroy, OnBulletFail);
        Engine.DeststroySimObject(_battle.Add("bullet"));

        _battle.Run(2);

        Assert.Empty(_heard);
        Assert.Equal(["error bullet", "exception frame", "exception frame"], _battle.TakeErrors());
        // The bullet is removed although its own handler failed.
        Assert.Empty(Engine.GetObjects());
    }

    static void OnFrameFail(object? sender, FrameEventArgs args) => throw new InvalidOperationException("frame");

    static void OnBulletFail(object? sender, SimObjectEventArgs args) => throw new InvalidOperationException("bullet");

    [Fact]
    public void Handler_with_the_arguments_of_another_event_is_refused()
    {
        // The wrong argument type is found at registration, not when the event is first raised.
        Assert.Throws<InvalidCastException>(() => Engine.RegEventCallback("player", SimEventType.onMoved, OnFrame));
        Engine.RegEventCallback("player", SimEventType.onMoved, OnAny);     // the base of its arguments will do
    }

    static void OnAny(object? sender, SimObjectEventArgs args) { }

    /// <summary>An object that is destroyed by its own event is gone for everyone, and only once.</summary>
    [Theory]
    [InlineData(SimEventType.onCreate)]
    [InlineData(SimEventType.onAfterCreate)]
    [InlineData(SimEventType.onDestroy)]
    public void Object_may_be_destroyed_within_its_own_event(SimEventType eventType)
    {
        Engine.RegEventCallback("bullet", eventType, (object? _, SimObjectEventArgs args) =>
        {
            _heard.Add($"{args.objId}");
            // Only the first call destroys, so a handler of onDestroy does not go on calling
            // itself.
            if (_heard.Count == 1) Engine.DeststroySimObject(args.objId);
        });

        var bullet = _battle.Add("bullet");
        // Destroys the bullet again from outside; by now its own event may have done so already,
        // and this must be ignored without an error.
        Engine.DeststroySimObject(bullet);
        _battle.Run(1);

        Assert.Empty(Engine.GetObjects());
        Assert.Empty(Engine.GetRangeObjectByPoint(0, 0, 100, 0));
        // The first number of an id is reused, the second keeps counting. Had the bullet been
        // freed twice, the number 0 could be given out twice and the second npc would not get 1.
        Assert.Equal(new(0, 2), _battle.Add("npc"));
        Assert.Equal(new(1, 3), _battle.Add("npc"));
        Assert.Empty(_battle.TakeErrors());
    }
}
