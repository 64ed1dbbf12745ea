namespace Skarn.Client;

/// <summary>The tree of talents: nodes, and links without a direction.</summary>
public sealed class PlayerTalentConfig : DataAsset
{
    public List<TalentItemConfig> items = [];
    public List<Connect> connects = [];

    // Read by nobody: each node has its own level.
    public int maxLevelTalentValue = 30;
    public int openLevel = 5;

    // Read by nobody: icons of nodes at level 0 are grey.
    public Material? deactiveMaterial;

    public record struct Connect(int source, int target)
    {
        public readonly bool Joins(int a, int b) => (source, target) == (a, b) || (source, target) == (b, a);
    }

    public TalentItemConfig? GetItem(int id) => items.Find(item => item.id == id);

    /// <summary>The nodes that are linked to a node, each once.</summary>
    public int[] GetAllConnects(int id) =>
        [.. connects.Where(link => link.source == id || link.target == id).Select(link => link.source == id ? link.target : link.source).Distinct()];

    /// <summary>False when there is such a link, or when it would lead nowhere.</summary>
    public bool AddConnect(int source, int target)
    {
        if (source == target || connects.Exists(link => link.Joins(source, target))) return false;
        connects.Add(new(source, target));
        return true;
    }

    public void RemoveConnect(int source, int target)
    {
        if (source != target && connects.FindLastIndex(link => link.Joins(source, target)) is var index and >= 0) connects.RemoveAt(index);
    }

    /// <summary>The tree of a player who has nothing yet.</summary>
    public PlayerTalentData CreateData()
    {
        var data = new PlayerTalentData();
        foreach (var item in items) data.AddTalent(item.id, item, GetAllConnects(item.id));
        return data;
    }
}
