namespace Skarn.Platform;

public sealed partial class Node
{
    public T Add<T>() where T : Component, new() => (T)Add(new T());

    public Component Add(Type type) => Add((Component)Activator.CreateInstance(type)!);

    /// <summary>Adds a component whose fields are already set: its created hook sees them.</summary>
    public T Add<T>(T component) where T : Component
    {
        component.Node = this;
        _components.Add(component);
        component.UpdateRunning();
        return component;
    }

    /// <summary>The first living component of a class or interface on this node.</summary>
    public T? Get<T>() where T : class
    {
        foreach (var component in _components)
            if (component is T found && !component.Destroyed) return found;
        return null;
    }

    public T GetOrAdd<T>() where T : Component, new() => Get<T>() ?? Add<T>();

    /// <summary>On this node or the nearest node above.</summary>
    public T? GetAbove<T>() where T : class
    {
        for (var node = this; node is not null; node = node.Parent)
            if (node.Get<T>() is { } found) return found;
        return null;
    }

    /// <summary>On this node or below, depth first.</summary>
    public T? GetBelow<T>(bool includeInactive = false) where T : class
    {
        if (Destroyed || (!includeInactive && !ActiveInTree)) return null;
        if (Get<T>() is { } own) return own;
        foreach (var child in _children)
            if (child.GetBelow<T>(includeInactive) is { } found) return found;
        return null;
    }

    /// <summary>All on this node and below, depth first, own ones first.</summary>
    public List<T> GetAllBelow<T>(bool includeInactive = false) where T : class
    {
        List<T> found = [];
        Collect(found, includeInactive);
        return found;
    }

    void Collect<T>(List<T> found, bool includeInactive) where T : class
    {
        if (Destroyed || (!includeInactive && !ActiveInTree)) return;
        foreach (var component in _components)
            if (component is T wanted && !component.Destroyed) found.Add(wanted);
        foreach (var child in _children) child.Collect(found, includeInactive);
    }

    /// <summary>The first node of that name below this one, near ones first; "a/b" finds b below a.</summary>
    public Node? Find(string path)
    {
        var slash = path.IndexOf('/');
        var name = slash < 0 ? path : path[..slash];
        foreach (var child in _children)
            if (child && child.Name == name && (slash < 0 ? child : child.Find(path[(slash + 1)..])) is { } found) return found;
        foreach (var child in _children)
            if (child && child.Find(path) is { } found) return found;
        return null;
    }

    /// <summary>Calls every running component of this node that handles it, in component order.</summary>
    public void Send<THandler>(Action<THandler> call) where THandler : class => Send(call, static (THandler handler, Action<THandler> call) => call(handler));

    /// <summary>The same with something for the handlers, so that the call need not capture it.</summary>
    public void Send<THandler, TArgument>(TArgument argument, Action<THandler, TArgument> call) where THandler : class
    {
        for (var i = 0; i < _components.Count; i++)
            if (_components[i] is { Running: true } and THandler handler) call(handler, argument);
    }
}
