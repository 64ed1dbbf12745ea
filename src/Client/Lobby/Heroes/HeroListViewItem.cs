namespace Skarn.Client;

/// <summary>A hero in a list, by his number as the key. Others find his row as "role_7_button".</summary>
public sealed class HeroListViewItem : ListViewItem, IBindableDataSource
{
    public Label? nameText;
    public Image? bodyImage;
    public Color haveColor = Color.White, dontHaveColor = Color.White with { A = 0.5f };

    public void RefreshContent()
    {
        if (key is not int role) return;
        nameText?.text = RoleNameDatabase.GetRoleName(role);
        bodyImage?.sprite = RoleIconDatabase.GetBodyIcon(role, 1);
        bodyImage?.color = NetHeroInfo.Instance.HasHero(role) || !RoleOpenDatabase.CheckRoleIsOpen(role) ? haveColor : dontHaveColor;
        Node.Name = $"role_{role}";
        Node.GetOrAdd<UIComponent>().SetRuntimeKey($"role_{role}_button");
    }

    // ---- in lists that follow a view model

    void IBindableDataSource.Bind(IBindableDataProvider? provider)
    {
        key = int.TryParse(provider?.GetString("ID"), out var role) ? role : null;
        RefreshContent();
    }

    void IBindableDataSource.OnChange() { }
    bool IBindableDataSource.CheckObserved(string key) => false;
}
