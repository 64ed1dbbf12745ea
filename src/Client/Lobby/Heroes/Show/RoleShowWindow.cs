namespace Skarn.Client;

/// <summary>The panel with all about the chosen hero, as a part of a window.</summary>
public sealed class RoleShowWindow : Component
{
    RoleShowWindowData m_Data = null!;

    public bool IsShowGrowButton = true;
    public SkinShowUI? skinShowUI;

    protected override void OnCreated()
    {
        m_Data = new(IsShowGrowButton);
        m_Data.BindDataToGameObject(Node);
    }

    protected override void OnEnabled()
    {
        RoleSelectManager.roleSelectChanged += OnSelectRole;
        OnSelectRole(RoleSelectManager.roleIndex, RoleSelectManager.skinIndex);
        m_Data.OnShow();
    }

    protected override void OnDisabled()
    {
        RoleSelectManager.roleSelectChanged -= OnSelectRole;
        m_Data.OnClose();
    }

    void OnSelectRole(int roleIndex, int skinIndex)
    {
        m_Data.RefreshRole(roleIndex);
        skinShowUI?.RefreshRole(roleIndex);
        // Others choose skins too, such as the window that comes back from the shop.
        skinShowUI?.RefreshSkin(roleIndex, skinIndex);
        m_Data.RefreshSkin(roleIndex, skinIndex);
    }
}
