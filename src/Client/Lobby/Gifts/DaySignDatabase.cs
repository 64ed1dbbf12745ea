namespace Skarn.Client;

/// <summary>The gifts for coming day by day.</summary>
public sealed class DaySignDatabase : DataAsset
{
    public Item[] items = [];

    static DaySignDatabase() => Application.Ended += static () => current = null;

    public sealed class Item
    {
        /// <summary>For authors.</summary>
        public string desc = "";
        /// <summary>Of the thing.</summary>
        public string id = "";
        public int amount = 1;
        /// <summary>"small" for the small icon.</summary>
        public string iconStyle = "";
    }

    public static DaySignDatabase? current { get; private set; }

    public int max => items.Length;

    protected override void OnLoaded() => current = this;
}
