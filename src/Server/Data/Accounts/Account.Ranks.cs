namespace Skarn.Server;

/// <summary>Where the player stands on the ladder, in this season and before.</summary>
public sealed partial class Account
{
    public const string RankSeason = "rankSeason", RankLevel = "rankLevel", RankScore = "rankScore";

    /// <summary>Flags of the season's prizes that are taken.</summary>
    public const string RankPrizes = "rank_score_reward_rec";

    const string BestRankScore = "rankMaxScore", SeasonsAtTop = "rankMaxLevelTimes", LastSeasonAtTop = "rankTopSeason";
    const string DayRankScore = "rankDayScore", LastRankDay = "rankDay";
    const string RankHistory = "player_rank_history", KindRanks = "player_rank_rec";

    // Columns.
    const int KindLevel = 1, KindScore = 2, KindBest = 3;

    static Attribute[] RankAttributes =>
    [
        new(RankSeason,      0,  Stored: true),
        new(RankLevel,       0,  Stored: true),
        new(RankScore,       0,  Stored: true),
        new(BestRankScore,   0,  Stored: true),
        new(SeasonsAtTop,    0,  Stored: true),
        new(LastSeasonAtTop, -1, Stored: true),
        // What has been won on a day.
        new(DayRankScore,    0,  Stored: true),
        new(LastRankDay,     0,  Stored: true),
    ];

    static Record[] RankRecords =>
    [
        new(RankPrizes,  [VarType.Int64], Stored: true),
        new(RankHistory, [Number, Number, Number], Stored: true),
        new(KindRanks,   [Text, Number, Number, Number], Stored: true),
    ];

    /// <summary>Adds to the score what a battle or an item has brought, or takes it, and says how much that was in the end.</summary>
    public int ChangeRankScore(int change, int day)
    {
        if (change < 0) change = Ranks.CanLose(GetInt(RankLevel)) ? Math.Max(change, -GetInt(RankScore)) : 0;
        else change = CountRankScore(change, day);
        SetRankScore(GetInt(RankScore) + change);
        return change;
    }

    /// <summary>For a kind of battle the score is kept as it was after the last one.</summary>
    public int ChangeRankScore(int change, string battleType, int day)
    {
        change = ChangeRankScore(change, day);
        var (level, score) = (GetInt(RankLevel), GetInt(RankScore));
        var row = FindRecordRow(KindRanks, 0, battleType);
        if (row < 0)
        {
            AddRow(KindRanks, battleType, level, score, score);
            return change;
        }
        UpdateRecordGrid(KindRanks, row, KindLevel, level);
        UpdateRecordGrid(KindRanks, row, KindScore, score);
        if (score > (int)QueryRecordGridValue(KindRanks, row, KindBest)) UpdateRecordGrid(KindRanks, row, KindBest, score);
        return change;
    }

    public int BestScoreIn(string battleType) => FindRecordRow(KindRanks, 0, battleType) is >= 0 and var row ? (int)QueryRecordGridValue(KindRanks, row, KindBest) : 0;

    int CountRankScore(int gained, int day)
    {
        if (GetInt(LastRankDay) != day)
        {
            SetAttr(LastRankDay, day);
            SetAttr(DayRankScore, 0);
        }
        gained = Math.Clamp(gained, 0, Ranks.MostInDay - GetInt(DayRankScore));
        SetAttr(DayRankScore, GetInt(DayRankScore) + gained);
        return gained;
    }

    public void SetRankScore(int score)
    {
        SetAttr(RankScore, score);
        SetAttr(RankLevel, Ranks.LevelOf(score));
        if (score > GetInt(BestRankScore)) SetAttr(BestRankScore, score);
        if (GetInt(RankLevel) < Ranks.HighestLevel || GetInt(LastSeasonAtTop) == GetInt(RankSeason)) return;
        SetAttr(LastSeasonAtTop, GetInt(RankSeason));
        SetAttr(SeasonsAtTop, GetInt(SeasonsAtTop) + 1);
    }

    public bool CanTakePrize(int prize) => prize >= 0 && prize < Ranks.Prizes.Count && GetInt(RankScore) >= Ranks.Prizes[prize].Score && !HasFlag(RankPrizes, prize);

    public void TakePrize(int prize, VarList notice)
    {
        AddFlag(RankPrizes, prize);
        Ledger.Give(this, Ranks.Prizes[prize].ItemId, Ranks.Prizes[prize].ItemAmount, notice);
    }

    /// <summary>Won, but not taken.</summary>
    internal IEnumerable<Ranks.Prize> PrizesLeft => GetInt(RankScore) > 0 ? Ranks.Prizes.Where((_, prize) => CanTakePrize(prize)) : [];

    /// <summary>Ends the season in which the player was last. What he has not taken by then is gone.</summary>
    public void EnterSeason(int season)
    {
        if (GetInt(RankScore) > 0) AddRow(RankHistory, GetInt(RankSeason), GetInt(RankScore), GetInt(RankLevel));
        if (GetRecordRows(RankPrizes) > 0) ClearRecord(RankPrizes);
        SetAttr(RankSeason, season);
        SetRankScore(Math.Min(GetInt(RankScore), Ranks.MostKept));
    }
}
