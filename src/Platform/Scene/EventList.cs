namespace Skarn.Platform;

/// <summary>
/// Reactions to something that happens to a component: calls written in its template, then handlers added by code.
/// A template writes <c>&lt;onClick target="#panel" call="Active" value="false"/&gt;</c>, once for each call: a public property
/// or method of the target. Without a value the event's own argument is passed.
/// </summary>
public class EventList
{
    List<EventCall>? _calls;
    Handlers<Action> _handlers = new();

    public void Raise() => RaiseAll<object?>(null);

    private protected void RaiseAll<TArgument>(TArgument argument)
    {
        for (var i = 0; i < _calls?.Count; i++)
            if (_calls[i].IsAlive) GameLoop.Guard((call: _calls[i], argument), static raised => raised.call.Invoke(raised.argument));
        foreach (var handler in _handlers.All) GameLoop.Guard(handler, static handler => handler());
    }

    internal void Add(EventCall call) => (_calls ??= []).Add(call);

    /// <summary>The calls of the template, with their inner targets exchanged. Handlers added by code belong to the original alone.</summary>
    internal void CopyTo(EventList copy, Func<object?, object?> exchange)
    {
        foreach (var call in _calls ?? []) copy.Add(call with { Target = exchange(call.Target)!, Value = exchange(call.Value) });
    }

    public static EventList operator +(EventList list, Action handler)
    {
        list._handlers.Add(handler);
        return list;
    }

    public static EventList operator -(EventList list, Action handler)
    {
        list._handlers.Remove(handler);
        return list;
    }
}

/// <summary>An event list whose event carries a value.</summary>
public sealed class EventList<T> : EventList
{
    Handlers<Action<T>> _handlers = new();

    public void Raise(T argument)
    {
        RaiseAll(argument);
        foreach (var handler in _handlers.All) GameLoop.Guard((handler, argument), static raised => raised.handler(raised.argument));
    }

    public static EventList<T> operator +(EventList<T> list, Action<T> handler)
    {
        list._handlers.Add(handler);
        return list;
    }

    public static EventList<T> operator -(EventList<T> list, Action<T> handler)
    {
        list._handlers.Remove(handler);
        return list;
    }
}
