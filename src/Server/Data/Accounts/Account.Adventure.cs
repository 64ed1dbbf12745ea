namespace Skarn.Server;

/// <summary>How far the player has come in the season's adventure.</summary>
public sealed partial class Account
{
    const string DayAdventureValue = "adventureDayValue";
    const string LeftAdventures = "adventure_left_rec";

    static readonly SeasonKind AdventureSeason = new(PlayerAttr.adventureSeason, LeftAdventures,
        [PlayerAttr.adventureValue, PlayerAttr.adventureVip], [PlayerRec.adventure_free_reward_rec, PlayerRec.adventure_vip_reward_rec]);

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
        new(LeftAdventures,                      [Number, Number, Flag, Text, Text], Stored: true, Shown: false),
    ];

    static string FlagsOf(bool isGolden) => isGolden ? PlayerRec.adventure_vip_reward_rec : PlayerRec.adventure_free_reward_rec;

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
        return HasFlag(FlagsOf(isGolden), level) ? null : prize;
    }

    public void TakeLevelPrize(int level, bool isGolden, VarList notice)
    {
        if (FindWaitingPrize(level, isGolden) is not { } prize) return;
        AddFlag(FlagsOf(isGolden), level);
        Ledger.Give(this, prize.ItemId, prize.Amount, notice);
    }

    /// <summary>Brings another season's adventure, and says what the player has won but not taken in those that end thereby.</summary>
    List<(string Item, int Amount)> EnterAdventure(int season)
    {
        List<(string, int)> prizes = [];
        var isLater = season > GetInt(PlayerAttr.adventureSeason);
        while (GetInt(PlayerAttr.adventureSeason) != season)
        {
            if (isLater) prizes.AddRange(EndAdventure());
            if (ChangeSeason(AdventureSeason, NextSeason(AdventureSeason, season))) continue;
            SetAttr(PlayerAttr.adventureValue, 0);
            SetAttr(PlayerAttr.adventureVip, false);
        }
        return prizes;
    }

    /// <summary>Notes all prizes that are won as taken, and says which were not. Who has not even begun has won nothing.</summary>
    List<(string Item, int Amount)> EndAdventure()
    {
        List<(string, int)> prizes = [];
        if (GetInt(PlayerAttr.adventureValue) == 0 && !(bool)QueryAttr(PlayerAttr.adventureVip)) return prizes;
        for (var level = 0; level < Adventure.Levels.Count; level++)
        {
            foreach (var isGolden in (bool[])[false, true])
            {
                if (FindWaitingPrize(level, isGolden) is not { } prize) continue;
                AddFlag(FlagsOf(isGolden), level);
                prizes.Add((prize.ItemId, prize.Amount));
            }
        }
        return prizes;
    }
}
