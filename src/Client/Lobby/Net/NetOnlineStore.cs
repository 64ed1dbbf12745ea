/*
 * Keeps the store's last offer in two tables, groups and storeItems, and judges limits, costs and
 * purchases by them. QueryStoreInfo fills both through Read; until it has succeeded once they are
 * null, and BuyItem answers false for whatever it is asked. The server's needRefresh message
 * raises OnNeedRefreshEvent but leaves the tables alone, so a listener has to query again. What
 * the player has bought is not stored here: it is read from the player's own object whenever a
 * limit is checked.
 */
using System.Text.Json;
using Skarn.Net;

namespace Skarn.Client;

/// <summary>What the store offers, as the server told it last, and what the player may buy of it. The server has the last word.</summary>
public sealed class NetOnlineStore
{
    /// <summary>
    /// Caps the answer of GetMaxAmountCanBuy, and is the whole answer for free goods. BuyItem does
    /// not check it.
    /// </summary>
    const int MostUnits = 99_999;

    static NetOnlineStore() => Application.Ended += static () => Instance = null!;

    /// <summary>
    /// GetCategoryTypeFromItemId casts an item's showGroup to this, so the order must match the
    /// server's numbers. Count is no page but the number of those before it, 3.
    /// </summary>
    public enum CategoryType { Hot, Skin, Resource, Count }

    /// <summary>When the player's purchases are forgotten, and whether other goods take the place of these.</summary>
    public enum GroupRefreshType { none, day, week, dayRandom, weekRandom }

    /// <summary>
    /// The refresh type arrives as a number, 2 for week, so the members of GroupRefreshType must
    /// keep their order.
    /// </summary>
    public sealed record GroupItem(int groupId, GroupRefreshType refreshType);

    /// <summary>
    /// Read fills the parameters by position from a JSON array, storeItemId from index 0 to
    /// showIndex from index 10. A limitAmount of 0 means no limit.
    /// </summary>
    public sealed record StoreItem(
        int storeItemId, int groupId, string itemId, int itemAmount, CapitalType capitalType, int originPrice, int price, int limitAmount, string comment, int showGroup, int showIndex)
    {
        /// <summary>None when the client does not know such an item.</summary>
        public ToolItemData? data { get; } = ToolItemDataSet.GetItem(itemId);
    }

    public NetOnlineStore()
    {
        Instance = this;
        NetManager.Instance.regCustomHandler(ServerCustom.onlineStore, OnCustom);
    }

    public static NetOnlineStore Instance { get; private set; } = null!;

    /// <summary>The offer is no longer the same.</summary>
    public event Action? OnNeedRefreshEvent;

    // None before the first answer.
    public Dictionary<int, GroupItem>? groups { get; private set; }
    /// <summary>
    /// Keeps the order of the server's list, so where several entries sell one item,
    /// GetCategoryTypeFromItemId finds the earliest.
    /// </summary>
    public OrderedDictionary<int, StoreItem>? storeItems { get; private set; }

    bool OnCustom(VarList args)
    {
        // Other words in the first argument change nothing, yet the message counts as dealt with.
        if (args.GetString(0) == "needRefresh") OnNeedRefreshEvent?.Invoke();
        return true;
    }

    /// <summary>The callback hears whether it has worked; nothing when the connection breaks before.</summary>
    public void QueryStoreInfo(Action<bool> onFinish) => NetManager.Instance.Rpc(ClientRpc.onlineStore, result =>
    {
        // Argument 0 is the success flag; argument 1 is then the offer as JSON, else the key of a
        // text. An offer that cannot be read gives false without a box.
        if (result.GetBoolean(0)) onFinish(Read(result.GetString(1)));
        else ShowFault(result.GetString(1), onFinish);
    }, "queryInfo");

    /// <summary>
    /// Replaces both tables or neither: the assignment comes after both are built, so a bad answer
    /// leaves the former offer standing.
    /// </summary>
    bool Read(string text)
    {
        try
        {
            using var info = JsonDocument.Parse(text);
            // These queries are lazy and read the document while the tables are being built, which
            // must therefore happen before info is disposed. An id that occurs twice throws
            // ArgumentException there and spoils the whole answer.
            var newGroups = info.RootElement.GetProperty("groups").EnumerateArray().Select(static group => new GroupItem(group[0].GetInt32(), (GroupRefreshType)group[1].GetInt32()));
            var newItems = info.RootElement.GetProperty("items").EnumerateArray().Select(static item => new StoreItem(
                item[0].GetInt32(), item[1].GetInt32(), item[2].GetString()!, item[3].GetInt32(), (CapitalType)item[4].GetInt32(), item[5].GetInt32(), item[6].GetInt32(),
                item[7].GetInt32(), item[8].GetString()!, item[9].GetInt32(), item[10].GetInt32()));
            (groups, storeItems) = (newGroups.ToDictionary(static group => group.groupId), new(newItems.Select(static item => KeyValuePair.Create(item.storeItemId, item))));
            return true;
        }
        catch (Exception e) when (e is JsonException or InvalidOperationException or FormatException or KeyNotFoundException or ArgumentException or IndexOutOfRangeException)
        {
            Logger.Error("NetOnlineStore, " + e.Message);
            return false;
        }
    }

    /// <summary>
    /// The callback waits until the box has closed.
    /// </summary>
    static void ShowFault(string key, Action<bool> onFinish) => MessageBox.Show(_ => onFinish(false), TextManager.GetText("Tips"), TextManager.GetText(key));

    public void BuyItem(int storeItemId, int amount, Action<bool> onFinish)
    {
        // The total is sent as an int, so a greater one is refused here: 99,999 units at 30,000
        // make 2,999,970,000, above 2,147,483,647. A refusal calls back at once, without a box.
        if (amount < 1 || storeItems?.GetValueOrDefault(storeItemId) is not { } item || GetCost(item, amount) > int.MaxValue)
        {
            onFinish(false);
            return;
        }
        // Outside the game Rpc sends nothing, and onFinish is not called.
        NetManager.Instance.Rpc(ClientRpc.onlineStore, result =>
        {
            // Success takes both the flag and the word succeed, in capitals or not.
            var text = result.GetString(1);
            if (!result.GetBoolean(0)) ShowFault(text, onFinish);
            else if (text.Equals("succeed", StringComparison.OrdinalIgnoreCase)) onFinish(true);
        }, "buyItem", storeItemId, item.itemId, item.itemAmount, (int)item.capitalType, item.price, amount, (int)GetCost(item, amount));
    }

    /// <summary>
    /// An unknown group counts as none, so GetNeedShow hides its items once they are sold out.
    /// </summary>
    public GroupRefreshType GetRefreshType(StoreItem item) => groups?.GetValueOrDefault(item.groupId)?.refreshType ?? GroupRefreshType.none;

    /// <summary>
    /// Looks for the item's row in the player's purchase record. No player or no row means that
    /// nothing was bought.
    /// </summary>
    public int GetBuyedAmount(StoreItem storeItem) =>
        NetManager.Instance.netMainPlayer is { } player && player.FindRecordRow(PlayerRec.onlinestore_buycount_rec, (int)AmountRecColumn.id, storeItem.storeItemId) is >= 0 and var row
            ? (int)player.QueryRecordGridValue(PlayerRec.onlinestore_buycount_rec, row, (int)AmountRecColumn.amount)
            : 0;

    bool IsSoldOut(StoreItem item) => item.limitAmount > 0 && GetBuyedAmount(item) >= item.limitAmount;

    /// <summary>Whether it makes sense to buy it; not whether the player has the money.</summary>
    public bool CanBuy(StoreItem storeItem) => !IsSoldOut(storeItem) && storeItem.data switch
    {
        HeroItemData hero => !NetHeroInfo.Instance.HasHero(hero.heroIndex),
        SkinItemData skin => NetHeroInfo.Instance.HasHero(skin.heroIndex) && !NetHeroInfo.Instance.HasSkin(skin.heroIndex, skin.skinIndex),
        HeroExpItemData experience => CanLearn(experience.heroIndex),
        SelectHeroExpItemData => RoleTypeDatabase.GetAllRoles(CanLearn).Length > 0,
        _ => true,
    };

    /// <summary>Whether the player has the hero, who is not fully grown.</summary>
    static bool CanLearn(int hero) => NetHeroInfo.Instance.HasHero(hero) && HeroDatabase.current.GetUpgradeLevelNeedExp(NetHeroInfo.Instance.GetLevel(hero)) > 0;

    /// <summary>What is sold out for ever is no longer listed.</summary>
    public bool GetNeedShow(StoreItem storeItem) => GetRefreshType(storeItem) != GroupRefreshType.none || !IsSoldOut(storeItem);

    /// <summary>
    /// The cast comes before the multiplication, which would otherwise overflow as int.
    /// </summary>
    public long GetCost(StoreItem storeItem, int amount) => (long)amount * storeItem.price;

    public int GetMaxAmountCanBuy(StoreItem storeItem)
    {
        // Must come before the division, which a price of 0 would break.
        if (storeItem.price == 0) return MostUnits;
        var most = NetCapitalInfo.Instance.GetCapitalValue(storeItem.capitalType) / storeItem.price;
        // With 1000 to spend at a price of 300, most is 3; a limit of 5 with 3 already bought
        // lowers it to 2.
        if (storeItem.limitAmount > 0) most = Math.Min(most, storeItem.limitAmount - GetBuyedAmount(storeItem));
        return (int)Math.Min(most, MostUnits);
    }

    /// <summary>For what time the limit holds.</summary>
    public string GetLimitTitle(StoreItem storeItem)
    {
        // The group is checked too, because GetRefreshType answers none for an unknown one, which
        // would give the title of a lasting limit.
        if (storeItem.limitAmount == 0 || groups?.ContainsKey(storeItem.groupId) != true) return "";
        return TextManager.GetText(GetRefreshType(storeItem) switch
        {
            GroupRefreshType.none => "ShopLimitAmount",
            GroupRefreshType.day or GroupRefreshType.dayRandom => "ShopLimitAmountPerDay",
            _ => "ShopLimitAmountPerWeek",
        });
    }

    /// <summary>
    /// False before the first answer, when there is no list to search.
    /// </summary>
    public bool QueryHasAnyFreeItemCanTake() => storeItems?.Values.Any(item => item.price == 0 && CanBuy(item)) == true;

    /// <summary>The page that sells an item, the first one if nothing does.</summary>
    public CategoryType GetCategoryTypeFromItemId(string itemId) =>
        (CategoryType)(storeItems?.Values.FirstOrDefault(item => item.itemId == itemId)?.showGroup ?? (int)CategoryType.Hot);
}
