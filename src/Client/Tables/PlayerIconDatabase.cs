using Skarn.Net;

namespace Skarn.Client;

/// <summary>The portraits that players can choose from. They are items, which register themselves.</summary>
public static class PlayerIconDatabase
{
    static readonly OrderedDictionary<int, PlayerIconItemData> m_Items = [];

    static PlayerIconDatabase() => Application.Ended += m_Items.Clear;

    public static void Add(int iconIndex, PlayerIconItemData? item)
    {
        if (item != null) m_Items[iconIndex] = item;
    }

    public static bool HasIcon(int id) => m_Items.ContainsKey(id);

    public static Sprite? GetIcon(int id) => m_Items.GetValueOrDefault(id)?.GetIcon();

    public static bool IsObtained(int iconIndex) => UtilFunc.testRecordFlag(PlayerRec.player_icon_rec, iconIndex);

    /// <summary>What the player owns first.</summary>
    public static IEnumerable<PlayerIconItemData> items => m_Items.OrderBy(item => !IsObtained(item.Key)).Select(item => item.Value);

    /// <summary>The portrait that the player wears.</summary>
    public static int GetCurIconIndex() => NetManager.Instance.netMainPlayer is { } player ? (int)player.QueryAttr(PlayerAttr.iconIndex) : 0;
}
