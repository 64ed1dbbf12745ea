namespace Skarn.Platform;

/// <summary>
/// Reactions to something that happens to a component: calls written in its template, then handlers added by code.
/// A template writes <c>&lt;onClick target="#panel" call="Active" value="false"/&gt;</c>, once for each call: a public property
/// or method of the target. Without a value the event's own argument is passed.
/// </summary>
public class EventList
{
    public void Raise() => throw new NotImplementedException();

    public static EventList operator +(EventList list, Action handler) => throw new NotImplementedException();
    public static EventList operator -(EventList list, Action handler) => throw new NotImplementedException();
}

/// <summary>An event list whose event carries a value.</summary>
public sealed class EventList<T> : EventList
{
    public void Raise(T argument) => throw new NotImplementedException();

    public static EventList<T> operator +(EventList<T> list, Action<T> handler) => throw new NotImplementedException();
    public static EventList<T> operator -(EventList<T> list, Action<T> handler) => throw new NotImplementedException();
}
