namespace Skarn.Platform;

/// <summary>The UI's places in the frame.</summary>
static class UiLoop
{
    static GameLoop? _loop;

    /// <summary>Input first, so that its touches are those of this frame.</summary>
    public static void Attach()
    {
        Input.Attach();
        if (_loop == GameLoop.Current) return;
        _loop = GameLoop.Current;
        Pointer.Reset();
        _loop.FrameBegan += Pointer.Dispatch;
        _loop.LayingOut += Layout.Run;
    }
}
