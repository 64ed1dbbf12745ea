using Skarn.Net;

namespace Skarn.Client;

/// <summary>The titles that players can wear. They are items, which register themselves.</summary>
public static class TitleDatabase
{
    static readonly OrderedDictionary<int, AddTitleItemData> m_Items = [];

    static TitleDatabase() => Application.Ended += m_Items.Clear;

    public static void Add(int titleId, AddTitleItemData? item)
    {
        if (item != null) m_Items[titleId] = item;
    }

    public static AddTitleItemData? GetTitle(int id) => m_Items.GetValueOrDefault(id);

    public static bool HasTitle(int id) => m_Items.ContainsKey(id);

    public static bool IsObtained(int titleId) => UtilFunc.testRecordFlag(PlayerRec.player_title_rec, titleId);

    /// <summary>In the colour of its quality; nothing for an unknown one.</summary>
    public static string GetTitleName(int titleId) => GetTitle(titleId)?.GetTitle() ?? "";

    public static IEnumerable<AddTitleItemData> items => m_Items.Values;
}
