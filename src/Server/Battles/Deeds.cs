namespace Skarn.Server;

/// <summary>What a player has done in a battle, as most players have reported it.</summary>
sealed record Deeds(BattleKind Kind, BattleResult.Item Item, bool IsMvp = false, bool HasWon = false)
{
    public static Deeds Of(BattleKind kind, BattleResult result, BattleResult.Item item) => new(
        kind, item,
        IsMvp: result.mvp == item.uid,
        HasWon: result.isDraw != 1 && result.groups?.MaxBy(static group => group.score)?.group == item.group);

    /// <summary>How much of something that is; some tasks are for one hero.</summary>
    public int Count(Deed deed, int hero) => deed switch
    {
        Deed.battles => 1,
        Deed.teamBattles => Once(Kind.Groups > 1),
        Deed.heroBattles => Once(Item.hero == hero),
        Deed.kills => Item.kill,
        Deed.score => Item.score,
        Deed.bestThree => Once(Item.rank is >= 1 and <= 3),
        Deed.firstPlaces => Once(Item.rank == 1),
        Deed.campWins => Once(HasWon && Kind.Type == BattleType.VantriCamp),
        Deed.mvp => Once(IsMvp),
        _ => throw new ArgumentException($"nothing counts {deed}"),
    };

    static int Once(bool isDone) => isDone ? 1 : 0;
}
