namespace Skarn.Client;

/// <summary>One hero in a list, as he was when the list was made. Lists are made anew when something changes.</summary>
public class HeroData(int roleIndex, BindAction? onSelectAction) : BindableDataProvider
{
    readonly int m_Level = NetHeroInfo.Instance.GetLevel(roleIndex), m_Exp = NetHeroInfo.Instance.GetExp(roleIndex);

    int maxExp => HeroDatabase.current.GetUpgradeLevelNeedExp(m_Level);

    public override BindAction? GetAction(string key) => key == "Select" ? onSelectAction : null;

    public override Sprite? GetSprite(string key) => key == "Icon" ? RoleIconDatabase.GetBodyIcon(roleIndex, 1) : null;

    public override string GetString(string key) => key switch
    {
        "ID" => roleIndex.ToString(),
        "Name" => RoleNameDatabase.GetRoleName(roleIndex),
        "LevelText" => m_Level.ToString(),
        "ExpText" => $"{m_Exp}/{maxExp}",
        _ => "",
    };

    public override int GetInt(string key) => key switch
    {
        "Exp" => m_Exp,
        "MaxExp" => maxExp,
        _ => 0,
    };
}

/// <summary>One hero of the roster, which also shows those that the player lacks.</summary>
public sealed class RoleData(int roleIndex, bool hasOwn, BindAction? onSelectAction) : HeroData(roleIndex, onSelectAction)
{
    static readonly Color kDontHaveColor = Color.White with { A = 0.5f };

    public override bool GetBool(string key) => key is "HasOwn" or "GrowEnable" && hasOwn;

    public override Color GetColor(string key) => key == "HasOwn" && !hasOwn ? kDontHaveColor : Color.White;
}
