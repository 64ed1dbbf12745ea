namespace Skarn.Client;

/// <summary>Makes the button beside it close the window that it stands in.</summary>
public sealed class WindowCloseButtonControl : Component
{
    Window? m_Window;

    protected override void OnCreated()
    {
        m_Window = Node.GetAbove<Window>();
        Node.Get<Button>()?.onClick += OnClick;
    }

    void OnClick()
    {
        if (!m_Window) return;
        if (m_Window.isScreen) WindowDatabase.CloseScreen(m_Window.Node.Name);
        else WindowDatabase.CloseWindow(m_Window.Node.Name);
    }
}
