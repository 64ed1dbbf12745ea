using static Skarn.Client.NetOnlineStore;

namespace Skarn.Client;

/// <summary>What the store shows: the goods of one page, and the one that the player is about to buy.</summary>
public sealed class OnlineStoreWindowData : BindableDataProvider
{
    // The page with which the store opens, until the player chooses one.
    static CategoryType m_ShowCategory;
    static bool m_UseShowCategory;

    // Nobody hears of a good whose answer is lost with the connection: after a reconnect all is asked for anew.
    readonly PlayerWatch m_Watch;
    CategoryType m_Category;
    List<OnlineStoreBaseItemData> m_Items = [];
    OnlineStoreBaseItemData? m_CurItem;

    static OnlineStoreWindowData() => Application.Ended += static () => (m_ShowCategory, m_UseShowCategory) = (default, false);

    public OnlineStoreWindowData() => m_Watch = new(_ => OnNeedRefresh());

    CategoryType Shown => m_UseShowCategory ? m_ShowCategory : m_Category;

    public static void SetShowCategory(CategoryType category) => (m_ShowCategory, m_UseShowCategory) = (category, true);

    public static void ClearShowCategory() => m_UseShowCategory = false;

    public void OnShow()
    {
        NetOnlineStore.Instance.OnNeedRefreshEvent += OnNeedRefresh;
        m_Watch.Begin();
    }

    public void OnClose()
    {
        NetOnlineStore.Instance.OnNeedRefreshEvent -= OnNeedRefresh;
        m_Watch.End();
        m_ShowCategory = CategoryType.Hot;
        // Else the hero would stay on the stage.
        CancelBuy();
    }

    void OnNeedRefresh() => NetOnlineStore.Instance.QueryStoreInfo(_ => Refresh());

    public void Refresh()
    {
        if (m_UseShowCategory)
        {
            m_Category = m_ShowCategory;
            foreach (var key in (string[])["HotActive", "SkinActive", "ResourceActive"]) SetChanged(key);
        }
        CancelBuy();
        RefreshItems();
    }

    void RefreshItems()
    {
        var store = NetOnlineStore.Instance;
        if (store.storeItems == null) return;
        m_Items =
        [
            .. from item in store.storeItems.Values
               where item.showGroup == (int)m_Category && store.GetNeedShow(item)
               orderby item.showIndex
               let data = OnlineStoreBaseItemData.New(item, Buy, _ => CancelBuy(), _ => SureBuy())
               where data != null
               select data,
        ];
        SetChanged("Items");
    }

    void Buy(string id)
    {
        if (m_Items.Find(item => item.id.ToString() == id) is not { } chosen || !NetOnlineStore.Instance.CanBuy(chosen.item)) return;
        SetCurItem(chosen);
        chosen.Show();
    }

    void CancelBuy()
    {
        if (m_CurItem == null) return;
        m_CurItem.Close();
        SetCurItem(null);
    }

    void SetCurItem(OnlineStoreBaseItemData? item)
    {
        m_CurItem = item;
        SetChanged("CurItem");
        SetChanged("OnStage");
    }

    void SureBuy()
    {
        if (m_CurItem is not { } chosen || !NetOnlineStore.Instance.CanBuy(chosen.item)) return;
        // First, so that a second click finds nothing to buy.
        CancelBuy();
        NetOnlineStore.Instance.BuyItem(chosen.id, 1, _ => RefreshItems());
    }

    /// <summary>Lets the count-downs run.</summary>
    public void Update()
    {
        foreach (var item in m_Items)
            if (item.hasLeftTime) item.SetChanged("LeftTime");
    }

    public override bool GetBool(string key) => key switch
    {
        "HotActive" => Shown == CategoryType.Hot,
        "SkinActive" => Shown == CategoryType.Skin,
        "ResourceActive" => Shown == CategoryType.Resource,
        // The window makes room for what stands there.
        "OnStage" => m_CurItem is OnlineStoreShownItemData,
        _ => false,
    };

    public override void SetBool(string key, bool value)
    {
        if (!value) return;
        ClearShowCategory();
        m_Category = key switch
        {
            "SkinActive" => CategoryType.Skin,
            "ResourceActive" => CategoryType.Resource,
            _ => CategoryType.Hot,
        };
        RefreshItems();
        SetChanged("Position");
    }

    /// <summary>Each page begins at its top.</summary>
    public override float GetFloat(string key) => key == "Position" ? 1 : 0;

    public override IEnumerable<IBindableDataProvider>? GetArrayData(string key) => key == "Items" ? m_Items : null;

    public override IBindableDataProvider? GetData(string key) => key == "CurItem" ? m_CurItem : null;
}
