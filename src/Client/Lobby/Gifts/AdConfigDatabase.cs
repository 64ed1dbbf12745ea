namespace Skarn.Client;

/// <summary>The settings of adverts. An advert service loads them when it starts: there is none yet, and so no button that offers one.</summary>
public static class AdConfigDatabase
{
    const string BundleName = "ad", AssetName = "adconfig";

    static readonly List<ReceiveRewardItemData> m_items = [];
    static ADConfig? m_config;
    static int m_adCountDownTime, m_ordinaryKeyDayLimit, m_jewelKeyDayLimit;

    static AdConfigDatabase()
    {
        Reset();
        Application.Ended += Reset;
    }

    static void Reset()
    {
        Release();
        m_ordinaryKeyDayLimit = m_jewelKeyDayLimit = 10;
    }

    public static int GetAdCountDownTime => m_adCountDownTime;
    public static int OrdinaryKeyDayLimit => m_ordinaryKeyDayLimit;
    public static int JewelKeyDayLimit => m_jewelKeyDayLimit;
    public static IReadOnlyList<ReceiveRewardItemData> GetItems => m_items;

    public static Steps LoadDatabase() => ContentTables.Load<ADConfig>(BundleName, AssetName, static config =>
    {
        m_config = config ?? new();
        if (config == null) return;
        m_adCountDownTime = config.adCountDown;
        NetAdInfo.Instance.SetCountDown = config.adCountDown;
        (m_ordinaryKeyDayLimit, m_jewelKeyDayLimit) = (config.ordinaryKeyDayLimit, config.jewelKeyDayLimit);
        foreach (var reward in config.datas) AddItems(reward.itemId, reward.amount);
    });

    public static void AddItems(string itemId, int amount) => m_items.Add(new(itemId, amount));

    public static void Release()
    {
        m_adCountDownTime = m_ordinaryKeyDayLimit = m_jewelKeyDayLimit = 0;
        m_items.Clear();
        m_config = null;
    }
}
