namespace Skarn.Platform;

/// <summary>A running sequence of steps; also the handle to stop it or to wait for it.</summary>
public sealed class Routine : IWait
{
    readonly Steps _steps;
    readonly Component? _owner;
    readonly int _ownerBreaks;
    bool _running;
    int _frame;

    internal Routine(Steps steps, Component? owner)
    {
        _steps = steps;
        _owner = owner;
        _ownerBreaks = owner?.Node.BreakCount ?? 0;
    }

    public bool IsDone { get; private set; }
    internal IWait? Waiting { get; private set; }

    /// <summary>Its wait is over, seen from a frame after the one that began it.</summary>
    internal bool IsReady => Time.Frame != _frame && (Waiting is null || Waiting.IsDone);

    /// <summary>Also when the owner's node was switched off and on again meanwhile: pooled things start afresh.</summary>
    internal bool OwnerGone => _owner is not null && !(_owner && _owner.Node.ActiveInTree && _owner.Node.BreakCount == _ownerBreaks);

    public void Stop()
    {
        if (IsDone) return;
        IsDone = true;
        // Not from inside its own step: an iterator cannot be disposed while it runs.
        if (!_running) Dispose();
    }

    internal void Advance()
    {
        if (OwnerGone) Stop();
        if (IsDone) return;
        _running = true;
        _frame = Time.Frame;
        try
        {
            if (_steps.MoveNext()) Waiting = _steps.Current;
            else IsDone = true;
        }
        catch (Exception e)
        {
            IsDone = true;
            GameLoop.Report(e);
        }
        _running = false;
        if (IsDone) Dispose();
    }

    // Runs what stands in the steps' finally blocks.
    void Dispose() => GameLoop.Guard(_steps, static steps => steps.Dispose());
}
