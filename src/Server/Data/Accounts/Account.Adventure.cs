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

    /// <summary>The prize of a level that the player has won and not taken; none for all others.</summary>
    Adventure.Prize? FindWaitingPrize(int level, bool isGolden)
    {
        if (FindLevelPrize(level, isGolden) is not { } prize || GetInt(AdventureValue) < Adventure.Levels[level].AdventureValue) return null;
        if (isGolden && !(bool)QueryAttr(HasGoldenRow)) return null;
        return HasFlag(isGolden ? GoldenPrizes : FreePrizes, level) ? null : prize;
    }

    public void TakeLevelPrize(int level, bool isGolden, VarList notice)
    {
        if (FindWaitingPrize(level, isGolden) is not { } prize) return;
        AddFlag(isGolden ? GoldenPrizes : FreePrizes, level);
        Ledger.Give(this, prize.ItemId, prize.Amount, notice);
    }

    /// <summary>Ends the adventure in which the player was last, and says what he has won in it but not taken. Who has not even begun has won nothing.</summary>
    List<(string Item, int Amount)> EnterAdventure(int season)
    {
        if (GetInt(AdventureSeason) == season) return [];
        List<(string, int)> prizes = GetInt(AdventureValue) == 0 && !(bool)QueryAttr(HasGoldenRow) ? [] :
        [
            .. from level in Enumerable.Range(0, Adventure.Levels.Count)
               from isGolden in (bool[])[false, true]
               let prize = FindWaitingPrize(level, isGolden)
               where prize != null
               group prize.Amount by prize.ItemId into item
               select (item.Key, item.Sum()),
        ];
        foreach (var record in (string[])[FreePrizes, GoldenPrizes])
            if (GetRecordRows(record) > 0) ClearRecord(record);
        SetAttr(AdventureValue, 0);
        SetAttr(HasGoldenRow, false);
        SetAttr(AdventureSeason, season);
        return prizes;
    }
}
