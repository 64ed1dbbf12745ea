/*
 * Feeds the profile window with the player's rank and records through string keys. Between OnShow
 * and OnClose the watches run; their callbacks go through Set, which stores an attribute and
 * signals the keys that depend on it. The getters then work out texts and icons from the stored
 * numbers and the current RankDatabase.
 */
using Skarn.Net;

namespace Skarn.Client;

/// <summary>The player's rank, how far the next one is, and the best that he ever had.</summary>
public sealed class PersonalInformationWindowData : BindableDataProvider
{
    readonly PlayerWatch[] m_Watches;
    /// <summary>
    /// At -1 no rank is known: the current rank's text is empty and its icon null, while the next
    /// rank is already 0.
    /// </summary>
    int m_Level = -1, m_Score, m_MaxScore, m_MaxLevelTimes;

    public PersonalInformationWindowData() => m_Watches =
    [
        new(player => Set(out m_Level, player, PlayerAttr.rankLevel, "CurRankName", "CurRankIcon", "NextRankName", "NextRankIcon", "NextRankScore", "IsMaxRank"), PlayerAttr.rankLevel),
        new(player => Set(out m_Score, player, PlayerAttr.rankScore, "CurRankScore"), PlayerAttr.rankScore),
        new(player => Set(out m_MaxLevelTimes, player, PlayerAttr.rankMaxLevelTimes, "RankMaxLevelTimes"), PlayerAttr.rankMaxLevelTimes),
        new(player => Set(out m_MaxScore, player, PlayerAttr.rankMaxScore, "RankMaxScore"), PlayerAttr.rankMaxScore),
    ];

    static RankDatabase Table => RankDatabase.current;

    public void OnShow()
    {
        foreach (var watch in m_Watches) watch.Begin();
    }

    public void OnClose()
    {
        foreach (var watch in m_Watches) watch.End();
    }

    void Set(out int value, QxObject player, string attribute, params ReadOnlySpan<string> keys)
    {
        // The field must be written before the keys are signalled, or whoever reads at the signal
        // gets the old number.
        value = (int)player.QueryAttr(attribute);
        foreach (var key in keys) SetChanged(key);
    }

    /// <summary>
    /// At the top rank m_Level + 1 has no entry, so the next rank's name and score come out empty.
    /// </summary>
    public override string GetString(string key) => key switch
    {
        "CurRankName" => Table.GetRankText(m_Level),
        "CurRankScore" => $"{m_Score}",
        "NextRankName" => Table.GetRankText(m_Level + 1),
        "NextRankScore" => Table.GetRankMinScoreText(m_Level + 1),
        "RankMaxScore" => $"{m_MaxScore}",
        "RankMaxLevelTimes" => $"x{m_MaxLevelTimes}",
        _ => "",
    };

    public override Sprite? GetSprite(string key) => key switch
    {
        "CurRankIcon" => Table.GetRankIcon(m_Level),
        "NextRankIcon" => Table.GetRankIcon(m_Level + 1),
        _ => null,
    };

    public override bool GetBool(string key) => key == "IsMaxRank" && Table.IsMaxRankLevel(m_Level);
}
