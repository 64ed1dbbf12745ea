namespace Skarn.Server;

/// <summary>How far the player has come in the season's adventure.</summary>
public sealed partial class Account
{
    public const string AdventureValue = "adventureValue", HasGoldenRow = "adventureVip";

    /// <summary>Flags of the levels whose prize is taken.</summary>
    public const string FreePrizes = "adventure_free_reward_rec", GoldenPrizes = "adventure_vip_reward_rec";

    const string AdventureSeason = "adventureSeason", DayAdventureValue = "adventureDayValue";

    static Attribute[] AdventureAttributes =>
    [
        new(AdventureSeason,   0,     Stored: true),
        new(HasGoldenRow,      false, Stored: true),
        new(AdventureValue,    0,     Stored: true),
        // What battles have brought on the day that the tasks are for.
        new(DayAdventureValue, 0,     Stored: true),
    ];

    static Record[] AdventureRecords =>
    [
        new(FreePrizes,   [VarType.Int64], Stored: true),
        new(GoldenPrizes, [VarType.Int64], Stored: true),
    ];

    public void AddAdventureValue(long amount) => SetAttr(AdventureValue, (int)Math.Min(GetInt(AdventureValue) + amount, int.MaxValue));

    /// <summary>Counts what a battle brings against what a day may bring, and says how much of it is left.</summary>
    int CountAdventureValue(int gained)
    {
        gained = Math.Clamp(gained, 0, Adventure.MostInDay - GetInt(DayAdventureValue));
        if (gained > 0) SetAttr(DayAdventureValue, GetInt(DayAdventureValue) + gained);
        return gained;
    }

    static Adventure.Prize? FindLevelPrize(int level, bool isGolden)
    {
        if (level < 0 || level >= Adventure.Levels.Count) return null;
        var prize = isGolden ? Adventure.Levels[level].VipReward : Adventure.Levels[level].FreeReward;
        return prize is { ItemId: not "" } ? prize : null;
    }

    /// <summary>False, and nothing taken, when it is not reached, taken already, or none.</summary>
    public bool TakeLevelPrize(int level, bool isGolden, VarList notice)
    {
        var record = isGolden ? GoldenPrizes : FreePrizes;
        if (FindLevelPrize(level, isGolden) is not { } prize || GetInt(AdventureValue) < Adventure.Levels[level].AdventureValue) return false;
        if ((isGolden && !(bool)QueryAttr(HasGoldenRow)) || HasFlag(record, level)) return false;
        AddFlag(record, level);
        Ledger.Give(this, prize.ItemId, prize.Amount, notice);
        return true;
    }

    /// <summary>Ends the adventure in which the player was last. Prizes that he has won but not taken come by themselves.</summary>
    void EnterAdventure(int season)
    {
        if (GetInt(AdventureSeason) == season) return;
        var notice = SeasonNews ?? new();
        for (var level = 0; GetInt(AdventureValue) > 0 && level < Adventure.Levels.Count; level++)
            foreach (var isGolden in (bool[])[false, true]) TakeLevelPrize(level, isGolden, notice);
        if (notice.Count > 0) SeasonNews = notice;
        foreach (var record in (string[])[FreePrizes, GoldenPrizes])
            if (GetRecordRows(record) > 0) ClearRecord(record);
        SetAttr(AdventureValue, 0);
        SetAttr(HasGoldenRow, false);
        SetAttr(AdventureSeason, season);
    }
}
