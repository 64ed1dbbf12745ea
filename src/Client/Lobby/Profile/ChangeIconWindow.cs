namespace Skarn.Client;

/// <summary>Lets players choose the portrait by which others know them.</summary>
public sealed class ChangeIconWindow : Window
{
    readonly ChangeIconWindowData m_WindowData;

    public ChangeIconWindow() => m_WindowData = new(Close);

    protected override void OnInit() => m_WindowData.BindDataToGameObject(Node);

    protected override void OnShow() => m_WindowData.OnShow();
}
