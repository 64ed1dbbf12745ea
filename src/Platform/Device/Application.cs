using System.Diagnostics;
using System.Reflection;

namespace Skarn.Platform;

/// <summary>The program as its system sees it: what happens to it, and what it asks for. The back end tells the notices.</summary>
public static class Application
{
    static Handlers<Action<bool>> _paused = new(), _focused = new();
    static Handlers<Action> _quitting = new();
    static Handlers<Action> _memoryLow = new();
    static Handlers<Action> _ended = new();

    /// <summary>True while the window is minimised, never for mere loss of focus.</summary>
    public static bool IsPaused { get; private set; }

    /// <summary>Whether the player's keys come here.</summary>
    public static bool HasFocus { get; private set; } = true;

    /// <summary>False from the moment in which the end begins: what is asked for then is not made any more.</summary>
    public static bool IsRunning { get; private set; } = true;

    /// <summary>Someone asked for the end: the back end stops after this frame.</summary>
    public static bool WantsToQuit { get; private set; }

    public static string Version { get; set; } = Assembly.GetEntryAssembly()?.GetName().Version?.ToString(3) ?? "0.0.0";

    /// <summary>With true when it is minimised, with false when it is back.</summary>
    public static event Action<bool>? Paused { add => _paused.Add(value); remove => _paused.Remove(value); }
    public static event Action<bool>? Focused { add => _focused.Add(value); remove => _focused.Remove(value); }
    public static event Action? Quitting { add => _quitting.Add(value); remove => _quitting.Remove(value); }
    /// <summary>The scene is gone: what the program keeps beside it is forgotten here, so that another run starts afresh.</summary>
    public static event Action? Ended { add => _ended.Add(value); remove => _ended.Remove(value); }
    public static event Action? MemoryLow { add => _memoryLow.Add(value); remove => _memoryLow.Remove(value); }

    public static void Quit() => WantsToQuit = true;

    /// <summary>Shows a web page in the player's browser. Addresses come from servers: anything but a web page is refused.</summary>
    public static bool OpenPage(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var page) || page.Scheme is not ("http" or "https")) return false;
        try
        {
            Process.Start(new ProcessStartInfo(page.AbsoluteUri) { UseShellExecute = true })?.Dispose();
            return true;
        }
        catch (Exception e)
        {
            GameLoop.Report(e);
            return false;
        }
    }

    // ---- told by the back end

    public static void TellPaused(bool paused)
    {
        if (IsPaused == paused) return;
        IsPaused = paused;
        Call(_paused, paused);
    }

    public static void TellFocused(bool focused)
    {
        if (HasFocus == focused) return;
        HasFocus = focused;
        Call(_focused, focused);
    }

    public static void TellMemoryLow() => Call(_memoryLow);

    /// <summary>The last thing a program does: notices, then the end of everything in the scene.</summary>
    public static void End()
    {
        if (!IsRunning) return;
        Call(_quitting);
        IsRunning = false;
        GameLoop.Current.EndScene();
        Call(_ended);
    }

    /// <summary>A new loop is a new run.</summary>
    internal static void Restart() => (IsPaused, HasFocus, IsRunning, WantsToQuit) = (false, true, true, false);

    static void Call(in Handlers<Action<bool>> handlers, bool value)
    {
        foreach (var handler in handlers.All) GameLoop.Guard((handler, value), static told => told.handler(told.value));
    }

    static void Call(in Handlers<Action> handlers)
    {
        foreach (var handler in handlers.All) GameLoop.Guard(handler, static handler => handler());
    }
}
