namespace Skarn.Client;

/// <summary>Templates that a battle lends by their keys.</summary>
public sealed class VisualSetConfig : DataAsset
{
    public Item[] items = [];

    public sealed class Item
    {
        public string key = "";
        public Node? prefab;

        /// <summary>Read by nobody.</summary>
        public int count;
    }

    public void OnAdd()
    {
        foreach (var item in items) ObjectPoolDatabase.Add(item.key, item.prefab);
    }
}
