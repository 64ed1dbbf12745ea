using System.Numerics;
using System.Text.Json.Serialization;

namespace Skarn.Server;

/// <summary>Something that players reach by and by, and what they get for it once. Each kind counts something else of what the account holds.</summary>
[JsonDerivedType(typeof(AttributeAchievement), "PropAchieveData")]
[JsonDerivedType(typeof(HeroAchievement), "HeroCountAchieveData")]
[JsonDerivedType(typeof(SkinAchievement), "SkinCountAchieveData")]
[JsonDerivedType(typeof(BattleAchievement), "BattleCountAchieveData")]
[JsonDerivedType(typeof(TalentAchievement), "ActiveTalentCountAchieveData")]
[JsonDerivedType(typeof(RankAchievement), "RankLevelAchieveData")]
abstract record Achievement(int Id, int MaxValue, Achievement.Reward[] Rewards)
{
    public static readonly Dictionary<int, Achievement> All = Content.Read<Achievement>("achieve").ToDictionary(static file => file.Value.Id, static file => file.Value);

    /// <summary>Clients know the item's bundle by name.</summary>
    public sealed record Reward(string Item, int Amount)
    {
        public string Id => Item[(Item.IndexOf(':') + 1)..];
    }

    public bool IsReached(Account account) => Count(account) >= Math.Max(MaxValue, 1);

    protected abstract int Count(Account account);
}

sealed record AttributeAchievement(int Id, int MaxValue, Achievement.Reward[] Rewards, string PropertyName) : Achievement(Id, MaxValue, Rewards)
{
    protected override int Count(Account account) => account.GetInt(PropertyName);
}

sealed record HeroAchievement(int Id, int MaxValue, Achievement.Reward[] Rewards) : Achievement(Id, MaxValue, Rewards)
{
    protected override int Count(Account account) =>
        Enumerable.Range(0, account.GetRecordRows(PlayerRec.player_hero_rec)).Count(row => account.GetInt(PlayerRec.player_hero_rec, row, PlayerHeroRecColumn.hasHero) > 0);
}

/// <summary>The look that comes with each hero does not count.</summary>
sealed record SkinAchievement(int Id, int MaxValue, Achievement.Reward[] Rewards) : Achievement(Id, MaxValue, Rewards)
{
    protected override int Count(Account account) =>
        Enumerable.Range(0, account.GetRecordRows(PlayerRec.player_hero_rec)).Sum(row => BitOperations.PopCount((uint)account.GetInt(PlayerRec.player_hero_rec, row, PlayerHeroRecColumn.skinBit) & ~1u));
}

sealed record BattleAchievement(int Id, int MaxValue, Achievement.Reward[] Rewards) : Achievement(Id, MaxValue, Rewards)
{
    protected override int Count(Account account) =>
        Enumerable.Range(0, account.GetRecordRows(PlayerRec.player_battle_count_rec)).Sum(row => account.GetInt(PlayerRec.player_battle_count_rec, row, AmountRecColumn.amount));
}

/// <summary>The best score that the player ever had after such a battle.</summary>
sealed record RankAchievement(int Id, int MaxValue, Achievement.Reward[] Rewards, string BattleType) : Achievement(Id, MaxValue, Rewards)
{
    protected override int Count(Account account) => account.BestScoreIn(BattleType);
}

sealed record TalentAchievement(int Id, int MaxValue, Achievement.Reward[] Rewards) : Achievement(Id, MaxValue, Rewards)
{
    protected override int Count(Account account) => account.Talents.Count();
}
