namespace Skarn.Client;

/// <summary>A tap on its node closes the window, such as one beside the frame.</summary>
public sealed class ClickCloseWindow : Component, IPointerClick
{
    Window? m_window;

    protected override void OnCreated() => m_window = Node.GetAbove<Window>();

    public void OnPointerClick(PointerEvent pointer) => m_window?.Close();
}
