namespace Skarn.Server;

/// <summary>Where the player stands on the ladder, in this season and before.</summary>
public sealed partial class Account
{
    const string LastSeasonAtTop = "rankTopSeason";
    const string ScoreFromLater = "rankScoreFromLater";
    const string DayRankScore = "rankDayScore", LastRankDay = "rankDay";
    const string LeftRanks = "rank_left_rec";

    static readonly SeasonKind RankSeason = new(PlayerAttr.rankSeason, LeftRanks, [PlayerAttr.rankScore, LastSeasonAtTop, ScoreFromLater], [PlayerRec.rank_score_reward_rec]);

    static Attribute[] RankAttributes =>
    [
        new(PlayerAttr.rankSeason,        0,  Stored: true),
        new(PlayerAttr.rankLevel,         0,  Stored: true),
        new(PlayerAttr.rankScore,         0,  Stored: true),
        new(PlayerAttr.rankMaxScore,      0,  Stored: true),
        new(PlayerAttr.rankMaxLevelTimes, 0,  Stored: true),
        new(LastSeasonAtTop,              -1, Stored: true),
        // What a clock that was set back has brought into a season. It is no part of the history.
        new(ScoreFromLater,               0,  Stored: true),
        // What has been won on a day.
        new(DayRankScore,                 0,  Stored: true),
        new(LastRankDay,                  0,  Stored: true),
    ];

    static Record[] RankRecords =>
    [
        new(PlayerRec.rank_score_reward_rec, [VarType.Int64], Stored: true),
        new(PlayerRec.player_rank_history,   [Number, Number, Number], Stored: true),
        new(PlayerRec.player_rank_rec,       [Text, Number, Number, Number], Stored: true),
        new(LeftRanks,                       [Number, Number, Number, Number, Text], Stored: true, Shown: false),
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
        if (!IsSameDay(GetInt(LastRankDay), day))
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

    /// <summary>Brings another season, and says what the player has won but not taken in those that end thereby.</summary>
    public List<(string Item, int Amount)> EnterSeason(int season)
    {
        List<(string, int)> prizes = [];
        var isLater = season > GetInt(PlayerAttr.rankSeason);
        var brought = 0;
        while (GetInt(PlayerAttr.rankSeason) != season)
        {
            brought = Math.Max(brought, Math.Min(GetInt(PlayerAttr.rankScore), Ranks.MostKept));
            if (isLater) prizes.AddRange(EndSeason());
            var isKnown = ChangeSeason(RankSeason, NextSeason(RankSeason, season));
            var ended = FindRecordRow(PlayerRec.player_rank_history, 0, GetInt(PlayerAttr.rankSeason));
            if (!isKnown)
            {
                SetAttr(ScoreFromLater, isLater || ended >= 0 ? 0 : brought);
                SetAttr(PlayerAttr.rankScore, ended >= 0 ? GetInt(PlayerRec.player_rank_history, ended, RankHistoryRecColumn.score) : GetInt(ScoreFromLater));
                // He had the prizes for it when that season ended, or has them in the one from which he comes.
                TakePrizes();
            }
            // It goes on.
            if (ended >= 0) RemoveRecordRow(PlayerRec.player_rank_history, ended);
        }
        SetRankScore(isLater ? Math.Max(GetInt(PlayerAttr.rankScore), brought) : GetInt(PlayerAttr.rankScore));
        return prizes;
    }

    List<(string Item, int Amount)> EndSeason()
    {
        var score = GetInt(PlayerAttr.rankScore);
        if (score > 0 && score != GetInt(ScoreFromLater)) AddRow(PlayerRec.player_rank_history, GetInt(PlayerAttr.rankSeason), score, Ranks.LevelOf(score));
        return TakePrizes();
    }

    /// <summary>Notes all prizes that are won as taken, and says which were not. Who has not even begun has won nothing.</summary>
    List<(string Item, int Amount)> TakePrizes()
    {
        List<(string, int)> prizes = [];
        for (var prize = 0; prize < Ranks.Prizes.Count && GetInt(PlayerAttr.rankScore) > 0; prize++)
        {
            if (!CanTakePrize(prize)) continue;
            AddFlag(PlayerRec.rank_score_reward_rec, prize);
            prizes.Add((Ranks.Prizes[prize].ItemId, Ranks.Prizes[prize].ItemAmount));
        }
        return prizes;
    }
}
