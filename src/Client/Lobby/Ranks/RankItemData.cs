/*
 * Presents one rank of the ladder by key. The award's title, icon and description are looked up
 * once on construction, the rest at each read from the current RankDatabase. HighLadderWindowData
 * creates the items and sets isOwn when the player's rank changes.
 */
namespace Skarn.Client;

/// <summary>A rank of the ladder, and what reaching it brings.</summary>
public sealed class RankItemData : BindableDataProvider
{
    readonly string m_AwardTitle, m_AwardDesc;
    readonly Sprite? m_AwardIcon;

    public RankItemData(int level)
    {
        this.level = level;
        RankDatabase.current.GetRankAwardItem(level, out m_AwardTitle, out m_AwardIcon, out m_AwardDesc);
    }

    public int level { get; }

    /// <summary>The player has it now.</summary>
    public bool isOwn
    {
        get;
        set
        {
            // The owner sets this on all items at every rank change, so the test keeps the
            // unaffected ones from signalling.
            if (field == value) return;
            field = value;
            SetChanged("IsOwn");
        }
    }

    public override string GetString(string key) => key switch
    {
        "Title" => RankDatabase.current.GetRankText(level),
        "Score" => RankDatabase.current.GetRankScoreText(level),
        "AwardTitle" => m_AwardTitle,
        "AwardDesc" => m_AwardDesc,
        "AwardAmount" => $"x {RankDatabase.current.GetRankLevelItem(level)?.award.amount}",
        _ => "",
    };

    public override Sprite? GetSprite(string key) => key switch
    {
        "Icon" => RankDatabase.current.GetRankIcon(level),
        "AwardIcon" => m_AwardIcon,
        _ => null,
    };

    public override bool GetBool(string key) => key == "IsOwn" && isOwn;
}
