using System.Numerics;

namespace Skarn.Platform;

/// <summary>Everything that lives in a scene: a name, a place in the tree, a transform and components.</summary>
public sealed partial class Node
{
    static int _lastId;

    readonly List<Node> _children = [];
    readonly List<Component> _components = [];
    bool _active = true;

    /// <summary>A new node at the end of its parent's children, or at the top of the scene.</summary>
    public Node(string name = "Node", Node? parent = null, bool active = true)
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
        ActiveInTree = _active && (parent?.ActiveInTree ?? true);
    }

    public int Id { get; } = ++_lastId;
    public string Name { get; set; }
    public string Tag { get; set; } = "";
    /// <summary>Cameras choose by layer what they show.</summary>
    public Layer Layer { get; set; }
    public Node? Parent { get; private set; }
    public IReadOnlyList<Node> Children => _children;
    public IReadOnlyList<Component> Components => _components;
    public bool ActiveInTree { get; private set; }
    internal bool Destroyed { get; private set; }

    /// <summary>False as soon as it is destroyed, though the destruction itself waits for the end of the frame.</summary>
    public static implicit operator bool(Node? node) => node is { Destroyed: false };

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
        var active = _active && (Parent?.ActiveInTree ?? true) && !Destroyed;
        if (active == ActiveInTree) return;
        ActiveInTree = active;
        // By index and from copies of nothing: hooks may add components and children, which then wake by themselves.
        for (var i = 0; i < _components.Count && ActiveInTree == active; i++) _components[i].UpdateRunning();
        for (var i = 0; i < _children.Count && ActiveInTree == active; i++) _children[i].UpdateActive();
    }

    // ---- components

    public T Add<T>() where T : Component, new() => (T)Add(new T());

    public Component Add(Type type) => Add((Component)Activator.CreateInstance(type)!);

    /// <summary>Adds a component whose fields are already set: its created hook sees them.</summary>
    public Component Add(Component component)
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
        if (!includeInactive && !ActiveInTree) return null;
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
        if (!includeInactive && !ActiveInTree) return;
        foreach (var component in _components)
            if (component is T wanted && !component.Destroyed) found.Add(wanted);
        foreach (var child in _children) child.Collect(found, includeInactive);
    }

    /// <summary>The first node of that name below this one, depth first; "a/b" walks down by name.</summary>
    public Node? Find(string path)
    {
        var slash = path.IndexOf('/');
        var name = slash < 0 ? path : path[..slash];
        foreach (var child in _children)
        {
            if (child.Name == name && (slash < 0 || child.Find(path[(slash + 1)..]) is not null)) return slash < 0 ? child : child.Find(path[(slash + 1)..]);
        }
        foreach (var child in _children)
            if (child.Find(path) is { } found) return found;
        return null;
    }

    /// <summary>Calls every running component of this node that handles it, in component order.</summary>
    public void Send<THandler>(Action<THandler> call) where THandler : class
    {
        for (var i = 0; i < _components.Count; i++)
            if (_components[i] is { Running: true } and THandler handler) call(handler);
    }

    // ---- end

    /// <summary>Takes it out of the scene at the end of the frame. References to it and to all below test as gone at once.</summary>
    public void Destroy()
    {
        if (Destroyed) return;
        MarkDestroyed();
        GameLoop.Current.DestroyLater(this);
    }

    void MarkDestroyed()
    {
        Destroyed = true;
        foreach (var child in _children) child.MarkDestroyed();
    }

    internal void Finish()
    {
        MarkDestroyed();
        Siblings.Remove(this);
        FinishTree();
    }

    void FinishTree()
    {
        ActiveInTree = false;
        for (var i = 0; i < _components.Count; i++) _components[i].Finish();
        for (var i = 0; i < _children.Count; i++) _children[i].FinishTree();
    }

    internal void Drop(Component component)
    {
        component.Finish();
        _components.Remove(component);
    }

    public override string ToString() => Parent is null ? Name : $"{Parent}/{Name}";

    // ---- transform: left-handed, y up, heading 0 along +z and 90 along +x

    Vector3 _localPosition;
    Quaternion _localRotation = Quaternion.Identity;
    Vector3 _localScale = Vector3.One;
    Matrix4x4 _matrix;
    bool _moved = true;

    public Vector3 LocalPosition
    {
        get => _localPosition;
        set
        {
            if (_localPosition == value) return;
            _localPosition = value;
            MarkMoved();
        }
    }

    public Quaternion LocalRotation
    {
        get => _localRotation;
        set
        {
            if (_localRotation == value) return;
            _localRotation = value;
            MarkMoved();
        }
    }

    public Vector3 LocalScale
    {
        get => _localScale;
        set
        {
            if (_localScale == value) return;
            _localScale = value;
            MarkMoved();
        }
    }

    public Vector3 Position
    {
        get => Matrix.Translation;
        set => LocalPosition = Parent is null ? value : Parent.ToLocal(value);
    }

    public Quaternion Rotation
    {
        get => Parent is null ? _localRotation : Parent.Rotation * _localRotation;
        set => LocalRotation = Parent is null ? value : Quaternion.Inverse(Parent.Rotation) * value;
    }

    /// <summary>The product of all scales above; exact while nothing above is turned and unevenly scaled.</summary>
    public Vector3 Scale
    {
        get => Parent is null ? _localScale : Parent.Scale * _localScale;
        set => LocalScale = Parent is null ? value : value / Parent.Scale;
    }

    /// <summary>Heading in degrees.</summary>
    public float Yaw
    {
        get
        {
            var forward = Forward;
            return MathF.Atan2(forward.X, forward.Z) * 180 / MathF.PI;
        }
        set => Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, value * MathF.PI / 180);
    }

    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);

    /// <summary>From local to world, for row vectors.</summary>
    public Matrix4x4 Matrix
    {
        get
        {
            if (!_moved) return _matrix;
            _matrix = Matrix4x4.CreateScale(_localScale) * Matrix4x4.CreateFromQuaternion(_localRotation) * Matrix4x4.CreateTranslation(_localPosition);
            if (Parent is not null) _matrix *= Parent.Matrix;
            _moved = false;
            return _matrix;
        }
    }

    /// <summary>Changes whenever <see cref="Matrix"/> may have changed.</summary>
    public int MoveCount { get; private set; }

    public Vector3 ToWorld(Vector3 point) => Vector3.Transform(point, Matrix);

    public Vector3 ToLocal(Vector3 point) =>
        Matrix4x4.Invert(Matrix, out var inverse) ? Vector3.Transform(point, inverse) : Vector3.Zero;

    void MarkMoved()
    {
        MoveCount++;
        // A moved node's children are marked already: nobody has asked for their place since.
        if (_moved) return;
        _moved = true;
        foreach (var child in _children) child.MarkMoved();
    }
}
