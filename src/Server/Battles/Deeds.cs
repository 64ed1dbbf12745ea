namespace Skarn.Server;

/// <summary>What a player has done in a battle, as most players have reported it. The place is that on the ladder, 0 for none.</summary>
sealed record Deeds(BattleKind Kind, BattleResult.Item Item, int Place, bool IsMvp = false, bool HasWon = false)
{
    public static Deeds Of(BattleKind kind, BattleResult result, BattleResult.Item item) => new(
        kind, item, PlaceOf(item, result),
        IsMvp: result.mvp == item.uid,
        HasWon: result.isDraw != 1 && result.groups?.MaxBy(static group => group.score)?.group == item.group);

    /// <summary>Pairs stand on the ladder as they have ended together.</summary>
    static int PlaceOf(BattleResult.Item item, BattleResult result) =>
        result.battleType == nameof(BattleType.VantriDouble) ? 1 + (result.groups?.FindIndex(group => group.group == item.group) ?? -1) : item.rank;

    /// <summary>How much of something that is; some tasks are for one hero.</summary>
    public int Count(Deed deed, int hero) => deed switch
    {
        Deed.battles => 1,
        Deed.teamBattles => Once(Kind.Groups > 1),
        Deed.heroBattles => Once(Item.hero == hero),
        Deed.kills => Item.kill,
        Deed.score => Item.score,
        Deed.bestThree => Once(Place is >= 1 and <= 3),
        // Who fights with others wins with them, however well he was himself.
        Deed.firstPlaces => Once(Kind.Type is BattleType.VantriCamp or BattleType.VantriDouble ? HasWon : Item.rank == 1),
        Deed.campWins => Once(HasWon && Kind.Type == BattleType.VantriCamp),
        Deed.mvp => Once(IsMvp),
        _ => throw new ArgumentException($"nothing counts {deed}"),
    };

    static int Once(bool isDone) => isDone ? 1 : 0;
}
