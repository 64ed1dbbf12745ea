/*
 * Offers one prize of a level to bound views, which ask for its values by key. Name, icon and
 * description come from the item tables, while the state is asked of NetAdventure at each read. As
 * no state is stored here, SetStateChanged has to be called when it may have changed, or the views
 * keep what they read before. A skin takes its name and picture from the hero's tables instead.
 */
using RewardData = Skarn.Client.AdventureDatabase.AdventureLevelInfo.Item.RewardData;

namespace Skarn.Client;

/// <summary>A prize of the adventure: locked, to take, or taken.</summary>
public sealed class AdventureRewardData(int level, bool isVip, RewardData data, BindAction onSelect) : BindableDataProvider
{
    /// <summary>
    /// The keys whose values depend on State. A new key that reads State belongs here too, or its
    /// views are not told of a change.
    /// </summary>
    static readonly string[] m_StateKeys = ["HasSubmit", "IsLock", "CanTake", "IconColor"];
    static readonly Color m_Faded = Color.White with { A = 0.5f };

    ToolItemData? Item => ToolItemDataSet.GetItem(data.itemId);

    bool IsSkin => data.type == RewardData.Type.Skin;

    int State => NetAdventure.Instance.GetRewardState(level, isVip);

    public bool IsCanTakeReward() => State == NetAdventure.RewardStateCanGet;

    public void SetStateChanged()
    {
        foreach (var key in m_StateKeys) SetChanged(key);
    }

    string GetName()
    {
        // A skin prize whose item is missing or is no SkinItemData has an empty name, and GetIcon
        // gives no picture for it.
        if (IsSkin) return Item is SkinItemData skin ? RoleNameDatabase.GetRoleSkinName(skin.heroIndex, skin.skinIndex) : "";
        if (Item is not { } item) return "";
        // An amount of 3 adds " x 3" to the title, and 1 adds " x 1". With 0 or less the title
        // stands alone.
        return data.amount >= 1 ? $"{item.GetTitle()} x {data.amount}" : item.GetTitle();
    }

    Sprite? GetIcon()
    {
        if (IsSkin) return Item is SkinItemData skin ? RoleIconDatabase.GetBodyIcon(skin.heroIndex, skin.skinIndex) : null;
        return Item?.GetIcon();
    }

    /// <summary>
    /// On level 4 the free prize has the ID "4,0" and the golden one "4,1". Only the free one has a
    /// TrainTarget, here "adventure_Target_4". A skin's Desc falls through to the empty text.
    /// </summary>
    public override string GetString(string key) => key switch
    {
        "ID" => $"{level},{(isVip ? 1 : 0)}",
        "Name" => GetName(),
        "Desc" when !IsSkin => Item?.GetDescription() ?? "",
        "Style" => $"{data.style}",
        "TrainTarget" when !isVip => $"adventure_Target_{level}",
        _ => "",
    };

    public override Sprite? GetSprite(string key) => key == "Icon" ? GetIcon() : null;

    // All prizes of this way are of one size.
    public override float GetFloat(string key) => key == "Scale" ? 1 : 0;

    /// <summary>
    /// The first three follow the state and can change; HasInfo is fixed by the type of the prize.
    /// </summary>
    public override bool GetBool(string key) => key switch
    {
        "HasSubmit" => State == NetAdventure.RewardStateHasGet,
        "IsLock" => State == NetAdventure.RewardStateLock,
        "CanTake" => IsCanTakeReward(),
        "HasInfo" => !IsSkin,
        _ => false,
    };

    /// <summary>What is taken fades.</summary>
    public override Color GetColor(string key) => key == "IconColor" && State == NetAdventure.RewardStateHasGet ? m_Faded : Color.White;

    public override BindAction? GetAction(string key) => key == "Select" ? onSelect : null;
}
