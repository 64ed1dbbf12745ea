/*
 * Holds one piece of the track with its prize, its two scores and, while the player's score lies
 * between them, the marker for his position. The owner creates the pieces and then sets MaxScore
 * from the piece that follows, which may already create the marker. Later scores come in through
 * SetScoreChanged, which moves, creates or drops the marker and passes the change on to the prize.
 */
namespace Skarn.Client;

/// <summary>A piece of the season's track: from the score of one prize to that of the next.</summary>
public sealed class RankRewardItemData(RankSectionScoreRewardInfo.Item data, int score, int sizeX, BindAction onSelect) : BindableDataProvider
{
    int m_MaxScore, m_Score = score;

    /// <summary>Where the player stands, as long as that is here.</summary>
    RankCurPositionData? m_CurPosition;

    public RankSectionScoreRewardInfo.Item data { get; } = data;

    public int size => sizeX;

    public RankRewardData reward { get; } = new(data, onSelect);

    public int MinScore => data.score;

    /// <summary>0 for the last one.</summary>
    public int MaxScore
    {
        get => m_MaxScore;
        set
        {
            m_MaxScore = value;
            if (IsHere) Enter();
            SetChanged("MaxScore");
            SetChanged("HasNext");
        }
    }

    /// <summary>
    /// The upper score belongs to the next piece: of 100 to 200 and 200 to 300, a score of 200 is
    /// in the second.
    /// </summary>
    bool IsHere => MinScore <= m_Score && m_Score < m_MaxScore;

    void Enter()
    {
        // The marker takes both bounds when it is made, so MaxScore has to be set before.
        m_CurPosition ??= new(m_Score, MinScore, m_MaxScore) { SizeX = sizeX };
        SetChanged("CurPosition");
    }

    public void SetScoreChanged(int score)
    {
        m_Score = score;
        // Which prize is next depends on the other pieces too, so the owner must mark it again
        // after this call.
        reward.isNext = false;
        if (IsHere && m_CurPosition != null)
        {
            m_CurPosition.SetScoreChanged(score);
        }
        else if (IsHere)
        {
            Enter();
        }
        else if (m_CurPosition != null)
        {
            // The score has left this piece; with null the view has no marker to show here.
            m_CurPosition = null;
            SetChanged("CurPosition");
        }
        SetChanged("Score");
        SetChanged("IsReached");
        // It may have been reached by that.
        SetStateChanged();
    }

    public void SetStateChanged() => reward.SetStateChanged();

    public override int GetInt(string key) => key switch
    {
        "MinScore" => MinScore,
        "MaxScore" => m_MaxScore,
        "Score" => m_Score,
        "RankSubLevel" => data.rankSubLevel,
        _ => 0,
    };

    public override string GetString(string key) => key switch
    {
        "MinScore" => $"{MinScore}",
        "Score" => $"{m_Score}",
        _ => "",
    };

    public override bool GetBool(string key) => key switch
    {
        "ShowRank" => data.rankLevel >= 0,
        "HasNext" => m_MaxScore > 0,
        "IsReached" => m_Score >= MinScore,
        _ => false,
    };

    public override Sprite? GetSprite(string key) => key == "RankLevel" ? RankDatabase.current.GetRankIcon(data.rankLevel) : null;

    public override IBindableDataProvider? GetData(string key) => key switch
    {
        "Reward" => reward,
        "CurPosition" => m_CurPosition,
        _ => null,
    };
}
