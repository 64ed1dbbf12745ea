namespace Skarn.Platform;

/// <summary>One running game: its scene, its routines and the one order in which everything happens.</summary>
public sealed class GameLoop
{
    /// <summary>A frame that took longer than this is shown as a pause, not caught up.</summary>
    const float LongestFrame = 0.25f;

    readonly List<Component> _components = [];
    readonly List<Node> _doomedNodes = [];
    readonly List<Component> _doomedComponents = [];
    float _fixedRest;

    public static GameLoop Current { get; private set; } = new();

    /// <summary>Starts afresh: nothing of the former scene is left.</summary>
    public static GameLoop Restart()
    {
        Time.Now = 0;
        Time.Frame = 0;
        Time.Delta = 0;
        return Current = new GameLoop();
    }

    /// <summary>Where failures of hooks and routines go; the game goes on after them.</summary>
    public static event Action<Exception>? Failed;

    public RoutineHost Routines { get; } = new();
    internal List<Node> Roots { get; } = [];
    public IReadOnlyList<Node> TopNodes => Roots;

    // The services that have their place in the frame. Each is one subscriber list, called in this order.
    public event Action? FrameBegan;
    public event Action<float>? Animating;
    public event Action? LayingOut;
    public event Action? Drawing;

    /// <summary>One frame. Behaviour everywhere depends on this order.</summary>
    public void Step(float seconds)
    {
        var delta = Math.Clamp(seconds, 0, LongestFrame);
        Time.Frame++;
        Call(FrameBegan);                               // input arrives

        Time.Delta = Time.FixedDelta;
        for (_fixedRest += delta; _fixedRest >= Time.FixedDelta; _fixedRest -= Time.FixedDelta)
        {
            Run(Hooks.FixedStep, static component => component.OnFixedStep());
            Routines.RunFixedStep();
        }

        Time.Delta = delta;
        Time.Now += delta;
        Run(Hooks.Frame, static component => component.OnFrame());
        Routines.RunFrame();
        foreach (var animate in Subscribers(Animating)) Guard((animate, delta), static call => ((Action<float>)call.animate)(call.delta));
        Run(Hooks.AfterFrame, static component => component.OnAfterFrame());
        Call(LayingOut);
        Call(Drawing);
        Routines.RunEndOfFrame();
        FinishDestroyed();
    }

    internal void Register(Component component)
    {
        if (component.Hooks != Hooks.None && !_components.Contains(component)) _components.Add(component);
    }

    internal void DestroyLater(Node node) => _doomedNodes.Add(node);
    internal void DestroyLater(Component component) => _doomedComponents.Add(component);

    /// <summary>Takes every node out of the scene but those that are kept.</summary>
    public void ClearScene()
    {
        foreach (var node in Roots.ToArray())
            if (!node.Kept) node.Destroy();
        FinishDestroyed();
    }

    void Run(Hooks hook, Action<Component> call)
    {
        // Components that join during the pass run from the next one on; the others were there when it began.
        var count = _components.Count;
        for (var i = 0; i < count; i++)
        {
            var component = _components[i];
            if (!component.Running || component.Destroyed || component.Node.Destroyed) continue;
            if (!component.WasStarted)
            {
                component.WasStarted = true;
                if ((component.Hooks & Hooks.Started) != 0) Guard(component, static started => started.OnStarted());
                if (!component.Running) continue;
            }
            if ((component.Hooks & hook) != 0) Guard(component, call);
        }
    }

    void FinishDestroyed()
    {
        // A destroyed hook may destroy more: those go in the same pass.
        for (var i = 0; i < _doomedComponents.Count; i++) _doomedComponents[i].Node.Drop(_doomedComponents[i]);
        for (var i = 0; i < _doomedNodes.Count; i++) _doomedNodes[i].Finish();
        _doomedComponents.Clear();
        _doomedNodes.Clear();
        _components.RemoveAll(static component => !component.Running);
    }

    static void Call(Action? subscribers)
    {
        foreach (var subscriber in Subscribers(subscribers)) Guard((Action)subscriber, static call => call());
    }

    static Delegate[] Subscribers(Delegate? list) => list?.GetInvocationList() ?? [];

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
