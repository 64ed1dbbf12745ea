namespace Skarn.Platform;

/// <summary>One running game: its scene, its routines and the one order in which everything happens.</summary>
public sealed class GameLoop
{
    /// <summary>A frame that took longer than this is shown as a pause, not caught up.</summary>
    const float LongestFrame = 0.25f;

    readonly List<Component> _components = [];
    readonly List<Component> _newcomers = [];
    readonly List<IDoomed> _doomed = [];
    bool _someStopped;
    bool _stepping;
    double _fixedRest;
    readonly Queue<Action> _sceneChanges = [];

    public static GameLoop Current { get; private set; } = new();

    /// <summary>Starts afresh: nothing of the former scene is left.</summary>
    public static GameLoop Restart()
    {
        Time.Now = 0;
        Time.Frame = 0;
        Time.Delta = 0;
        Application.Restart();
        return Current = new GameLoop();
    }

    /// <summary>Where failures of hooks and routines go; the game goes on after them.</summary>
    public static event Action<Exception>? Failed;

    public RoutineHost Routines { get; } = new();
    public SceneView View { get; } = new();
    public SoundOutput Sound { get; } = new();
    internal List<Node> Roots { get; } = [];
    public IReadOnlyList<Node> TopNodes => Roots;

    /// <summary>The first active component of a class or interface in the scene.</summary>
    public T? Find<T>() where T : class
    {
        foreach (var node in Roots)
            if (node.GetBelow<T>() is { } found) return found;
        return null;
    }

    // The services that have their place in the frame, called in this order.
    Handlers<Action> _frameBegan = new();
    Handlers<Action> _moving = new();
    Handlers<Action<float>> _animating = new();
    Handlers<Action> _filming = new();
    Handlers<Action> _layingOut = new();
    Handlers<Action> _drawing = new();

    public event Action? FrameBegan { add => _frameBegan.Add(value); remove => _frameBegan.Remove(value); }
    /// <summary>In each fixed step, after the hooks.</summary>
    public event Action? Moving { add => _moving.Add(value); remove => _moving.Remove(value); }
    public event Action<float>? Animating { add => _animating.Add(value); remove => _animating.Remove(value); }
    /// <summary>Cameras go to where they look from, before what keeps its place on the screen over things of the scene.</summary>
    public event Action? Filming { add => _filming.Add(value); remove => _filming.Remove(value); }
    public event Action? LayingOut { add => _layingOut.Add(value); remove => _layingOut.Remove(value); }
    public event Action? Drawing { add => _drawing.Add(value); remove => _drawing.Remove(value); }

    /// <summary>One frame. Behaviour everywhere depends on this order.</summary>
    public void Step(float seconds)
    {
        _stepping = true;
        var delta = Math.Clamp(seconds, 0, LongestFrame);
        Time.Frame++;
        Call(_frameBegan);                              // input arrives

        Time.Delta = Time.FixedDelta;
        for (_fixedRest += delta; _fixedRest >= Time.FixedDelta; _fixedRest -= Time.FixedDelta)
        {
            Run(Hooks.FixedStep, static component => component.OnFixedStep());
            Routines.RunFixedStep();
            Call(_moving);
        }

        Time.Delta = delta;
        Time.Now += delta;
        Run(Hooks.Frame, static component => component.OnFrame());
        Routines.RunFrame();
        foreach (var animate in _animating.All) Guard((animate, delta), static call => call.animate(call.delta));
        Call(_filming);
        Run(Hooks.AfterFrame, static component => component.OnAfterFrame());
        Call(_layingOut);
        Call(_drawing);
        View.EndFrame();                                // drawn or not: a minimised window draws nothing
        Sound.Step(delta);
        Routines.RunEndOfFrame();
        FinishDestroyed();
        _stepping = false;
        ChangeScene();
    }

    internal void Register(Component component)
    {
        if (component.NeedsStart) _newcomers.Add(component);
        if (component.Registered || component.Hooks == Hooks.None) return;
        component.Registered = true;
        _components.Add(component);
    }

    internal void NoteStopped() => _someStopped = true;

    internal void DestroyLater(IDoomed doomed) => _doomed.Add(doomed);

    /// <summary>Takes every node out of the scene but those that are kept: at once, or at the end of the frame that runs.</summary>
    public void ClearScene()
    {
        foreach (var node in Roots.ToArray())
            if (!node.Kept) node.Destroy();
        if (!_stepping) FinishDestroyed();
    }

    /// <summary>Takes out everything, also what is kept across scenes.</summary>
    internal void EndScene()
    {
        foreach (var node in Roots.ToArray()) node.Destroy();
        FinishDestroyed();
    }

    /// <summary>After this frame the scene is cleared, then the new one enters: its nodes wake when the old ones are gone.</summary>
    internal void ReplaceScene(Action enter) => _sceneChanges.Enqueue(enter);

    void ChangeScene()
    {
        while (_sceneChanges.TryDequeue(out var enter))
        {
            StartUp.Run();
            ClearScene();
            View.ForgetLight();
            Guard(enter, static enter => enter());
        }
    }

    void Run(Hooks hook, Action<Component> call)
    {
        StartNewcomers();
        // Components that join during the pass run from the next one on; the others were there when it began.
        var count = _components.Count;
        for (var i = 0; i < count; i++)
        {
            var component = _components[i];
            if ((component.Hooks & hook) != 0 && component.Running && component && !component.NeedsStart) Guard(component, call);
        }
    }

    void StartNewcomers()
    {
        // A started hook may bring more: they start in the same pass.
        for (var i = 0; i < _newcomers.Count; i++)
        {
            var component = _newcomers[i];
            // One that was switched off meanwhile comes again when it is switched on.
            if (!component.NeedsStart || !component.Running || !component) continue;
            component.NeedsStart = false;
            Guard(component, static started => started.OnStarted());
        }
        _newcomers.Clear();
    }

    void FinishDestroyed()
    {
        // A destroyed hook may destroy more: those go in the same pass.
        for (var i = 0; i < _doomed.Count; i++) _doomed[i].Finish();
        _doomed.Clear();
        if (!_someStopped) return;
        _someStopped = false;
        _components.RemoveAll(static component => !(component.Registered = component.Running));
    }

    static void Call(in Handlers<Action> handlers)
    {
        foreach (var handler in handlers.All) Guard(handler, static handler => handler());
    }

    /// <summary>Runs foreign code at the loop's edge: a failure is reported once and the rest goes on.</summary>
    internal static void Guard<T>(T argument, Action<T> call)
    {
        try
        {
            call(argument);
        }
        catch (Exception e)
        {
            Report(e);
        }
    }

    public static void Report(Exception e) => Failed?.Invoke(e);
}

/// <summary>A node or component whose end waits for the end of the frame.</summary>
interface IDoomed
{
    void Finish();
}
