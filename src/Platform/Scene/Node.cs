using System.Diagnostics.CodeAnalysis;

namespace Skarn.Platform;

/// <summary>Everything that lives in a scene: a name, a place in the tree, a transform and components.</summary>
public sealed partial class Node : IDoomed
{
    static int _lastId;

    readonly List<Node> _children = [];
    readonly List<Component> _components = [];
    List<Node>? _shownChildren;
    readonly bool _isTemplate;
    bool _active = true;
    bool _finished;

    /// <summary>A new node at the end of its parent's children, or at the top of the scene.</summary>
    public Node(string name = "Node", Node? parent = null, bool active = true) : this(name, parent, active, sleeping: false) { }

    Node(string name, Node? parent, bool active, bool sleeping)
    {
        Name = name;
        _active = active;
        if (parent is null)
        {
            GameLoop.Current.Roots.Add(this);
        }
        else
        {
            Parent = parent;
            Layer = parent.Layer;
            parent._children.Add(this);
        }
        ActiveInTree = !sleeping && _active && (parent?.ActiveInTree ?? true);
    }

    /// <summary>The top of a template: it belongs to no scene, so that nothing on it or below ever wakes.</summary>
    public static Node NewTemplate(string name) => new(name);

    Node(string name)
    {
        Name = name;
        _isTemplate = true;
    }

    public int Id { get; } = ++_lastId;
    public string Name { get; set; }
    public string Tag { get; set; } = "";
    /// <summary>Cameras choose by layer what they show.</summary>
    public Layer Layer { get; set; }
    public Node? Parent { get; private set; }
    public IReadOnlyList<Node> Children => _children;
    public IReadOnlyList<Component> Components => _components;
    /// <summary>Those that are laid out, drawn and touched: all, unless a layout group leaves out what is out of sight.</summary>
    internal List<Node> ShownChildren => _shownChildren ?? _children;
    public bool ActiveInTree { get; private set; }
    internal bool Destroyed { get; private set; }
    /// <summary>How often it was switched off in the tree: routines of its components do not outlive that.</summary>
    internal int BreakCount { get; private set; }

    /// <summary>False as soon as it is destroyed, though the destruction itself waits for the end of the frame.</summary>
    public static implicit operator bool([NotNullWhen(true)] Node? node) => node is { Destroyed: false };

    /// <summary>Its own switch, whatever its parents say.</summary>
    public bool Active
    {
        get => _active;
        set
        {
            if (_active == value) return;
            _active = value;
            UpdateActive();
        }
    }

    public int SiblingIndex
    {
        get => Siblings.IndexOf(this);
        set
        {
            var siblings = Siblings;
            siblings.Remove(this);
            siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
        }
    }

    List<Node> Siblings => Parent?._children ?? GameLoop.Current.Roots;

    public void MoveToFirst() => SiblingIndex = 0;
    public void MoveToLast() => SiblingIndex = int.MaxValue;

    /// <summary>Moves it below another node, or to the top of the scene; its local or its world placement stays.</summary>
    public void SetParent(Node? parent, bool keepWorld = false)
    {
        if (parent == Parent) return;
        if (_isTemplate) throw new InvalidOperationException($"'{Name}' is a template: clone it");
        for (var above = parent; above is not null; above = above.Parent)
            if (above == this) throw new InvalidOperationException($"'{Name}' cannot move below its own child '{parent!.Name}'");

        var world = (Position, Rotation, Scale);
        Siblings.Remove(this);
        Parent = parent;
        Siblings.Add(this);
        MarkMoved();
        if (keepWorld) (Position, Rotation, Scale) = world;
        UpdateActive();
    }

    /// <summary>Survives the change of scenes. Only top nodes can; a child is moved to the top.</summary>
    public void KeepAcrossScenes()
    {
        SetParent(null, keepWorld: true);
        Kept = true;
    }

    internal bool Kept { get; private set; }

    void UpdateActive()
    {
        var active = _active && (Parent?.ActiveInTree ?? !_isTemplate) && !Destroyed;
        if (active == ActiveInTree) return;
        ActiveInTree = active;
        if (!active) BreakCount++;
        for (var i = 0; i < _components.Count; i++) _components[i].UpdateRunning();
        // From a copy: hooks move nodes, such as home into their pool, and no sibling may be missed.
        foreach (var child in _children.ToArray()) child.UpdateActive();
    }

    /// <summary>None for all of them.</summary>
    internal void ShowOnly(List<Node>? children) => _shownChildren = children;

    /// <summary>Takes it out of the scene at the end of the frame. References to it and to all below test as gone at once.</summary>
    public void Destroy()
    {
        if (Destroyed) return;
        MarkDestroyed();
        GameLoop.Current.DestroyLater(this);
    }

    /// <summary>Destroys it after some seconds of game time.</summary>
    public void Destroy(float seconds)
    {
        GameLoop.Current.Routines.Start(DestroyAfter());

        Steps DestroyAfter()
        {
            yield return Wait.Seconds(seconds);
            Destroy();
        }
    }

    void MarkDestroyed()
    {
        Destroyed = true;
        foreach (var child in _children) child.MarkDestroyed();
    }

    void IDoomed.Finish()
    {
        // Its parent may have taken it along.
        if (_finished) return;
        // What joined it after its destruction goes with it.
        MarkDestroyed();
        UpdateActive();
        FinishTree();
        Siblings.Remove(this);
    }

    void FinishTree()
    {
        _finished = true;
        for (var i = 0; i < _components.Count; i++) _components[i].Finish();
        foreach (var child in _children.ToArray()) child.FinishTree();
        // Whoever still knows one node of a scene must not keep the whole scene.
        _components.Clear();
        _children.Clear();
        _shownChildren = null;
    }

    internal void Forget(Component component) => _components.Remove(component);

    public override string ToString() => Parent is null ? Name : $"{Parent}/{Name}";
}
