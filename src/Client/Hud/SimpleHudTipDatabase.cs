using System.Numerics;

namespace Skarn.Client;

/// <summary>The tips that beginners see over things in the scene.</summary>
public sealed class SimpleHudTipDatabase : DataAsset
{
    static readonly Dictionary<string, bool> m_ItemIsShowTips = [];

    public Item[] items = [];

    /// <summary>From the thing to its tip.</summary>
    public Vector3 offset = new(70, 500, 0);

    public sealed class Item
    {
        public SimpleHudType type;
        public Template? prefab;
    }

    public static void AddItemIsShowTip(string itemId, bool isShow) => m_ItemIsShowTips[itemId] = isShow;

    public static bool GetItemIsShow(string itemId) => m_ItemIsShowTips.GetValueOrDefault(itemId);

    // Not built yet: the pool that lends the tips (OnAdd).
}

public enum SimpleHudType
{
    Item = 0,
    Npc = 1,
}
