namespace Skarn.Server;

/// <summary>How far the player has come in the season's adventure.</summary>
public sealed partial class Account
{
    const string DayAdventureValue = "adventureDayValue";

    static Attribute[] AdventureAttributes =>
    [
        new(PlayerAttr.adventureSeason, 0,     Stored: true),
        new(PlayerAttr.adventureVip,    false, Stored: true),
        new(PlayerAttr.adventureValue,  0,     Stored: true),
        // What battles have brought on the day that the tasks are for.
        new(DayAdventureValue,          0,     Stored: true),
    ];

    static Record[] AdventureRecords =>
    [
        new(PlayerRec.adventure_free_reward_rec, [VarType.Int64], Stored: true),
        new(PlayerRec.adventure_vip_reward_rec,  [VarType.Int64], Stored: true),
    ];

    public void AddAdventureValue(long amount) => SetAttr(PlayerAttr.adventureValue, (int)Math.Min(GetInt(PlayerAttr.adventureValue) + amount, int.MaxValue));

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
        if (FindLevelPrize(level, isGolden) is not { } prize || GetInt(PlayerAttr.adventureValue) < Adventure.Levels[level].AdventureValue) return null;
        if (isGolden && !(bool)QueryAttr(PlayerAttr.adventureVip)) return null;
        return HasFlag(isGolden ? PlayerRec.adventure_vip_reward_rec : PlayerRec.adventure_free_reward_rec, level) ? null : prize;
    }

    public void TakeLevelPrize(int level, bool isGolden, VarList notice)
    {
        if (FindWaitingPrize(level, isGolden) is not { } prize) return;
        AddFlag(isGolden ? PlayerRec.adventure_vip_reward_rec : PlayerRec.adventure_free_reward_rec, level);
        Ledger.Give(this, prize.ItemId, prize.Amount, notice);
    }

    /// <summary>Ends the adventure in which the player was last, and says what he has won in it but not taken. Who has not even begun has won nothing.</summary>
    List<(string Item, int Amount)> EnterAdventure(int season)
    {
        if (GetInt(PlayerAttr.adventureSeason) == season) return [];
        List<(string, int)> prizes = GetInt(PlayerAttr.adventureValue) == 0 && !(bool)QueryAttr(PlayerAttr.adventureVip) ? [] :
        [
            .. from level in Enumerable.Range(0, Adventure.Levels.Count)
               from isGolden in (bool[])[false, true]
               let prize = FindWaitingPrize(level, isGolden)
               where prize != null
               group prize.Amount by prize.ItemId into item
               select (item.Key, item.Sum()),
        ];
        foreach (var record in (string[])[PlayerRec.adventure_free_reward_rec, PlayerRec.adventure_vip_reward_rec])
            if (GetRecordRows(record) > 0) ClearRecord(record);
        SetAttr(PlayerAttr.adventureValue, 0);
        SetAttr(PlayerAttr.adventureVip, false);
        SetAttr(PlayerAttr.adventureSeason, season);
        return prizes;
    }
}
