using Skarn.Net;

namespace Skarn.Client;

/// <summary>All items by their ids. The table is in use from the moment when the lobby's scene has brought it.</summary>
public sealed class ToolItemDataSet : DataAsset
{
    public ToolItemData?[] datas = [];
    public ItemQualityConfig[] ItemQualityList = [];

    readonly Dictionary<string, ToolItemData> m_Items = [];
    readonly OrderedDictionary<int, AddTitleItemData> m_Titles = [];
    readonly OrderedDictionary<int, PlayerIconItemData> m_Icons = [];
    readonly Dictionary<string, ItemQualityConfig> m_Qualities = [];

    static ToolItemDataSet() => Application.Ended += static () => current = null;

    public sealed record ItemQualityConfig(string itemQuality, Color color);

    public static ToolItemDataSet? current { get; private set; }

    protected override void OnLoaded()
    {
        current = this;
        foreach (var item in datas)
        {
            if (item == null) continue;
            if (!m_Items.TryAdd(item.id, item)) Logger.Error("ToolItemDataSet 配置错误！！, 存在重复的ID： " + item.id);
            else if (item is PlayerIconItemData icon && !m_Icons.TryAdd(icon.iconId, icon)) LogDuplicate(icon.iconId);
            else if (item is AddTitleItemData title && !m_Titles.TryAdd(title.titleId, title)) LogDuplicate(title.titleId);
        }
        foreach (var quality in ItemQualityList) m_Qualities[quality.itemQuality] = quality;

        static void LogDuplicate(int number) => Logger.Error("ToolItemDataSet 配置错误！！, 存在重复的称号ID： " + number);
    }

    public ToolItemData? this[string id] => m_Items.GetValueOrDefault(id);

    public ItemQualityConfig? GetQualityConfig(string qualityKey) => m_Qualities.GetValueOrDefault(qualityKey);

    public AddTitleItemData[] GetAddTitleItemDatas() => [.. m_Titles.Values];

    public PlayerIconItemData[] GetIconItemDatas() => [.. m_Icons.Values];

    public static ToolItemData? GetItem(string? key)
    {
        if (string.IsNullOrEmpty(key)) return null;
        if (current == null) Logger.Error("物品数据集合为空,没有加载！");
        return current?[key];
    }

    // Nothing is known of an unknown id.
    public static string GetToolItemName(string? id) => GetItem(id)?.GetName() ?? "";
    public static string GetToolItemTitle(string? id) => GetItem(id)?.GetTitle() ?? "";
    public static string GetToolItemDescription(string? id) => GetItem(id)?.GetDescription() ?? "";
    public static string GetToolItemDescription(string? id, int amount) => GetItem(id)?.GetDescription(amount) ?? "";
    public static Sprite? GetToolItemIcon(string? itemId) => GetItem(itemId)?.GetIcon();
    public static Material? GetItemQualityEffect(string? id) => GetItem(id)?.GetQualityEffect();
    public static ItemType GetItemType(string? itemId) => GetItem(itemId)?.itemType ?? ItemType.unknown;

    /// <summary>White for an unknown key.</summary>
    public static Color GetQualityColor(string qualityKey) => current?.GetQualityConfig(qualityKey)?.color ?? Color.White;
}
