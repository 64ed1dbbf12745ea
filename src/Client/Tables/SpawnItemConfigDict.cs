namespace Skarn.Client;

/// <summary>Everything besides players that a battle can create: items and NPCs.</summary>
public sealed class SpawnItemConfigDict : TableAsset<SpawnItemConfigDict>
{
    public Group[] m_groups = [];

    readonly OrderedDictionary<string, netItemConfig> m_itemDict = [];

    public sealed class Group
    {
        public string key = "";
        public netItemConfig?[] items = [];
    }

    public static Steps LoadDatabase() => LoadOnce("configs/spawnitems", "spawnitems");

    protected override void OnLoaded()
    {
        foreach (var item in m_groups.SelectMany(group => group.items))
            if (item != null) m_itemDict[item.Name] = item;
    }

    public netItemConfig[] items => [.. m_itemDict.Values];

    public netItemConfig? GetItem(string key) => m_itemDict.GetValueOrDefault(key);
}
