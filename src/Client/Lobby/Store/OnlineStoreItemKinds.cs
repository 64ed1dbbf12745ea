/*
 * Defines the concrete kinds of store goods, which differ in name, description, icon and cover.
 * Heroes and skins share a base class that puts the look on the show stage in Show and clears that
 * stage in Close. Plain items and hero experience keep the empty Show and Close and do not touch
 * the stage. Keys that a class does not know go on to its base, so a new key must not reuse a base
 * key by accident.
 */
using static Skarn.Client.NetOnlineStore;

namespace Skarn.Client;

/// <summary>Money, boxes and all else that has nothing of its own to show.</summary>
public sealed class OnlineStoreItemData(StoreItem item, BindAction buyAction, BindAction cancelAction, BindAction sureAction)
    : OnlineStoreBaseItemData(item, buyAction, cancelAction, sureAction)
{
    /// <summary>
    /// Not null here, because New creates nothing for an item without data.
    /// </summary>
    readonly ToolItemData m_Data = item.data!;

    public override string GetCoverType() => "Item";

    /// <summary>
    /// An amount of 3 gives the name followed by "x 3", and 1 also gives "x 1"; only amounts below
    /// 1 show the bare name.
    /// </summary>
    public override string GetString(string key) => key switch
    {
        "Name" => item.itemAmount >= 1 ? $"{m_Data.GetName()} x {item.itemAmount}" : m_Data.GetName(),
        "Desc" => m_Data is AddMoneyItemData ? "" : m_Data.GetDescription(),
        "Use" => m_Data.GetUse(),
        _ => base.GetString(key),
    };

    /// <summary>
    /// Money has no tip, which matches its empty "Desc".
    /// </summary>
    public override bool GetBool(string key) => key == "HasTipInfo" ? m_Data is not AddMoneyItemData : base.GetBool(key);

    public override Sprite? GetSprite(string key) => key == "Icon" ? m_Data.GetIcon() : base.GetSprite(key);
}

/// <summary>A look of a hero, who stands on the stage while the player thinks about it.</summary>
public abstract class OnlineStoreShownItemData(int heroIndex, int skinIndex, StoreItem item, BindAction buyAction, BindAction cancelAction, BindAction sureAction)
    : OnlineStoreBaseItemData(item, buyAction, cancelAction, sureAction)
{
    const int MiddleOfStage = 0;

    public override string GetCoverType() => "Hero";

    /// <summary>
    /// Only starts the loading; the hero appears when show, skin and stage are there. Another Show
    /// before that replaces the request.
    /// </summary>
    public override void Show() => RoleShowManager.CreateShowRole(heroIndex, skinIndex, MiddleOfStage);

    /// <summary>
    /// Clears the one show stage that RoleShowManager keeps, together with its record of who was
    /// asked for. Whoever wants the former hero back has to read RoleShowManager.asked before Show.
    /// </summary>
    public override void Close() => RoleShowManager.ClearShowRole();

    public override Sprite? GetSprite(string key) => key == "Icon" ? RoleIconDatabase.GetBodyIcon(heroIndex, skinIndex) : base.GetSprite(key);
}

/// <summary>
/// A hero is sold without a choice of skin, so skin index 1 is used for both the stage and the
/// icon.
/// </summary>
public sealed class OnlineStoreHeroItemData(HeroItemData hero, StoreItem item, BindAction buyAction, BindAction cancelAction, BindAction sureAction)
    : OnlineStoreShownItemData(hero.heroIndex, 1, item, buyAction, cancelAction, sureAction)
{
    public override string GetString(string key) => key switch
    {
        "Name" => RoleNameDatabase.GetRoleName(hero.heroIndex),
        "Desc" => TextManager.GetText(RoleConfigDatabase.GetRole(hero.heroIndex)?.description),
        _ => base.GetString(key),
    };
}

public sealed class OnlineStoreSkinItemData(SkinItemData skin, StoreItem item, BindAction buyAction, BindAction cancelAction, BindAction sureAction)
    : OnlineStoreShownItemData(skin.heroIndex, skin.skinIndex, item, buyAction, cancelAction, sureAction)
{
    /// <summary>
    /// If the hero or the skin has no configuration, the chain ends in null and GetText receives
    /// that.
    /// </summary>
    public override string GetString(string key) => key switch
    {
        "Name" => RoleNameDatabase.GetRoleSkinName(skin.heroIndex, skin.skinIndex),
        "Desc" => TextManager.GetText(RoleConfigDatabase.GetRole(skin.heroIndex)?.GetSkin(skin.skinIndex)?.featureDesc),
        _ => base.GetString(key),
    };
}

/// <summary>Experience for a hero, as far as he had come when the list was made.</summary>
public sealed class OnlineStoreHeroExpItemData(HeroExpItemData hero, StoreItem item, BindAction buyAction, BindAction cancelAction, BindAction sureAction)
    : OnlineStoreBaseItemData(item, buyAction, cancelAction, sureAction)
{
    /// <summary>
    /// Both numbers are taken when the object is created. If the list was made at 120 of 500,
    /// "ExpText" stays "120/500" after the hero gains more, until a new object is made.
    /// </summary>
    readonly int m_Exp = NetHeroInfo.Instance.GetExp(hero.heroIndex);
    readonly int m_MaxExp = HeroDatabase.current.GetUpgradeLevelNeedExp(NetHeroInfo.Instance.GetLevel(hero.heroIndex));

    public override string GetCoverType() => "HeroExp";

    public override string GetString(string key) => key switch
    {
        "Name" => RoleNameDatabase.GetRoleName(hero.heroIndex),
        "AddExpText" => $"+{item.itemAmount}",
        "ExpText" => $"{m_Exp}/{m_MaxExp}",
        _ => base.GetString(key),
    };

    /// <summary>
    /// The same two numbers as in "ExpText", so text and numbers agree.
    /// </summary>
    public override int GetInt(string key) => key switch
    {
        "Exp" => m_Exp,
        "MaxExp" => m_MaxExp,
        _ => base.GetInt(key),
    };

    public override Sprite? GetSprite(string key) => key == "Icon" ? RoleIconDatabase.GetBodyIcon(hero.heroIndex, 1) : base.GetSprite(key);
}
