/*
 * Describes the kinds of reward to the show: items, jewels, heroes, skins and hero experience.
 * Each kind names its view by dataKey and answers that view's questions by key, leaving unknown
 * texts to the base class. Most are just data; those on the stage also act in OnBegin and OnStop,
 * where they bring on a figure and put back the former one. The experience reward is written to as
 * well, as its view moves the bar.
 */
namespace Skarn.Client;

/// <summary>An item or a currency.</summary>
public sealed class ReceiveRewardItemData(string itemId, long amount) : ReceiveRewardData
{
    readonly ToolItemData? m_Item = ToolItemDataSet.GetItem(itemId);

    protected override string dataKey => "Item";

    public override string GetString(string key) => key switch
    {
        "Title" => m_Item?.GetTitle() + Reason,
        "Amount" => "x" + amount,
        _ => base.GetString(key),
    };

    /// <summary>It came for something that nobody has twice, and that the player has.</summary>
    string Reason => ToolItemDataSet.GetItem(source) is HeroItemData or SkinItemData or AddTitleItemData or PlayerIconItemData
        ? "<br>" + TextManager.GetText("InsteadOf", ToolItemDataSet.GetToolItemName(source)) : "";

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

    public override int GetInt(string key) => key == "Level" ? JewelDatabase.GetJewelLevel(jewelId) : 0;

    public override Sprite? GetSprite(string key) => key == "Icon" ? JewelDatabase.GetJewelSprite(jewelId) : null;
}

/// <summary>Several jewels at once.</summary>
public sealed class ReceiveRewardJewelBoxData : ReceiveRewardData
{
    /// <summary>
    /// These are not played one by one. The view gets them as a list, and the "Playing" of this
    /// object covers them all.
    /// </summary>
    readonly List<ReceiveRewardJewelData> m_Jewels = [];

    protected override string dataKey => "JewelBox";

    public void AddData(ReceiveRewardJewelData? data)
    {
        if (data != null) m_Jewels.Add(data);
    }

    public override IEnumerable<IBindableDataProvider>? GetArrayData(string key) => key == "Datas" ? m_Jewels : null;
}

/// <summary>Somebody on the stage. Whoever stood there before comes back afterwards.</summary>
public abstract class ReceiveRewardStageData(int heroIndex, int skinIndex) : ReceiveRewardData
{
    /// <summary>
    /// Kept as one triple so that OnStop can compare it as a whole with what the stage was last
    /// asked for.
    /// </summary>
    readonly (int Role, int Skin, int Entry) m_Shown = (heroIndex, skinIndex, 1);
    (int Role, int Skin, int Entry)? m_Before;

    protected override void OnBegin()
    {
        // Has to be read before the next line asks for the new figure. In a box the thing before
        // has been stopped by then, so this is again whoever stood there at first.
        m_Before = RoleShowManager.asked;
        RoleShowManager.CreateShowRole(m_Shown.Role, m_Shown.Skin, m_Shown.Entry);
    }

    protected override void OnStop()
    {
        // Somebody else has the stage, or the scene is being left.
        if (RoleShowManager.asked != m_Shown) return;
        // Without anybody before, the stage is emptied.
        if (m_Before is { } before) RoleShowManager.CreateShowRole(before.Role, before.Skin, before.Entry);
        else RoleShowManager.ClearShowRole();
    }

    /// <summary>For the end, where all that a box held lies side by side.</summary>
    public override Sprite? GetSprite(string key) => key == "Icon" ? RoleIconDatabase.GetBodyIcon(m_Shown.Role, m_Shown.Skin) : null;
}

public sealed class ReceiveRewardHeroData(int heroIndex) : ReceiveRewardStageData(heroIndex, 1)
{
    /// <summary>
    /// The base class keeps its triple private, so the name needs a copy of its own.
    /// </summary>
    readonly int m_Hero = heroIndex;

    protected override string dataKey => "Hero";

    public override string GetString(string key) => key == "Name" ? RoleNameDatabase.GetRoleName(m_Hero) : base.GetString(key);
}

public sealed class ReceiveRewardSkinData(int heroIndex, int skinIndex) : ReceiveRewardStageData(heroIndex, skinIndex)
{
    readonly (int Hero, int Skin) m_Look = (heroIndex, skinIndex);

    protected override string dataKey => "Skin";

    /// <summary>The look that comes with the hero.</summary>
    public static bool IsDefaultSkin(int heroIndex, int skinIndex) => skinIndex == 1;

    public override string GetString(string key) => key == "Name" ? RoleNameDatabase.GetRoleSkinName(m_Look.Hero, m_Look.Skin) : base.GetString(key);
}

/// <summary>Fills the hero's bar, which the view moves by "Exp". It may end above "MaxExp": levels are bought.</summary>
public sealed class ReceiveRewardHeroExpData : ReceiveRewardData
{
    /// <summary>
    /// The level is read once, when the reward is made, so the bar's length stays that of this
    /// level.
    /// </summary>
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

    /// <summary>
    /// The view writes each step of its animation here, and the two changes let bar and text
    /// follow.
    /// </summary>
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
