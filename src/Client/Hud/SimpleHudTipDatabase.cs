using System.Numerics;

namespace Skarn.Client;

/// <summary>The tips that beginners see over things in the scene.</summary>
public sealed class SimpleHudTipDatabase : DataAsset
{
    static readonly Dictionary<string, bool> m_ItemIsShowTips = [];

    static SimpleHudTipDatabase() => Application.Ended += m_ItemIsShowTips.Clear;

    public Item[] items = [];

    /// <summary>From the thing to its tip.</summary>
    public Vector3 offset = new(70, 500, 0);

    public sealed class Item
    {
        public SimpleHudType type;
        public Node? prefab;
    }

    public static void AddItemIsShowTip(string itemId, bool isShow) => m_ItemIsShowTips[itemId] = isShow;

    public static bool GetItemIsShow(string itemId) => m_ItemIsShowTips.GetValueOrDefault(itemId);

    public static string GetTextKey(string itemId) => itemId + "_tips";

    /// <summary>Lets the scene lend tips: each kind under its name.</summary>
    public void OnAdd()
    {
        foreach (var item in items) ObjectPoolDatabase.Add(item.type.ToString(), item.prefab);
    }
}

public enum SimpleHudType
{
    Item = 0,
    Npc = 1,
}
