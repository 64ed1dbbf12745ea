namespace Skarn.Client;

/// <summary>All heroes, by kind and, if wished, only the player's own.</summary>
public sealed class HeroWindow : Window
{
    readonly HeroWindowData m_Data = new();

    protected override void OnInit() => m_Data.BindDataToGameObject(Node);

    protected override void OnShow() => m_Data.RefreshRoles();
}
