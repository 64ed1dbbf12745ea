namespace Skarn.Client;

/// <summary>The pieces of a model that can be shown and hidden. Without authored ones it finds each <see cref="Part"/> below.</summary>
public sealed class PartList : Component
{
    public PartItem[] m_parts = [];

    readonly Dictionary<string, Node> m_partDict = [];

    [Authored]
    public sealed class PartItem
    {
        public string key = "";
        public Node? gameObject;
    }

    protected override void OnCreated()
    {
        if (m_parts.Length == 0) m_parts = [.. Node.GetAllBelow<Part>(includeInactive: true).Select(static part => new PartItem { key = part.Node.Name, gameObject = part.Node })];
        foreach (var part in m_parts)
            if (part.gameObject) m_partDict[part.key] = part.gameObject;
    }

    public Node? GetPart(string key) => m_partDict.GetValueOrDefault(key);

    public void SetPartActive(string key, bool active) => GetPart(key)?.Active = active;

    public bool GetPartActive(string key) => GetPart(key) is { Active: true };
}
