namespace Skarn.Client;

/// <summary>One hero on the stage, with all about him at its side. Open it by <see cref="ShowRole"/>.</summary>
public sealed class HeroShowWindow : Window
{
    HeroShowWindowData m_WindowData = null!;

    /// <summary>With whom the next one begins.</summary>
    public static int showRoleIndex { get; private set; }

    static HeroShowWindow() => Application.Ended += static () => showRoleIndex = 0;

    public static void ShowRole(int roleIndex)
    {
        showRoleIndex = roleIndex;
        WindowDatabase.ShowScreen<HeroShowWindow>();
    }

    protected override void OnInit()
    {
        m_WindowData = new(showRoleIndex);
        m_WindowData.BindDataToGameObject(Node);
    }

    protected override void OnShow()
    {
        m_WindowData.OnShow();
        m_WindowData.RefreshRole();
    }

    protected override void OnClose() => m_WindowData.OnClose();
}
