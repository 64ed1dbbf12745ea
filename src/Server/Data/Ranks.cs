using System.Globalization;

namespace Skarn.Server;

/// <summary>The ladder with its seasons and prizes, by the table that clients show.</summary>
static class Ranks
{
    sealed record Table(int ResetMaxScore, List<Season> RankSeasonInfo, List<Level> RankLevelInfo, List<Prize> RankSectionScoreRewardInfo);

    sealed record List<T>(T[] Items);

    sealed record Season(string BeginTime, string EndTime)
    {
        public DateTime Begin { get; } = Read(BeginTime);
        public DateTime End { get; } = Read(EndTime);

        static DateTime Read(string time) => DateTime.Parse(time, CultureInfo.InvariantCulture);
    }

    sealed record Level(int Score);

    /// <summary>What players can take once in a season, when they have the score.</summary>
    public sealed record Prize(int Score, string ItemId, int ItemAmount);

    // By places in a battle. In the first ranks nobody loses anything.
    const int BestChange = 30, WorstChange = -15;
    const int FirstLevelAtRisk = 3;

    /// <summary>More than anybody earns who plays for fun: results are the players' own word.</summary>
    public const int MostInDay = 600;

    static readonly Table Ladder = Content.ReadFile<Table>("collection/ranks");

    public static IReadOnlyList<Prize> Prizes => Ladder.RankSectionScoreRewardInfo.Items;

    /// <summary>Nobody takes more of it into the next season.</summary>
    public static int MostKept => Ladder.ResetMaxScore;

    public static int HighestLevel => Ladder.RankLevelInfo.Items.Length - 1;

    public static int LevelOf(int score) => Math.Max(0, Array.FindLastIndex(Ladder.RankLevelInfo.Items, level => level.Score <= score));

    /// <summary>The last season goes on until there is another one.</summary>
    public static int SeasonOn(DateTime time) => Math.Max(0, Array.FindLastIndex(Ladder.RankSeasonInfo.Items, season => season.Begin <= time));

    /// <summary>How much of a season is over, from 0 to 1.</summary>
    public static double PartOver(int season, DateTime time)
    {
        var (begin, end) = (Ladder.RankSeasonInfo.Items[season].Begin, Ladder.RankSeasonInfo.Items[season].End);
        return Math.Clamp((time - begin) / (end - begin), 0, 1);
    }

    /// <summary>What a place in a battle is worth; 0 is none.</summary>
    public static int Change(int place, int places) => place < 1 || places < 2 ? 0 : BestChange + (WorstChange - BestChange) * (Math.Min(place, places) - 1) / (places - 1);

    public static bool CanLose(int level) => level >= FirstLevelAtRisk;
}
