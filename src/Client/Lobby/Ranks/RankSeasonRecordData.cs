/*
 * Answers a view's questions about one finished season: title, rank, score, time and icon are
 * derived from the three numbers given, through RankDatabase, whenever they are asked for.
 */
namespace Skarn.Client;

/// <summary>How one of the player's seasons has ended.</summary>
public sealed class RankSeasonRecordData(int season, int score, int level) : BindableDataProvider
{
    public override string GetString(string key) => key switch
    {
        "Name" => RankDatabase.current.GetSeasonTitle(season),
        "Title" => RankDatabase.current.GetRankText(level),
        "Score" => $"{score}",
        "Time" => RankDatabase.current.GetSeasonTimeText(season),
        _ => "",
    };

    public override Sprite? GetSprite(string key) => key == "Icon" ? RankDatabase.current.GetRankIcon(level) : null;
}
