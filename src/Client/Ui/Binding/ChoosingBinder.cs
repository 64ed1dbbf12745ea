namespace Skarn.Client;

/// <summary>Copies one thing or another, by a text of the view model.</summary>
public abstract class ChoosingBinder : ObjectBinder
{
    /// <summary>Key of the text that chooses among <see cref="prefabItems"/>. Without one all are copies of <see cref="ObjectBinder.prefab"/>.</summary>
    public string prefabKey = "";
    public List<PrefabItem> prefabItems = [];

    protected Node? GetPrefab(IBindableDataProvider element)
    {
        if (prefabKey == "") return prefab;
        var chosen = element.GetString(prefabKey);
        return prefabItems.Find(item => item.key == chosen)?.prefab;
    }

    protected override bool IsPrefab(Node node) => base.IsPrefab(node) || prefabItems.Exists(item => item.prefab == node);
}

[Authored]
public sealed class PrefabItem
{
    public string key = "";
    public Node? prefab;
}
