namespace Skarn.Client;

/// <summary>The screens of a game state, one covering the other. Only the top one is shown.</summary>
public sealed class WindowScreen : IWindowCloseHandler
{
    /// <summary>Some may have been destroyed while they were covered.</summary>
    readonly Stack<Window> m_windowStack = new();

    public void Push(Window? window)
    {
        if (!window || m_windowStack.Contains(window)) return;
        var covered = GetTopWindow();
        covered?.StackAutoClose();
        m_windowStack.Push(window);
        window.SetCloseHandler(this);
        window.Show();
        // The ground of all others: a window may have been faster than it.
        if (covered == null) window.window?.SiblingIndex = 0;
    }

    /// <summary>Closes the top screen; the one below comes back.</summary>
    public void Pop()
    {
        PopWindow()?.StackLeave();
        GetTopWindow()?.StackAutoShow();
    }

    public void PopAll()
    {
        while (PopWindow() is { } window) window.StackLeave();
    }

    /// <summary>A covered screen stays.</summary>
    public void Close(Window window)
    {
        if (IsTopWindow(window)) Pop();
    }

    public bool IsTopWindow(Window? window) => window != null && m_windowStack.TryPeek(out var top) && top == window;

    public Window? GetTopWindow()
    {
        while (m_windowStack.TryPeek(out var top))
        {
            if (top) return top;
            m_windowStack.Pop();
        }
        return null;
    }

    public Window? PopWindow()
    {
        while (m_windowStack.TryPop(out var top))
            if (top) return top;
        return null;
    }
}
