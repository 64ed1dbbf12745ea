using System.Globalization;

namespace Skarn.Server;

/// <summary>The levels of a season's adventure with their prizes, by the table that clients show.</summary>
static class Adventure
{
    sealed record Table(
        CapitalType BuyVipCapitalType, int BuyVipCapitalAmount, CapitalType BuyToNextLevelCapitalType, int BuyToNextLevelCapitalAmount, List<Season> SeasonInfo, List<Level> LevelInfo);

    sealed record List<T>(T[] Items);

    sealed record Season(string BeginTime)
    {
        public DateTime Begin { get; } = DateTime.Parse(BeginTime, CultureInfo.InvariantCulture);
    }

    /// <summary>Players take what it brings once in a season. The golden prize is only for those who have paid for the golden row.</summary>
    public sealed record Level(int AdventureValue, Prize FreeReward, Prize? VipReward);

    public sealed record Prize(string ItemId, int Amount);

    /// <summary>The item that brings players forward.</summary>
    public const string Sweet = "AdventureSweet";

    /// <summary>What battles bring in a day. Tasks come on top of it.</summary>
    public const int MostInDay = 40;

    const int SecondsForSweet = 60, BestRankSweets = 3;

    static readonly Table Track = Content.ReadFile<Table>("collection/adventure");

    public static IReadOnlyList<Level> Levels => Track.LevelInfo.Items;

    public static (CapitalType Currency, int Amount) GoldenRowPrice => (Track.BuyVipCapitalType, Track.BuyVipCapitalAmount);

    public static (CapitalType Currency, int Amount) NextLevelPrice => (Track.BuyToNextLevelCapitalType, Track.BuyToNextLevelCapitalAmount);

    /// <summary>The last season goes on until there is another one.</summary>
    public static int SeasonOn(int day) => Math.Max(0, Array.FindLastIndex(Track.SeasonInfo.Items, season => Lobby.DayOf(season.Begin) <= day));

    /// <summary>The value at which the next level is reached; none on the last one.</summary>
    public static int? NextLevelAt(int value) => Levels.FirstOrDefault(level => level.AdventureValue > value)?.AdventureValue;

    public static int ForBattle(int seconds, int rank) => seconds / SecondsForSweet + (rank > 0 ? BestRankSweets / rank : 0);
}
