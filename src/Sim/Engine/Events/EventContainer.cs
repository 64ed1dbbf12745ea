/*
 * Keeps one array of delegates for each event type and calls them in order. RegCallback compares a
 * handler with the type table once, so that Trigger can cast without a check of its own. Handlers
 * run on the caller's thread, and an exception from one keeps the later ones from running.
 */
namespace Skarn.Sim;

/// <summary>The event handlers of one logic type, in the order of their registration. One that registers twice is called twice.</summary>
sealed class EventContainer
{
    /// <summary>
    /// The position is the number of the event, so a new event needs its entry at the same place as
    /// in the enum.
    /// </summary>
    static readonly Type[] HandlerTypes =       // by SimEventType
    [
        typeof(Action<object?, StartEventArgs>),
        typeof(Action<object?, EventArgs>),
        typeof(Action<object?, FrameEventArgs>),
        typeof(Action<object?, SimObjectEventArgs>),
        typeof(Action<object?, SimObjectEventArgs>),
        typeof(Action<object?, SimObjectEventArgs>),
        typeof(Action<object?, SimObjectMovedEventArgs>),
        typeof(Action<object?, SimObjectBeginMoveEventArgs>),
        typeof(Action<object?, SimObjectMovedEventArgs>),
        typeof(Action<object?, SimObjectEventArgs>),
        typeof(Action<object?, SimObjectGridChangedEventArgs>),
        typeof(Action<object?, SimObjectCheckCollideEventArgs>),
        typeof(Action<object?, SimObjectCollideEventArgs>),
        typeof(Action<object?, SimObjectCheckSpringEventArgs>),
        typeof(Action<object?, SimObjectSpringEventArgs>),
        typeof(Action<object?, SimObjectSpringEventArgs>),
        typeof(Action<object?, SimObjectMoveDistanceThresholdValueEventArgs>),
    ];

    // Lists are replaced, never changed: an event goes on with the list it began with.
    readonly Delegate[]?[] handlers = new Delegate[]?[HandlerTypes.Length];

    public void RegCallback(SimEventType eventType, Delegate handler)
    {
        if (!IsEvent(eventType)) return;
        var expected = HandlerTypes[(int)eventType];
        // Action is contravariant: a handler that takes plain EventArgs passes for an event with a
        // more special class.
        if (!expected.IsInstanceOfType(handler)) throw new InvalidCastException($"{eventType} calls {expected}, not {handler.GetType()}");
        handlers[(int)eventType] = [.. handlers[(int)eventType] ?? [], handler];
    }

    /// <summary>Takes off the last registration of the handler.</summary>
    public void UnRegCallback(SimEventType eventType, Delegate handler)
    {
        if (!IsEvent(eventType) || handlers[(int)eventType] is not { } list) return;
        // Delegates are equal by target and method, so a newly made one finds the old. From A, B,
        // A the removal of A leaves A, B.
        var index = Array.LastIndexOf(list, handler);
        if (index >= 0) handlers[(int)eventType] = [.. list[..index], .. list[(index + 1)..]];
    }

    static bool IsEvent(SimEventType eventType) => (uint)eventType < (uint)HandlerTypes.Length;

    /// <summary>
    /// T must be the class listed for the event or one derived from it, or the cast fails. The
    /// sender is always null.
    /// </summary>
    public void Trigger<T>(SimEventType eventType, T args) where T : EventArgs
    {
        if (handlers[(int)eventType] is not { } list) return;
        foreach (var handler in list) ((Action<object?, T>)handler)(null, args);
    }
}
