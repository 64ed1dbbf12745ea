namespace Skarn.Client;

/// <summary>What points at things that are out of sight.</summary>
public sealed class IndicatorDatabase : DataAsset
{
    public Item[] items = [];

    /// <summary>Of the canvas that holds them.</summary>
    public int canvasOrderInLayer = 2;

    /// <summary>
    /// So much beyond the view range a thing still counts as seen. That range reaches further than the screen, so that models are
    /// there in time: below 0, things are pointed at as soon as they leave the screen.
    /// </summary>
    public float viewMargin;

    readonly Dictionary<string, IndicatorUI> m_Items = [];

    public sealed class Item
    {
        public string key = "";
        public IndicatorUI? prefab;
    }

    protected override void OnLoaded()
    {
        foreach (var item in items)
            if (item.prefab) m_Items[item.key] = item.prefab;
    }

    public IndicatorUI? GetPrefab(string key) => m_Items.GetValueOrDefault(key);
}
