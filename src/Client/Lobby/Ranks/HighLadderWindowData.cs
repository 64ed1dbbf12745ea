/*
 * Supplies the ladder window with the list of ranks, the player's season, rank and score, and the
 * record of former seasons. OnShow builds the rank items and then starts the watches, whose Show
 * methods store new values and signal the matching keys. The getters answer from these fields and
 * the current RankDatabase. SetBool takes the state of the three views back from the window.
 */
using Skarn.Net;

namespace Skarn.Client;

public sealed class HighLadderWindowData : BindableDataProvider
{
    readonly PlayerWatch[] m_Watches;
    /// <summary>
    /// The ladder is the view that is on at first.
    /// </summary>
    bool m_LadderActive = true, m_RankActive, m_HistoryActive;
    /// <summary>
    /// No season and no rank have place -1, so their texts are empty until the watches report.
    /// </summary>
    int m_Season = -1, m_Score, m_Level = -1;
    List<RankSeasonRecordData> m_RankSeasonRecords = [];
    List<RankItemData> m_RankItems = [];

    public HighLadderWindowData() => m_Watches =
    [
        new(ShowSeason, PlayerAttr.rankSeason),
        new(ShowRank, PlayerAttr.rankLevel),
        new(ShowScore, PlayerAttr.rankScore),
        new(ShowHistory) { records = [PlayerRec.player_rank_history] },
    ];

    static RankDatabase Table => RankDatabase.current;

    public void OnShow()
    {
        // The items must be there before the watches begin, since ShowRank marks the player's own
        // among them. Built later, they would replace the marked ones and all have isOwn false.
        Refresh();
        foreach (var watch in m_Watches) watch.Begin();
    }

    public void OnClose()
    {
        foreach (var watch in m_Watches) watch.End();
    }

    /// <summary>The list of all ranks; what is the player's own follows by itself.</summary>
    public void Refresh()
    {
        // Levels are taken as 0 to count - 1, so the table has to number its ranks that way: three
        // ranks give 0, 1 and 2.
        m_RankItems = [.. Enumerable.Range(0, Table.rankLevelCount).Select(static level => new RankItemData(level))];
        SetChanged("RankItems");
    }

    void ShowSeason(QxObject player)
    {
        // The player's attribute only tells when to look; the number itself is read from
        // NetRankInfo.
        m_Season = NetRankInfo.Instance.season;
        SetChanged("CurSeasonName");
        SetChanged("CurSeasonTime");
    }

    void ShowRank(QxObject player)
    {
        m_Level = (int)player.QueryAttr(PlayerAttr.rankLevel);
        foreach (var key in (string[])["CurRankName", "CurRankIcon", "NextRankName", "NextRankIcon", "NextRankScore", "IsMaxRank"]) SetChanged(key);
        // Every item is set, which takes the mark from the former rank as well. Going from 3 to 4
        // signals just those two, because an item ignores an unchanged value.
        foreach (var item in m_RankItems) item.isOwn = item.level == m_Level;
    }

    void ShowScore(QxObject player)
    {
        m_Score = (int)player.QueryAttr(PlayerAttr.rankScore);
        SetChanged("CurRankScore");
    }

    void ShowHistory(QxObject player)
    {
        // The list is built anew from all rows each time. A record without rows gives an empty
        // list, which makes HasNoRecords true.
        m_RankSeasonRecords =
        [
            .. from row in Enumerable.Range(0, player.GetRecordRows(PlayerRec.player_rank_history))
               select new RankSeasonRecordData(Cell(row, RankHistoryRecColumn.season), Cell(row, RankHistoryRecColumn.score), Cell(row, RankHistoryRecColumn.level)),
        ];
        SetChanged("SeasonRecords");
        SetChanged("HasNoRecords");

        int Cell(int row, RankHistoryRecColumn column) => (int)player.QueryRecordGridValue(PlayerRec.player_rank_history, row, (int)column);
    }

    public override string GetString(string key) => key switch
    {
        "CurSeasonName" => Table.GetSeasonTitle(m_Season),
        "CurSeasonTime" => Table.GetSeasonTimeText(m_Season),
        "CurRankName" => Table.GetRankText(m_Level),
        "CurRankScore" => $"{m_Score}",
        "NextRankName" => Table.GetRankText(m_Level + 1),
        "NextRankScore" => Table.GetRankMinScoreText(m_Level + 1),
        _ => "",
    };

    public override Sprite? GetSprite(string key) => key switch
    {
        "CurRankIcon" => Table.GetRankIcon(m_Level),
        "NextRankIcon" => Table.GetRankIcon(m_Level + 1),
        _ => null,
    };

    public override bool GetBool(string key) => key switch
    {
        "LadderActive" => m_LadderActive,
        "RankActive" => m_RankActive,
        "HistoryActive" => m_HistoryActive,
        "IsMaxRank" => Table.IsMaxRankLevel(m_Level),
        "HasNoRecords" => m_RankSeasonRecords.Count == 0,
        _ => false,
    };

    public override void SetBool(string key, bool value)
    {
        switch (key)
        {
            case "LadderActive": m_LadderActive = value; break;
            case "RankActive": m_RankActive = value; break;
            case "HistoryActive": m_HistoryActive = value; break;
            // An unknown key leaves without a signal, as nothing was stored.
            default: return;
        }
        SetChanged(key);
    }

    public override IEnumerable<IBindableDataProvider>? GetArrayData(string key) => key switch
    {
        "SeasonRecords" => m_RankSeasonRecords,
        "RankItems" => m_RankItems,
        _ => null,
    };
}
