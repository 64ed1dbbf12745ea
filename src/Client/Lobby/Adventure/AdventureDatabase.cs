using Skarn.Net;

namespace Skarn.Client;

/// <summary>
/// The way of a season's adventure: its levels with their prizes. In use from the moment when the lobby's scene has brought it. The server counts
/// by the same table.
/// </summary>
public sealed class AdventureDatabase : DataAsset
{
    /// <summary>For the golden prizes of a season.</summary>
    public CapitalType buyVipCapitalType;
    public int buyVipCapitalAmount;
    /// <summary>For what is missing to the next level.</summary>
    public CapitalType buyToNextLevelCapitalType;
    public int buyToNextLevelCapitalAmount;
    public AdventureSeasonInfo seasonInfo = new();
    public AdventureLevelInfo levelInfo = new();

    static AdventureDatabase() => Application.Ended += static () => current = null;

    public static AdventureDatabase? current { get; private set; }

    protected override void OnLoaded() => current = this;

    /// <summary>None outside of the table.</summary>
    public AdventureLevelInfo.Item? GetLevelItem(int level) => levelInfo.items.ElementAtOrDefault(level);

    /// <summary>The level that a value has reached, and between which values its way runs. The last one goes on being the way to itself.</summary>
    public (int Level, int Min, int Max) GetRange(int value)
    {
        var items = levelInfo.items;
        if (items.Length < 2) return (0, value, value);
        var level = Math.Max(0, Array.FindLastIndex(items, item => item.adventureValue <= value));
        var from = Math.Min(level, items.Length - 2);
        return (level, items[from].adventureValue, items[from + 1].adventureValue);
    }

    AdventureSeasonInfo.Item? GetSeason(int season) => seasonInfo.items.ElementAtOrDefault(season);

    // Empty for an unknown season.

    public string GetSeasonBeginTime(int season) => GetSeason(season)?.beginTime ?? "";

    public string GetSeasonEndTime(int season) => GetSeason(season)?.endTime ?? "";

    public string GetSeasonTimeText(int season) => GetSeason(season) is { } item ? $"{item.beginTime}  {item.endTime}" : "";

    public string GetSeasonTitle(int season) => GetSeason(season) is { } item ? TextManager.GetText(item.title) : "";

    public sealed class AdventureSeasonInfo
    {
        public Item[] items = [];

        public sealed class Item
        {
            public int season;
            /// <summary>A date with the time at which days begin, such as 2027-03-01 06:00.</summary>
            public string beginTime = "", endTime = "";
            [TextKey] public string title = "";
        }
    }

    public sealed class AdventureLevelInfo
    {
        public Item[] items = [];

        public sealed class Item
        {
            /// <summary>The least that the level needs.</summary>
            public int adventureValue;
            public RewardData? freeReward;
            /// <summary>Only for those who have paid for the golden prizes.</summary>
            public RewardData? vipReward;

            public bool hasPayReward => vipReward is { itemId: not "" };

            public sealed class RewardData
            {
                public string itemId = "";
                public int amount;
                public Style style;
                public Type type;
                public float iconScale = 1;

                public enum Style { A, B, C, D }

                /// <summary>A skin shows the hero who wears it.</summary>
                public enum Type { Item, Skin }
            }
        }
    }
}
