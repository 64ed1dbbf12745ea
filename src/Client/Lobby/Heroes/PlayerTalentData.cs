namespace Skarn.Client;

/// <summary>One player's tree of talents, as the server tells it.</summary>
public sealed class PlayerTalentData
{
    readonly OrderedDictionary<int, TalentItem> m_talentItems = [];

    /// <summary>To be spent.</summary>
    public int remainTalentPoint;
    public int playerLevel;

    public TalentItem? beginItem { get; private set; }
    public TalentItem? endItem { get; private set; }

    /// <summary>In the order of the table.</summary>
    public IReadOnlyList<TalentItem> items => m_talentItems.Values;

    public void AddTalent(int id, TalentItemConfig config, int[] connectItems)
    {
        var item = new TalentItem(this, config, connectItems);
        m_talentItems[id] = item;
        if (config.type == TalentItemType.Begin) beginItem = item;
        if (config.type == TalentItemType.End) endItem = item;
    }

    public TalentItem? GetItem(int id) => m_talentItems.GetValueOrDefault(id);

    public int GetLevel(int id) => GetItem(id)?.level ?? 0;

    /// <summary>Whether both ends of a link are raised.</summary>
    public bool QuerConnectActive(int source, int target) => GetLevel(source) > 0 && GetLevel(target) > 0;

    public void Reset()
    {
        (remainTalentPoint, playerLevel) = (0, 0);
        foreach (var item in items) item.level = 0;
    }
}
