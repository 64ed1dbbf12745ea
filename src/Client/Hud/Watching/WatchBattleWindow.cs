/*
 * Shows the list while the local player watches. It hears of players coming and going only between
 * OnShow and OnClose, so OnShow also fills the list once with those already there.
 */
namespace Skarn.Client;

/// <summary>Whom to watch, and the way out.</summary>
public sealed class WatchBattleWindow : Window
{
    readonly WatchBattleWindowData m_WindowData = new();

    protected override void OnInit() => m_WindowData.BindDataToGameObject(Node);

    protected override void OnShow()
    {
        WatchBattleManager.current?.onRoleChanged += m_WindowData.RefreshRoles;
        m_WindowData.RefreshRoles();
    }

    protected override void OnClose() => WatchBattleManager.current?.onRoleChanged -= m_WindowData.RefreshRoles;

    protected override void OnFrame() => m_WindowData.Update();
}
