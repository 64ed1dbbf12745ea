namespace Skarn.Client;

public sealed class HeroWindowData : BindableDataProvider
{
    readonly List<RoleData> m_Roles = [];
    RoleType m_ShowRoleType;
    bool m_ShowAllType = true, m_ShowHasOwn;

    public void RefreshRoles()
    {
        Func<int, bool>? filter = m_ShowHasOwn ? NetHeroInfo.Instance.HasHero : null;
        var roles = m_ShowAllType ? RoleTypeDatabase.GetAllRoleIndexs(filter) : RoleTypeDatabase.GetRoleIndexs(m_ShowRoleType, filter);
        m_Roles.Clear();
        foreach (var role in RoleTypeDatabase.SortRoleIndexs(roles)) m_Roles.Add(new(role, NetHeroInfo.Instance.HasHero(role), OnSelectAction));
        SetChanged("Roles");
    }

    static void OnSelectAction(string id)
    {
        var role = int.Parse(id);
        if (RoleOpenDatabase.CheckRoleIsOpen(role)) HeroShowWindow.ShowRole(role);
        else PopInfoWindow.ShowInfo(TextManager.GetText("comingSoon"));
    }

    public override IEnumerable<IBindableDataProvider>? GetArrayData(string key) => key == "Roles" ? m_Roles : null;

    public override bool GetBool(string key) => key switch
    {
        "ShowHasOwn" => m_ShowHasOwn,
        "All" => m_ShowAllType,
        _ => !m_ShowAllType && key == m_ShowRoleType.ToString(),
    };

    /// <summary>Of the kinds the last one that is named counts: tabs that go off speak before the one that comes on.</summary>
    public override void SetBool(string key, bool value)
    {
        if (key == "ShowHasOwn") m_ShowHasOwn = value;
        else if (key == "All") m_ShowAllType = true;
        else if (Enum.TryParse<RoleType>(key, out var type)) (m_ShowAllType, m_ShowRoleType) = (false, type);
        else return;
        RefreshRoles();
    }
}
