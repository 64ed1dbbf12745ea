namespace Skarn.Platform;

/// <summary>What must run once in a process, before its first scene enters: the program lists it here in order.</summary>
public static class StartUp
{
    static readonly List<Action> Steps = [];

    public static void Add(params ReadOnlySpan<Action> steps) => Steps.AddRange(steps);

    /// <summary>Runs what has not run yet. The first scene does it by itself.</summary>
    public static void Run()
    {
        // By index: a step may add more.
        for (var i = 0; i < Steps.Count; i++) GameLoop.Guard(Steps[i], static step => step());
        Steps.Clear();
    }
}
