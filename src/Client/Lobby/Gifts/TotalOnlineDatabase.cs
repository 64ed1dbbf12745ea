namespace Skarn.Client;

/// <summary>The gifts for the time that players have been here.</summary>
public sealed class TotalOnlineDatabase : DataAsset
{
    public Item[] items = [];

    static TotalOnlineDatabase() => Application.Ended += static () => current = null;

    public sealed class Item
    {
        /// <summary>For authors.</summary>
        public string desc = "";
        public long minute;
        /// <summary>Of the thing.</summary>
        public string id = "";
        public int amount = 1;
    }

    public static TotalOnlineDatabase? current { get; private set; }

    public int max => items.Length;

    protected override void OnLoaded() => current = this;

    /// <summary>In minutes.</summary>
    public long GetTime(int index) => items.ElementAtOrDefault(index)?.minute ?? 0;
}
