using System.Diagnostics.CodeAnalysis;

namespace Skarn.Platform;

/// <summary>
/// A behaviour of a <see cref="Node"/>. Override only the hooks you need: the others cost nothing.
/// Created and enabled run inside the call that makes or activates the node.
/// <para>
/// Public fields and properties with a public setter can be written in templates, and clones copy them. Put
/// <see cref="System.Text.Json.Serialization.JsonIgnoreAttribute"/> on those that only hold run-time state.
/// </para>
/// </summary>
public abstract class Component : IDoomed
{
    bool _enabled = true;
    bool _wasCreated;
    bool _finished;

    public Node Node { get; internal set; } = null!;

    /// <summary>Its own switch; hooks run while it and its whole line of nodes are on.</summary>
    public bool Enabled
    {
        get => _enabled;
        set
        {
            if (_enabled == value) return;
            _enabled = value;
            // It may be set up before it joins a node.
            if (Node is not null) UpdateRunning();
        }
    }

    /// <summary>Between <see cref="OnEnabled"/> and <see cref="OnDisabled"/>.</summary>
    public bool Running { get; private set; }

    internal bool Destroyed { get; private set; }
    internal Hooks Hooks { get; }
    /// <summary>The loop has it in its list.</summary>
    internal bool Registered { get; set; }
    /// <summary>Its started hook has not run yet.</summary>
    internal bool NeedsStart { get; set; }

    protected Component()
    {
        Hooks = HookTable.Of(GetType());
        NeedsStart = (Hooks & Hooks.Started) != 0;
    }

    /// <summary>False as soon as it or its node is destroyed, though the destruction itself waits for the end of the frame.</summary>
    public static implicit operator bool([NotNullWhen(true)] Component? component) =>
        component is { Destroyed: false } && (component.Node is null || component.Node);

    /// <summary>Once, when its node is first active, also while its own switch is off.</summary>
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
        if (!_wasCreated && !Destroyed && Node.ActiveInTree)
        {
            _wasCreated = true;
            GameLoop.Guard(this, static component => component.OnCreated());
        }
        // Only now: it may have switched itself or its node off while being created.
        var running = _enabled && !Destroyed && Node.ActiveInTree;
        if (running == Running) return;
        Running = running;
        if (running)
        {
            GameLoop.Current.Register(this);
            GameLoop.Guard(this, static component => component.OnEnabled());
        }
        else
        {
            GameLoop.Current.NoteStopped();
            GameLoop.Guard(this, static component => component.OnDisabled());
        }
    }

    void IDoomed.Finish()
    {
        Finish();
        Node.Forget(this);
    }

    internal void Finish()
    {
        if (_finished) return;
        _finished = true;
        Destroyed = true;
        UpdateRunning();
        if (_wasCreated) GameLoop.Guard(this, static component => component.OnDestroyed());
    }
}
