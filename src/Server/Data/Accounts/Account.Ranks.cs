namespace Skarn.Server;

/// <summary>Where the player stands on the ladder, in this season and before.</summary>
public sealed partial class Account
{
    const string LastSeasonAtTop = "rankTopSeason";
    const string DayRankScore = "rankDayScore", LastRankDay = "rankDay";

    static Attribute[] RankAttributes =>
    [
        new(PlayerAttr.rankSeason,        0,  Stored: true),
        new(PlayerAttr.rankLevel,         0,  Stored: true),
        new(PlayerAttr.rankScore,         0,  Stored: true),
        new(PlayerAttr.rankMaxScore,      0,  Stored: true),
        new(PlayerAttr.rankMaxLevelTimes, 0,  Stored: true),
        new(LastSeasonAtTop,              -1, Stored: true),
        // What has been won on a day.
        new(DayRankScore,                 0,  Stored: true),
        new(LastRankDay,                  0,  Stored: true),
    ];

    static Record[] RankRecords =>
    [
        new(PlayerRec.rank_score_reward_rec, [VarType.Int64], Stored: true),
        new(PlayerRec.player_rank_history,   [Number, Number, Number], Stored: true),
        new(PlayerRec.player_rank_rec,       [Text, Number, Number, Number], Stored: true),
    ];

    /// <summary>Adds to the score what a battle or an item has brought, or takes it, and says how much that was in the end.</summary>
    public int ChangeRankScore(int change, int day)
    {
        if (change < 0) change = Ranks.CanLose(GetInt(PlayerAttr.rankLevel)) ? Math.Max(change, -GetInt(PlayerAttr.rankScore)) : 0;
        else change = CountRankScore(change, day);
        SetRankScore(GetInt(PlayerAttr.rankScore) + change);
        return change;
    }

    /// <summary>For a kind of battle the score is kept as it was after the last one.</summary>
    public int ChangeRankScore(int change, string battleType, int day)
    {
        change = ChangeRankScore(change, day);
        var (level, score) = (GetInt(PlayerAttr.rankLevel), GetInt(PlayerAttr.rankScore));
        var row = FindRecordRow(PlayerRec.player_rank_rec, 0, battleType);
        if (row < 0)
        {
            AddRow(PlayerRec.player_rank_rec, battleType, level, score, score);
            return change;
        }
        UpdateRecordGrid(PlayerRec.player_rank_rec, row, (int)RankRec.rankLevel, level);
        UpdateRecordGrid(PlayerRec.player_rank_rec, row, (int)RankRec.rankScore, score);
        if (score > GetInt(PlayerRec.player_rank_rec, row, RankRec.previousMaxRankScore)) UpdateRecordGrid(PlayerRec.player_rank_rec, row, (int)RankRec.previousMaxRankScore, score);
        return change;
    }

    public int BestScoreIn(string battleType) => FindRecordRow(PlayerRec.player_rank_rec, 0, battleType) is >= 0 and var row ? GetInt(PlayerRec.player_rank_rec, row, RankRec.previousMaxRankScore) : 0;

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
        SetAttr(PlayerAttr.rankScore, score);
        SetAttr(PlayerAttr.rankLevel, Ranks.LevelOf(score));
        if (score > GetInt(PlayerAttr.rankMaxScore)) SetAttr(PlayerAttr.rankMaxScore, score);
        if (GetInt(PlayerAttr.rankLevel) < Ranks.HighestLevel || GetInt(LastSeasonAtTop) == GetInt(PlayerAttr.rankSeason)) return;
        SetAttr(LastSeasonAtTop, GetInt(PlayerAttr.rankSeason));
        SetAttr(PlayerAttr.rankMaxLevelTimes, GetInt(PlayerAttr.rankMaxLevelTimes) + 1);
    }

    public bool CanTakePrize(int prize) => prize >= 0 && prize < Ranks.Prizes.Count && GetInt(PlayerAttr.rankScore) >= Ranks.Prizes[prize].Score && !HasFlag(PlayerRec.rank_score_reward_rec, prize);

    public void TakePrize(int prize, VarList notice)
    {
        AddFlag(PlayerRec.rank_score_reward_rec, prize);
        Ledger.Give(this, Ranks.Prizes[prize].ItemId, Ranks.Prizes[prize].ItemAmount, notice);
    }

    /// <summary>Won, but not taken.</summary>
    internal IEnumerable<Ranks.Prize> PrizesLeft => GetInt(PlayerAttr.rankScore) > 0 ? Ranks.Prizes.Where((_, prize) => CanTakePrize(prize)) : [];

    /// <summary>Ends the season in which the player was last. What he has not taken by then is gone.</summary>
    public void EnterSeason(int season)
    {
        if (GetInt(PlayerAttr.rankScore) > 0) AddRow(PlayerRec.player_rank_history, GetInt(PlayerAttr.rankSeason), GetInt(PlayerAttr.rankScore), GetInt(PlayerAttr.rankLevel));
        if (GetRecordRows(PlayerRec.rank_score_reward_rec) > 0) ClearRecord(PlayerRec.rank_score_reward_rec);
        SetAttr(PlayerAttr.rankSeason, season);
        SetRankScore(Math.Min(GetInt(PlayerAttr.rankScore), Ranks.MostKept));
    }
}
