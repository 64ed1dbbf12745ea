/*
 * Sums up the player's rank for a small panel: score, bar, rank icon and one prize. Between OnShow
 * and OnClose a PlayerWatch calls Refresh, which reads the values anew, picks the piece of the
 * track and the prize to show, and tells the views. Refresh ends in ShowGain, which compares the
 * score with the one last stored in the settings and announces a rise.
 */
using Skarn.Net;

namespace Skarn.Client;

public sealed class RankRewardPanelData : BindableDataProvider
{
    static readonly string[] m_Keys = ["MinScore", "MaxScore", "Score", "RankIcon", "RankScore", "RewardIcon", "HasNewMark", "PanelColor"];

    readonly PlayerWatch m_Watch;
    int m_Level, m_Score, m_MinScore, m_MaxScore;

    /// <summary>The prize that waits, or else the next one.</summary>
    RankSectionScoreRewardInfo.Item? m_RewardItem;

    static NetRankInfo Ranks => NetRankInfo.Instance;

    public RankRewardPanelData() => m_Watch = new(_ => Refresh(), PlayerAttr.rankScore, PlayerAttr.rankLevel) { records = [PlayerRec.rank_score_reward_rec] };

    public void OnShow() => m_Watch.Begin();

    public void OnClose() => m_Watch.End();

    public void Refresh()
    {
        (m_Score, m_Level) = (Ranks.score, Ranks.level);
        // Stays so if no piece holds the score. Equal bounds are how BarStart knows that the bar
        // has to start at 0.
        m_MinScore = m_MaxScore = m_Score;
        var sections = RankDatabase.current.rankSectionScoreRewardInfo.items;
        // Used below as an index into sections; negative if no prize waits to be taken.
        var shown = Ranks.GetFirstHasRewardCanTakeSection();
        for (var i = 0; i + 1 < sections.Length; i++)
        {
            if (m_Score < sections[i].score || m_Score >= sections[i + 1].score) continue;
            (m_MinScore, m_MaxScore) = (sections[i].score, sections[i + 1].score);
            // With prizes at 0, 100 and 200 and a score of 150, i is 1 and the prize at 200 is
            // shown. A prize that waits goes before it.
            if (shown < 0) shown = i + 1;
            break;
        }
        m_RewardItem = sections.ElementAtOrDefault(Math.Max(shown, 0));
        foreach (var key in m_Keys) SetChanged(key);
        ShowGain();
    }

    /// <summary>Since the player was here last.</summary>
    void ShowGain()
    {
        var last = GetLastRankScoreValue();
        if (last == m_Score || m_Score < 0) return;
        // Stored before anything is shown, so the next Refresh finds equal scores and does not
        // announce the same gain again. A fall is stored too, and a later rise counts from there.
        SetLastRankScoreValue(m_Score);
        if (last > m_Score) return;
        SetChanged("GetAction");
        // On another device nobody knows from where he has come.
        var (former, level) = (RankDatabase.current.GetLevel(last), RankDatabase.current.GetLevel(m_Score));
        // More score within the same rank opens no window; the level has to be higher as well.
        if (last > 0 && former < level) WindowDatabase.ShowWindow<RankChangeAnimeWindow>(window => window.SetRankImage(level, former));
    }

    // ---- what the panel showed last

    public static string GetLastRankScoreKey() => NetManager.Instance.netMainPlayer is { } player ? $"LastRankScore_{(string)player.QueryAttr(PlayerAttr.name)}" : "LastRankScore";

    public static int GetLastRankScoreValue() => SettingsStore.Current.GetInt(GetLastRankScoreKey());

    /// <summary>
    /// Saves at once, so that the gain is not announced again after a restart.
    /// </summary>
    public static void SetLastRankScoreValue(int value)
    {
        SettingsStore.Current.Set(GetLastRankScoreKey(), value);
        SettingsStore.Current.Save();
    }

    public override int GetInt(string key) => key switch
    {
        "MinScore" => m_MinScore,
        // At the top the bar is full.
        "BarStart" => m_MinScore < m_MaxScore ? m_MinScore : 0,
        "MaxScore" => m_MaxScore,
        "Score" => m_Score,
        _ => 0,
    };

    public override string GetString(string key) => key == "RankScore" ? $"{m_Score}" : "";

    public override Sprite? GetSprite(string key) => key switch
    {
        "RankIcon" => RankDatabase.current.GetRankIcon(m_Level),
        "RewardIcon" => ToolItemDataSet.GetItem(m_RewardItem?.itemId)?.GetSmallIcon(),
        _ => null,
    };

    public override bool GetBool(string key) => key == "HasNewMark" && Ranks.QueryHasAnyRewardCanTake();

    public override Color GetColor(string key) => key == "PanelColor" ? ColorDatabase.current.GetColor("RankPanel", Ranks.QueryHasAnyRewardCanTake() ? 1 : 0) : Color.White;
}
