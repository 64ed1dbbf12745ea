/*
 * Offers a store item to bound views by string keys: texts, flags, the currency icon and the three
 * actions of buying. New picks the subclass by the type of item.data and gives null if there is no
 * data. Subclasses answer their own keys first and pass the others on to this class, which answers
 * unknown keys with an empty or neutral value. Show and Close frame the time in which the player
 * considers buying.
 */
using static Skarn.Client.NetOnlineStore;

namespace Skarn.Client;

/// <summary>A good in a list of the store. Each kind of item has its own.</summary>
public abstract class OnlineStoreBaseItemData(StoreItem item, BindAction buyAction, BindAction cancelAction, BindAction sureAction) : BindableDataProvider
{
    /// <summary>
    /// Read once at creation, so hasLeftTime stays the same for the life of this object.
    /// </summary>
    readonly GroupRefreshType m_RefreshType = NetOnlineStore.Instance.GetRefreshType(item);

    public StoreItem item { get; } = item;
    public int id => item.storeItemId;
    public bool hasLeftTime => m_RefreshType != GroupRefreshType.none;

    /// <summary>
    /// Asked anew each time, so the flags built on it follow purchases once the view reads them
    /// again.
    /// </summary>
    bool canBuy => NetOnlineStore.Instance.CanBuy(item);

    /// <summary>What it looks like in the list.</summary>
    public abstract string GetCoverType();

    /// <summary>What the question looks like before it is bought.</summary>
    public virtual string GetPrefabType() => GetCoverType();

    /// <summary>The player thinks about buying it.</summary>
    public virtual void Show() { }

    /// <summary>
    /// The counterpart of Show: whatever a subclass puts up there, it has to take down here.
    /// </summary>
    public virtual void Close() { }

    /// <summary>None for what the client does not know.</summary>
    public static OnlineStoreBaseItemData? New(StoreItem item, BindAction buyAction, BindAction cancelAction, BindAction sureAction) => item.data switch
    {
        null => null,
        HeroItemData hero => new OnlineStoreHeroItemData(hero, item, buyAction, cancelAction, sureAction),
        SkinItemData skin => new OnlineStoreSkinItemData(skin, item, buyAction, cancelAction, sureAction),
        HeroExpItemData experience => new OnlineStoreHeroExpItemData(experience, item, buyAction, cancelAction, sureAction),
        _ => new OnlineStoreItemData(item, buyAction, cancelAction, sureAction),
    };

    /// <summary>
    /// "Limit" shows the bought amount before the limit: two of five bought gives "2/5" and the
    /// limit's title, while a limit of 0 gives an empty text.
    /// </summary>
    public override string GetString(string key) => key switch
    {
        "ID" => id.ToString(),
        "Cover" => GetCoverType(),
        "Prefab" => GetPrefabType(),
        "CostPrice" => item.price == 0 ? TextManager.GetText("FreePrice") : item.price.ToString(),
        "OriginCostPrice" => item.originPrice.ToString(),
        "LeftTime" => GetLeftTime(),
        "Limit" => item.limitAmount > 0 ? $"{NetOnlineStore.Instance.GetBuyedAmount(item)}/{item.limitAmount} {NetOnlineStore.Instance.GetLimitTitle(item)}" : "",
        _ => "",
    };

    /// <summary>
    /// Any type other than none and the two daily ones gets the weekly countdown.
    /// </summary>
    string GetLeftTime() => NetOnlineStore.Instance.GetRefreshType(item) switch
    {
        GroupRefreshType.none => "",
        GroupRefreshType.day or GroupRefreshType.dayRandom => TextManager.GetDayRefreshTimeText("OnlineStoreDayCountDown"),
        _ => TextManager.GetWeekRefreshTimeText("OnlineStoreWeekCountDown"),
    };

    /// <summary>
    /// An item with price 0 and originPrice 100 has HasOriginPrice true and HasPrice false;
    /// CanFreeGet then depends on whether it can still be bought.
    /// </summary>
    public override bool GetBool(string key) => key switch
    {
        "HasLeftTime" => hasLeftTime,
        "CantBuy" => !canBuy,
        "HasOriginPrice" => item.price != item.originPrice,
        "CanFreeGet" => item.price == 0 && canBuy,
        "HasPrice" => item.price > 0,
        _ => false,
    };

    public override Sprite? GetSprite(string key) => key == "CostIcon" ? SpriteDatabase.current.GetSprite("CapitalType", (int)item.capitalType) : null;

    public override BindAction? GetAction(string key) => key switch
    {
        "Buy" => buyAction,
        "CancelBuy" => cancelAction,
        "SureBuy" => sureAction,
        _ => null,
    };
}
