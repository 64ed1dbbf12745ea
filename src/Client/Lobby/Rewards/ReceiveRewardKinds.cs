namespace Skarn.Client;

/// <summary>An item or a currency.</summary>
public sealed class ReceiveRewardItemData(string itemId, long amount) : ReceiveRewardData
{
    readonly ToolItemData? m_Item = ToolItemDataSet.GetItem(itemId);

    protected override string dataKey => "Item";

    public override string GetString(string key) => key switch
    {
        "Title" => m_Item?.GetTitle() ?? "",
        "Amount" => "x" + amount,
        _ => base.GetString(key),
    };

    public override Sprite? GetSprite(string key) => key == "Icon" ? m_Item?.GetIcon() : null;
}

public sealed class ReceiveRewardJewelData(string jewelId, long amount) : ReceiveRewardData
{
    protected override string dataKey => "Jewel";

    public override string GetString(string key) => key switch
    {
        "Title" => JewelDatabase.GetJewelName(jewelId),
        "Amount" => "x" + amount,
        _ => base.GetString(key),
    };

    public override Sprite? GetSprite(string key) => key == "Icon" ? JewelDatabase.GetJewelSprite(jewelId) : null;
}

/// <summary>Several jewels at once.</summary>
public sealed class ReceiveRewardJewelBoxData : ReceiveRewardData
{
    readonly List<ReceiveRewardJewelData> m_Jewels = [];

    protected override string dataKey => "JewelBox";

    public void AddData(ReceiveRewardJewelData? data)
    {
        if (data != null) m_Jewels.Add(data);
    }

    public override IEnumerable<IBindableDataProvider>? GetArrayData(string key) => key == "Datas" ? m_Jewels : null;
}

public sealed class ReceiveRewardHeroData(int heroIndex) : ReceiveRewardData
{
    protected override string dataKey => "Hero";

    public override string GetString(string key) => key == "Name" ? RoleNameDatabase.GetRoleName(heroIndex) : base.GetString(key);

    // Not built yet: the hero itself stands there. Until then its picture does.
    public override Sprite? GetSprite(string key) => key == "Icon" ? RoleIconDatabase.GetBodyIcon(heroIndex, 1) : null;
}

public sealed class ReceiveRewardSkinData(int heroIndex, int skinIndex) : ReceiveRewardData
{
    protected override string dataKey => "Skin";

    /// <summary>The look that comes with the hero.</summary>
    public static bool IsDefaultSkin(int heroIndex, int skinIndex) => skinIndex == 1;

    public override string GetString(string key) => key == "Name" ? RoleNameDatabase.GetRoleSkinName(heroIndex, skinIndex) : base.GetString(key);

    // Not built yet: the hero itself shows the new look. Until then its picture does.
    public override Sprite? GetSprite(string key) => key == "Icon" ? RoleIconDatabase.GetBodyIcon(heroIndex, skinIndex) : null;
}

/// <summary>Fills the hero's bar, which the view moves by "Exp". It may end above "MaxExp": levels are bought.</summary>
public sealed class ReceiveRewardHeroExpData : ReceiveRewardData
{
    readonly int m_Hero, m_Level, m_AddExp, m_OldExp;
    int m_Exp;

    public ReceiveRewardHeroExpData(int heroIndex, int addExp)
    {
        (m_Hero, m_AddExp) = (heroIndex, addExp);
        m_Level = NetHeroInfo.Instance.GetLevel(heroIndex);
        // By the time that the player is told of it, the hero has it already.
        m_Exp = m_OldExp = Math.Max(0, NetHeroInfo.Instance.GetExp(heroIndex) - addExp);
    }

    protected override string dataKey => "HeroExp";

    int MaxExp => HeroDatabase.current.GetUpgradeLevelNeedExp(m_Level);

    public override int GetInt(string key) => key switch
    {
        "Exp" => m_Exp,
        "MaxExp" => MaxExp,
        "OldExp" => m_OldExp,
        "NewExp" => m_OldExp + m_AddExp,
        _ => 0,
    };

    public override void SetInt(string key, int value)
    {
        if (key != "Exp") return;
        m_Exp = value;
        SetChanged("Exp");
        SetChanged("ExpText");
    }

    public override string GetString(string key) => key switch
    {
        "LevelText" => m_Level.ToString(),
        "AddExp" => "+" + m_AddExp,
        "ExpText" => $"{m_Exp}/{MaxExp}",
        "Name" => RoleNameDatabase.GetRoleName(m_Hero),
        _ => base.GetString(key),
    };

    public override Sprite? GetSprite(string key) => key switch
    {
        "Icon" => RoleIconDatabase.GetBodyIcon(m_Hero, 1),
        "HeadIcon" => RoleIconDatabase.GetHeadIcon(m_Hero, 1),
        _ => null,
    };
}
