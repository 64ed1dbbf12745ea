/*
 * Builds the season's track of prizes and works out where it should be scrolled to. Refresh makes
 * all pieces anew for a season, while RefrshScore just passes a new score to those that exist;
 * both end in UpdateCurNormalizePosition, which tells the view where to go. The view reports its
 * own position back through SetFloat, and from the distance come the two buttons that lead back.
 * OnShow and OnClose must come in pairs, as they add and remove the handlers. visibleSizeX has to
 * be set before Refresh, which divides by what does not fit into it.
 */
namespace Skarn.Client;

public sealed class RankRewardWindowData(int itemSizeX) : BindableDataProvider
{
    /// <summary>The way back to the own place is offered from here on.</summary>
    const float ItemsAway = 3;

    readonly List<RankRewardItemData> m_Items = [];
    /// <summary>
    /// Positions in the same unit as itemSizeX, from the track's start; -1 means that no prize is
    /// to be gone to.
    /// </summary>
    int m_TotalSize, m_CurPosition, m_FirstCanTakeRewardPosition = -1, m_Season;

    // From 0 to 1.
    float m_CurNormalizePosition, m_IntervalNormalizePosition, m_ShowNormalizePosition;
    Routine? m_LeftTime;

    /// <summary>How much of the track is seen at once.</summary>
    public float visibleSizeX { get; set; }

    static NetRankInfo Ranks => NetRankInfo.Instance;

    public void OnShow()
    {
        Ranks.OnSeasonChanged += Refresh;
        Ranks.OnScoreChanged += RefrshScore;
        // Stops a countdown that still runs, so that there are not two of them.
        CoroutineHandler.StopStaticCoroutine(m_LeftTime);
        m_LeftTime = CoroutineHandler.StartStaticCoroutine(RefreshLeftTime());
    }

    public void OnClose()
    {
        CoroutineHandler.StopStaticCoroutine(m_LeftTime);
        Ranks?.OnSeasonChanged -= Refresh;
        Ranks?.OnScoreChanged -= RefrshScore;
    }

    Steps RefreshLeftTime()
    {
        while (true)
        {
            // The text is worked out from the season's end whenever it is read, so it is enough to
            // have it read again.
            SetChanged("LeftTime");
            yield return Wait.Seconds(1);
        }
    }

    public void Refresh()
    {
        m_Items.Clear();
        m_Season = Ranks.season;
        foreach (var section in RankDatabase.current.rankSectionScoreRewardInfo.items) m_Items.Add(new(section, Ranks.score, itemSizeX, OnGetRewardAction));
        m_TotalSize = m_Items.Count * itemSizeX;
        m_IntervalNormalizePosition = ToNormalizePosition(ItemsAway * itemSizeX);
        (m_CurPosition, m_FirstCanTakeRewardPosition) = (0, -1);
        var hasNext = false;
        for (var i = 0; i + 1 < m_Items.Count; i++)
        {
            var item = m_Items[i];
            // Has to come before Pass, which compares the score with this bound.
            item.MaxScore = m_Items[i + 1].MinScore;
            // Taken before Pass adds this piece's width, so that it is the place where the piece
            // begins.
            if (m_FirstCanTakeRewardPosition < 0 && item.reward.IsCanTakeReward()) m_FirstCanTakeRewardPosition = m_CurPosition;
            Pass(item, ref hasNext);
        }
        // The loop stops before the last piece, which has no next one to take its upper score
        // from.
        if (m_FirstCanTakeRewardPosition < 0 && m_Items is [.., var last] && last.reward.IsCanTakeReward()) m_FirstCanTakeRewardPosition = m_TotalSize - last.size;
        SetChanged("Items");
        SetChanged("SeasonName");
        SetChanged("LeftTime");
        UpdateCurNormalizePosition();
    }

    /// <summary>The track goes to the new score, even if a prize waits before it.</summary>
    public void RefrshScore()
    {
        (m_CurPosition, m_FirstCanTakeRewardPosition) = (0, -1);
        var hasNext = false;
        foreach (var item in m_Items)
        {
            item.SetScoreChanged(Ranks.score);
            Pass(item, ref hasNext);
        }
        UpdateCurNormalizePosition();
    }

    /// <summary>
    /// Adds up the pieces that lie behind the player and marks the first prize ahead. With prizes
    /// at 0, 100, 200 and 300, a width of 320 and a score of 150, the first piece adds 320, the
    /// second holds the player and adds nothing, and the third is marked as next.
    /// </summary>
    void Pass(RankRewardItemData item, ref bool hasNext)
    {
        if (Ranks.score >= item.MaxScore) m_CurPosition += item.size;
        else if (Ranks.score < item.MinScore && !hasNext) item.reward.isNext = hasNext = true;
    }

    public void UpdateCurNormalizePosition()
    {
        var position = m_FirstCanTakeRewardPosition >= 0 ? m_FirstCanTakeRewardPosition : m_CurPosition;
        m_CurNormalizePosition = ToNormalizePosition(position);
        SetChanged("CurNormalizePosition");
    }

    /// <summary>At 1 the track's end is seen, not left behind.</summary>
    float ToNormalizePosition(float position) => m_TotalSize > visibleSizeX ? Math.Clamp(position / (m_TotalSize - visibleSizeX), 0, 1) : 0;

    /// <summary>
    /// The id is the section's number as text, as RankRewardData gives it under "ID". Anything else
    /// is ignored, and so is a prize already taken.
    /// </summary>
    public void OnGetRewardAction(string id)
    {
        if (!int.TryParse(id, out var section)) return;
        switch (Ranks.GetScoreSectionRewardState(section))
        {
            case NetRankInfo.RewardStateLock:
                PopInfoWindow.ShowInfo(TextManager.GetText("rankseason_lockreward_tip"));
                break;
            case NetRankInfo.RewardStateCanGet:
                Ranks.GetScoreSectionReward(section, isTaken =>
                {
                    // Looked up when the answer comes, since Refresh may have replaced the pieces
                    // meanwhile; the section may then be missing.
                    if (isTaken) m_Items.Find(item => item.data.section == section)?.SetStateChanged();
                });
                break;
        }
    }

    public override IEnumerable<IBindableDataProvider>? GetArrayData(string key) => key == "Items" ? m_Items : null;

    public override float GetFloat(string key) => key == "CurNormalizePosition" ? m_CurNormalizePosition : 0;

    public override void SetFloat(string key, float value)
    {
        if (key != "ShowNormalizePosition") return;
        m_ShowNormalizePosition = value;
        SetChanged("ShowLastButton");
        SetChanged("ShowNextButton");
    }

    public override bool GetBool(string key) => key switch
    {
        "ShowLastButton" => m_ShowNormalizePosition > m_CurNormalizePosition + m_IntervalNormalizePosition,
        "ShowNextButton" => m_ShowNormalizePosition < m_CurNormalizePosition - m_IntervalNormalizePosition,
        _ => false,
    };

    public override string GetString(string key) => key switch
    {
        "LeftTime" => TextManager.GetLeftTimeText("rankseason_leftTimeTip", RankDatabase.current.GetSeasonEndTime(m_Season)),
        "SeasonName" => RankDatabase.current.GetSeasonTitle(m_Season),
        "SeasonTip" => TextManager.GetText("rankseason_tip"),
        _ => "",
    };

    public override BindAction? GetAction(string key) => key switch
    {
        "GoCurrent" => _ => SetChanged("CurNormalizePosition"),
        "Look" => static _ => { }
        ,
        _ => null,
    };
}
