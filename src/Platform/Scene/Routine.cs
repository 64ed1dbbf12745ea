namespace Skarn.Platform;

/// <summary>A running sequence of steps; also the handle to stop it or to wait for it.</summary>
public sealed class Routine : IWait
{
    readonly Steps _steps;
    readonly Component? _owner;

    internal Routine(Steps steps, Component? owner)
    {
        _steps = steps;
        _owner = owner;
    }

    public bool IsDone { get; private set; }
    internal IWait? Waiting { get; private set; }

    public void Stop()
    {
        if (IsDone) return;
        IsDone = true;
        // Not from inside its own step: an iterator cannot be disposed while it runs.
        if (!_running) _steps.Dispose();
    }

    bool _running;

    internal bool OwnerGone => _owner is not null && !(_owner && _owner.Node.ActiveInTree);

    internal void Advance()
    {
        if (OwnerGone) Stop();
        if (IsDone) return;
        _running = true;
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
        if (IsDone) _steps.Dispose();
    }
}
