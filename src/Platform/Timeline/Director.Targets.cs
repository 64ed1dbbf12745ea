namespace Skarn.Platform;

public sealed partial class Director
{
    readonly Dictionary<TimelineTrack, object?> _bound = [];
    readonly Dictionary<string, object?> _referred = [];

    /// <summary>What tracks are bound to, by their names, as templates write it: <c>&lt;bindings name="Window" target="#window" /&gt;</c>.</summary>
    public List<DirectorTarget> Bindings { get; set; } = [];
    /// <summary>What clips refer to by name: <c>&lt;references name="muzzle" target="#muzzle" /&gt;</c>.</summary>
    public List<DirectorTarget> References { get; set; } = [];

    /// <summary>
    /// Lets a track act on something, also while it plays. For a node the component is taken that the track wants, and the
    /// other way round; none unbinds.
    /// </summary>
    public void Bind(TimelineTrack track, object? target) => _bound[track] = target;

    /// <summary>What a track acts on now; none when nothing is bound or it is gone.</summary>
    public object? BoundTo(TimelineTrack track)
    {
        if (!_bound.TryGetValue(track, out var target)) target = Find(Bindings, track.Name);
        return track.OutputType is { } wanted ? As(Living(target), wanted) : Living(target);
    }

    /// <summary>Sets what a name in clips of this director's timeline means.</summary>
    public void Refer(string name, object? target) => _referred[name] = target;

    /// <summary>A node, or a component of it, that clips refer to by name; none for an unknown name or when it is gone.</summary>
    public T? Resolve<T>(string? name) where T : class =>
        string.IsNullOrEmpty(name) ? null : (T?)As(Living(_referred.TryGetValue(name, out var target) ? target : Find(References, name)), typeof(T));

    static object? Find(List<DirectorTarget> targets, string name)
    {
        foreach (var target in targets)
            if (target.Name == name) return target.Target;
        return null;
    }

    static object? Living(object? target) => target switch
    {
        Node node => node ? node : null,
        Component component => component ? component : null,
        _ => target,
    };

    static object? As(object? target, Type wanted)
    {
        if (wanted.IsInstanceOfType(target)) return target;
        var node = target as Node ?? (target as Component)?.Node;
        if (node is null || wanted == typeof(Node)) return node;
        for (var i = 0; i < node.Components.Count; i++)
            if (node.Components[i] is var component && component && wanted.IsInstanceOfType(component)) return component;
        // Pieces of UI get theirs when it is first asked for.
        return wanted == typeof(Rect) ? node.Get<Graphic>()?.rect : null;
    }
}

/// <summary>A node or component under a name.</summary>
[Authored]
public sealed class DirectorTarget
{
    public string Name { get; set; } = "";
    public object? Target { get; set; }
}
