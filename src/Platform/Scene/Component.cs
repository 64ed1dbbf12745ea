namespace Skarn.Platform;

/// <summary>
/// A behaviour of a <see cref="Node"/>. Override only the hooks you need: the others cost nothing.
/// Created and enabled run inside the call that makes or activates the node.
/// </summary>
public abstract class Component
{
    bool _enabled = true;

    public Node Node { get; internal set; } = null!;

    /// <summary>Its own switch; hooks run while it and its whole line of nodes are on.</summary>
    public bool Enabled
    {
        get => _enabled;
        set
        {
            if (_enabled == value) return;
            _enabled = value;
            UpdateRunning();
        }
    }

    /// <summary>Between <see cref="OnEnabled"/> and <see cref="OnDisabled"/>.</summary>
    public bool Running { get; private set; }

    internal bool WasCreated { get; private set; }
    internal bool WasStarted { get; set; }
    internal bool Destroyed { get; set; }
    internal Hooks Hooks { get; }

    protected Component() => Hooks = HookTable.Of(GetType());

    /// <summary>False as soon as it or its node is destroyed, though the destruction itself waits for the end of the frame.</summary>
    public static implicit operator bool(Component? component) =>
        component is { Destroyed: false } && (component.Node is null || component.Node);

    /// <summary>Once, when its node is first active.</summary>
    protected internal virtual void OnCreated() { }
    protected internal virtual void OnEnabled() { }
    /// <summary>Once, before its first frame.</summary>
    protected internal virtual void OnStarted() { }
    protected internal virtual void OnFrame() { }
    /// <summary>After all frame hooks, routines and timelines.</summary>
    protected internal virtual void OnAfterFrame() { }
    protected internal virtual void OnFixedStep() { }
    protected internal virtual void OnDisabled() { }
    /// <summary>At the end of the frame in which it was destroyed; not called when it was never created.</summary>
    protected internal virtual void OnDestroyed() { }

    /// <summary>Runs the steps up to the first wait at once. The routine ends with this component's node being switched off or destroyed.</summary>
    public Routine StartRoutine(Steps steps) => GameLoop.Current.Routines.Start(steps, this);

    public void StopRoutine(Routine? routine) => routine?.Stop();

    public T? Get<T>() where T : class => Node.Get<T>();

    /// <summary>Removes this component alone at the end of the frame.</summary>
    public void Destroy()
    {
        if (Destroyed) return;
        Destroyed = true;
        GameLoop.Current.DestroyLater(this);
    }

    internal void UpdateRunning()
    {
        var running = _enabled && !Destroyed && Node.ActiveInTree;
        if (running && !WasCreated)
        {
            WasCreated = true;
            GameLoop.Guard(this, static component => component.OnCreated());
            // It may have switched itself or its node off while being created.
            running = _enabled && !Destroyed && Node.ActiveInTree;
        }
        if (running == Running) return;
        Running = running;
        if (running)
        {
            GameLoop.Current.Register(this);
            GameLoop.Guard(this, static component => component.OnEnabled());
        }
        else
        {
            GameLoop.Guard(this, static component => component.OnDisabled());
        }
    }

    internal void Finish()
    {
        Destroyed = true;
        if (Running)
        {
            Running = false;
            GameLoop.Guard(this, static component => component.OnDisabled());
        }
        if (WasCreated) GameLoop.Guard(this, static component => component.OnDestroyed());
    }
}
