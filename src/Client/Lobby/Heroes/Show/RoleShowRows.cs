namespace Skarn.Client;

/// <summary>A value of the hero: what he began with, and what his levels have added.</summary>
public sealed class RoleShowPropData(string property, int m_Value, int m_AddValue) : BindableDataProvider
{
    readonly RoleShowPropConfig.PropValue m_Config = RoleShowPropConfig.current.GetPropConfig(property);

    public override string GetString(string key) => key switch
    {
        "Title" => TextManager.GetText(m_Config.title),
        "Value" => m_Value.ToString(),
        "AddValue" => AddText(m_AddValue),
        _ => "",
    };

    internal static string AddText(int value) => value >= 1 ? "+" + value : "";

    public override int GetInt(string key) => key is "Value" or "MaxValue" ? m_Value : 0;

    public override Sprite? GetSprite(string key) => key == "Icon" ? m_Config.icon : null;

    public override Color GetColor(string key) => key == "Value" ? m_Config.valueColor : Color.White;
}

/// <summary>A value before or after the next level.</summary>
public sealed class RoleShowGrowData(string property, int value, int addValue) : BindableDataProvider
{
    readonly RoleShowPropConfig.PropValue m_Config = RoleShowPropConfig.current.GetPropConfig(property);

    public override string GetString(string key) => key switch
    {
        "Title" => TextManager.GetText(m_Config.title),
        "Value" => value.ToString(),
        "AddValue" => RoleShowPropData.AddText(addValue),
        _ => "",
    };

    public override Sprite? GetSprite(string key) => key == "Icon" ? m_Config.icon : null;

    public override bool GetBool(string key) => key == "ShowIcon" && m_Config.icon != null;
}

/// <summary>A skill of the hero, perhaps one that he still has to learn.</summary>
public sealed class RoleShowSkillData(SkillConfig m_Skill, int m_RoleLevel, Action<SkillConfig> m_OnSelectSkillAction) : BindableDataProvider
{
    public bool isLock => m_RoleLevel < m_Skill.lockLevel;

    public override string GetString(string key) => key switch
    {
        "Name" => m_Skill.GetTitle(),
        "Desc" => m_Skill.GetDescription(),
        // The same in pieces, for rows that show them apart.
        "ShowName" => TextManager.GetText(m_Skill.showName),
        "Cd" => m_Skill.Cd == "" ? "" : TextManager.GetText(m_Skill.Cd),
        "Info" => TextManager.GetText(m_Skill.info),
        _ => "",
    };

    public override Sprite? GetSprite(string key) => key == "Icon" ? m_Skill.baseIcon : null;

    public override Color GetColor(string key) => key == "Color" ? m_Skill.backgroundColor : Color.White;

    public override bool GetBool(string key) => key switch
    {
        "IsSp" => m_Skill.lockLevel > 0,
        "IsLock" => isLock,
        _ => false,
    };

    public override BindAction? GetAction(string key) => key == "OpenLockSkill" ? OpenLockSkill : null;

    void OpenLockSkill(string id)
    {
        if (isLock) m_OnSelectSkillAction(m_Skill);
    }
}
