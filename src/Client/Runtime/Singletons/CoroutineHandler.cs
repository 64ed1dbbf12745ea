namespace Skarn.Client;

/// <summary>Runs the routines of everything that is no component, across all scenes.</summary>
public sealed class CoroutineHandler : Component
{
    static CoroutineHandler? m_Instance;

    static CoroutineHandler instance => LastingComponent.Get(ref m_Instance);

    /// <summary>None when the program ends.</summary>
    public static Routine? StartStaticCoroutine(Steps steps) => Application.IsRunning ? instance.StartRoutine(steps) : null;

    public static void StopStaticCoroutine(Routine? routine)
    {
        if (Application.IsRunning) routine?.Stop();
    }

    // Switched off it could not run anything any more: the next request makes another.
    protected override void OnDisabled() => Node.Destroy();
}
