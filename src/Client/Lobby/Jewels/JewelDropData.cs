/*
 * Lists jewels with a ratio for each and finds an entry by its place or by its jewel's id.
 */
namespace Skarn.Client;

/// <summary>What a draw can bring. The server draws.</summary>
public sealed class JewelDropData : DataAsset
{
    public Item[] items = [];

    public sealed class Item
    {
        public float ratio;
        public JewelData? jewel;

        public string jewelId => jewel?.ID ?? "";
    }

    public float totalRatio => items.Sum(item => item.ratio);

    public Item? GetItem(int index) => items.ElementAtOrDefault(index);

    /// <summary>
    /// Without a match the index is -1, for which the other GetItem returns null. Of two entries
    /// with the same id the first is found.
    /// </summary>
    public Item? GetItem(string key, out int index)
    {
        index = Array.FindIndex(items, item => item.jewelId == key);
        return GetItem(index);
    }

    public void SetRatio(float ratio, int index)
    {
        if (GetItem(index) is { } item) item.ratio = ratio;
    }
}
