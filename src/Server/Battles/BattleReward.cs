namespace Skarn.Server;

/// <summary>
/// What players get out of a battle. The result is their own word, so most of it goes by the time that the server itself has seen them in
/// the battle, and gold has a limit.
/// </summary>
static class BattleReward
{
    public const int GoldInDay = 1500, GoldInWeek = 7500;

    const int SecondsForExperience = 5, SecondsForGold = 3;
    const int BestRankExperience = 20, BestRankGold = 30;

    /// <summary>Who was there for a shorter time, and was not beaten, gets nothing extra.</summary>
    const int SecondsForExtra = 30;

    const string Gold = "Gold";

    /// <summary>
    /// Gives it, and describes it for <see cref="ServerCustom.battleReward"/>. The hero learns as much as the player. Without deeds
    /// only the time counts; the change is what the player's place is worth on the ladder.
    /// </summary>
    public static VarList Give(Account account, int hero, int seconds, bool isOut, Deeds? deeds, int rankChange, BattleKind kind, int day)
    {
        var (level, experience, upgrade) = (account.GetInt(PlayerAttr.level), account.GetInt(PlayerAttr.exp), account.GetInt(PlayerAttr.upgradeExp));
        var rank = deeds?.Item.rank ?? 0;
        var gained = seconds / SecondsForExperience + ForRank(BestRankExperience, rank);
        account.AddExperience(gained);
        var gold = account.CountBattleGold(seconds / SecondsForGold + ForRank(BestRankGold, rank), day);
        // Who goes early can lose, but not win.
        rankChange = account.ChangeRankScore(seconds < SecondsForExtra ? Math.Min(rankChange, 0) : rankChange, kind.Name, day);
        // What clients show among the battle's results is not shown once more.
        VarList notice = new(), shown = new();
        var sweets = 0;
        if (deeds != null && (isOut || seconds >= SecondsForExtra))
        {
            foreach (var awards in account.CountDeeds(deeds, seconds).GroupBy(static award => award.Name))
            {
                var amount = awards.Sum(static award => award.Amount);
                if (awards.Key == Adventure.Sweet) sweets = amount;
                Ledger.Give(account, awards.Key, amount, awards.Key == Adventure.Sweet ? shown : notice);
            }
        }
        Ledger.Give(account, Gold, gold, shown);
        Ledger.GiveHeroExperience(account, hero, gained, shown);
        if (sweets > 0 && gold > 0) Ledger.Add(notice, Gold, gold, VisualType.none);

        var reward = new VarList();
        reward.Add(gained);
        reward.Add(experience);
        reward.Add(level);
        reward.Add(upgrade);
        reward.Add(account.GetInt(PlayerAttr.exp));
        reward.Add(account.GetInt(PlayerAttr.level));
        reward.Add(account.GetInt(PlayerAttr.upgradeExp));
        reward.Add(rankChange);
        reward.Add(account.GetInt(PlayerAttr.rankLevel));
        reward.Add(account.GetInt(PlayerAttr.rankScore));
        // Clients find this one by itself, and the gold beside sweets in the notice.
        reward.Add(sweets > 0 ? Adventure.Sweet : gold > 0 ? Gold : "");
        reward.Add(sweets > 0 ? sweets : gold);
        for (var value = 0; value < notice.Count; value++) reward.Add(notice.GetVarData(value));
        return reward;
    }

    /// <summary>What the kind of battle brings once in a while. Described for <see cref="ServerCustom.ObtainItemNoyice"/>; none when it is not time yet.</summary>
    public static VarList? GiveExtra(Account account, BattleKind kind, int seconds, bool isOut, DateTime now)
    {
        if ((seconds < SecondsForExtra && !isOut) || !account.TakeExtraReward(kind, now)) return null;
        var notice = new VarList();
        Ledger.Give(account, kind.ExtraItem, kind.ExtraAmount, notice);
        return notice;
    }

    /// <summary>For the best player of a battle who had the rest of the reward before. Described like what is extra.</summary>
    public static VarList GiveForBest(Account account)
    {
        var notice = new VarList();
        foreach (var award in account.CountDeeds(static (deed, _) => deed == Deed.mvp ? 1 : 0)) Ledger.Give(account, award.Name, award.Amount, notice);
        return notice;
    }

    static int ForRank(int best, int rank) => rank > 0 ? best / rank : 0;
}
