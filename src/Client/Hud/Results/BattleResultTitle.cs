using Skarn.Sim;

namespace Skarn.Client;

public static class BattleResultTitle
{
    /// <summary>The titles of each player by uid, the greatest first. Among equals the earlier one in the result has a title.</summary>
    public static Dictionary<string, List<TitleType>> GenTitle(BattleResult result)
    {
        var items = result.items ?? [];
        var titles = new Dictionary<string, List<TitleType>>();
        foreach (var item in items) titles[item.uid!] = [.. GetMultiKillTitle(item)];

        // Each before those that were given until now.
        Honour(TitleType.assistMax, Best(static item => item.assist));
        Honour(TitleType.propSocreMax, Best(static item => item.prop));
        Honour(TitleType.killMax, Best(static item => item.kill));
        // Pairs are too many for one each.
        var sides = GameManager.Instance.matchType == BattleType.VantriDouble ? items.GroupBy(static _ => 0) : items.GroupBy(static item => item.group);
        foreach (var side in sides) Honour(TitleType.Mvp, side.MaxBy(static item => item.kdi));
        return titles;

        BattleResult.Item? Best(Func<BattleResult.Item, int> count) => items.Where(item => count(item) > 0).MaxBy(count);

        void Honour(TitleType title, BattleResult.Item? holder)
        {
            if (holder != null) titles[holder.uid!].Insert(0, title);
        }
    }

    static IEnumerable<TitleType> GetMultiKillTitle(BattleResult.Item item) => item switch
    {
        { god: > 0 } => [TitleType.godKillTitle],
        { penta: > 0 } => [TitleType.pentaKillTitle],
        { quadra: > 0 } => [TitleType.quadraKillTitle],
        { triple: > 0 } => [TitleType.tripleKillTitle],
        _ => [],
    };
}
