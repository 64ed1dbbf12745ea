namespace Skarn.Client;

/// <summary>
/// The ladder: its ranks, seasons, and the prizes along the score. In use from the moment when the lobby's scene has brought it. The server counts
/// by the same table.
/// </summary>
public sealed class RankDatabase : DataAsset
{
    /// <summary>Nobody takes more of it into the next season.</summary>
    public int resetMaxScore;
    public RankSeasonInfo rankSeasonInfo = new();
    public RankLevelInfo rankLevelInfo = new();
    public RankSectionScoreRewardInfo rankSectionScoreRewardInfo = new();
    public RankQueueRuleInfo rankQueueRuleInfo = new();

    static RankDatabase() => Application.Ended += static () => current = new();

    /// <summary>Never none: without a table there are no ranks.</summary>
    public static RankDatabase current { get; private set; } = new();

    protected override void OnLoaded() => current = this;

    // ---- ranks

    RankLevelInfo.Item[] Levels => rankLevelInfo.items;

    public int rankLevelCount => Levels.Length;

    /// <summary>None for an unknown one.</summary>
    public RankLevelInfo.Item? GetRankLevelItem(int level) => Array.Find(Levels, item => item.level == level);

    public Sprite? GetRankIcon(int level) => GetRankLevelItem(level)?.icon;

    public string GetRankText(int level) => GetRankLevelItem(level) is { } item ? TextManager.GetText(item.showText) : "";

    public bool IsMaxRankLevel(int val) => val >= rankLevelCount - 1;

    public int GetLevel(int score) => Array.FindLast(Levels, item => item.score <= score)?.level ?? 0;

    public int GetMaxLevel() => Levels.LastOrDefault()?.level ?? 0;

    public string GetRankMinScoreText(int level) => $"{GetRankLevelItem(level)?.score}";

    public string GetRankScoreText(int level)
    {
        if (GetRankLevelItem(level) is not { } item) return "";
        return level == GetMaxLevel() ? $"{item.score} - Max" : $"{item.score} - {GetRankLevelItem(level + 1)?.score - 1}";
    }

    /// <summary>What reaching a rank brings.</summary>
    public bool GetRankAwardItem(int level, out string title, out Sprite? icon, out string desc)
    {
        var award = GetRankLevelItem(level)?.award;
        var id = award?.itemId;
        title = ToolItemDataSet.GetToolItemTitle(id);
        icon = ToolItemDataSet.GetToolItemIcon(id);
        desc = ToolItemDataSet.GetToolItemDescription(id, award?.amount ?? 0);
        return award != null;
    }

    // ---- seasons, by their places in the table

    RankSeasonInfo.Item? GetSeason(int season) => rankSeasonInfo.items.ElementAtOrDefault(season);

    public string GetSeasonBeginTime(int season) => GetSeason(season)?.beginTime ?? "";

    public string GetSeasonEndTime(int season) => GetSeason(season)?.endTime ?? "";

    public string GetSeasonTimeText(int season) => GetSeason(season) is { } item ? $"{item.beginTime}  {item.endTime}" : "";

    public string GetSeasonTitle(int season) => GetSeason(season) is { } item ? TextManager.GetText(item.title) : "";
}
