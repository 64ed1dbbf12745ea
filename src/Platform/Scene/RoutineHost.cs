namespace Skarn.Platform;

/// <summary>Runs all routines of a loop in the order in which they were started.</summary>
public sealed class RoutineHost
{
    readonly List<Routine> _routines = [];

    /// <summary>Runs the steps up to the first wait at once. Without an owner the routine outlives every scene.</summary>
    public Routine Start(Steps steps, Component? owner = null)
    {
        var routine = new Routine(steps, owner);
        routine.Advance();
        if (!routine.IsDone) _routines.Add(routine);
        return routine;
    }

    internal void RunFrame() => Run(static routine => routine.IsReady);
    internal void RunFixedStep() => Run(static routine => routine.Waiting == Wait.FixedStep);
    internal void RunEndOfFrame() => Run(static routine => routine.Waiting == Wait.EndOfFrame);

    void Run(Func<Routine, bool> ready)
    {
        // Routines started during this pass have done their first step and wait for the next one.
        var count = _routines.Count;
        for (var i = 0; i < count; i++)
        {
            var routine = _routines[i];
            if (routine.IsDone) continue;
            if (routine.OwnerGone)
            {
                routine.Stop();
                continue;
            }
            try
            {
                if (!ready(routine)) continue;
            }
            catch (Exception e)
            {
                // The condition it waits for failed, and would again in every frame.
                GameLoop.Report(e);
                routine.Stop();
                continue;
            }
            routine.Advance();
        }
        _routines.RemoveAll(static routine => routine.IsDone);
    }
}
