namespace Skarn.Client;

public sealed class HeroExpRewardSelectWindowData : BindableDataProvider
{
    readonly List<HeroData> m_Heros = [];
    string m_ItemId = "";
    int m_Amount, m_RoleIndex = -1;
    bool m_ShowSure;
    Action<int>? m_Callback;

    /// <summary>The player has decided.</summary>
    public event Action? onSure;

    public void Refresh(string id, int amount, Action<int> callback)
    {
        (m_ItemId, m_Amount, m_Callback) = (id, amount, callback);
        SetChanged("Icon");
        SetChanged("Amount");
        RefreshRoles();
    }

    /// <summary>Those who can still rise.</summary>
    void RefreshRoles()
    {
        m_Heros.Clear();
        foreach (var role in RoleTypeDatabase.SortRoleIndexs(RoleTypeDatabase.GetAllRoleIndexs(NetHeroInfo.Instance.HasHero)))
            if (NetHeroInfo.Instance.GetLevel(role) < RoleConfigDatabase.GetRole(role)?.maxLevel) m_Heros.Add(new(role, OnSelectAction));
        SetChanged("Heros");
    }

    public void OnClose() => Answer(-1);

    void Answer(int role)
    {
        var callback = m_Callback;
        m_Callback = null;
        callback?.Invoke(role);
    }

    void OnSelectAction(string id)
    {
        m_RoleIndex = int.Parse(id);
        ShowSure(true);
        SetChanged("Desc");
    }

    void OnSureAction(string id)
    {
        Answer(m_RoleIndex);
        onSure?.Invoke();
    }

    void ShowSure(bool shown)
    {
        m_ShowSure = shown;
        SetChanged("ShowSure");
    }

    public override Sprite? GetSprite(string key) => key == "Icon" ? ToolItemDataSet.GetItem(m_ItemId)?.GetIcon() : null;

    public override string GetString(string key) => key switch
    {
        "Amount" => m_Amount.ToString(),
        "Desc" => TextManager.GetText("HeroExpRewardSelectDesc", RoleNameDatabase.GetRoleName(m_RoleIndex)),
        _ => "",
    };

    public override bool GetBool(string key) => key == "ShowSure" && m_ShowSure;

    public override IEnumerable<IBindableDataProvider>? GetArrayData(string key) => key == "Heros" ? m_Heros : null;

    public override BindAction? GetAction(string key) => key switch
    {
        "Sure" => OnSureAction,
        "Close" => _ => ShowSure(false),
        _ => null,
    };
}
