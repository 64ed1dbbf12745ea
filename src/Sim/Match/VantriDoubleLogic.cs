namespace Skarn.Sim;

/// <summary>The standard mode in groups of friends: the group's total counts.</summary>
public sealed class VantriDoubleLogic : VantriLogic
{
    protected override void AddGroups(BattleResult result)
    {
        var totals = new int[mBattleManage.battleInfo.groupCount];
        foreach (var player in mBattleManage.mPlayerList)
        {
            // Players whom a developer adds stand outside the groups.
            var group = Engine.GetInt(player, Attr.group);
            if ((uint)group < (uint)totals.Length) totals[group] += Engine.GetInt(player, Attr.score);
        }
        for (var group = 0; group < totals.Length; group++) result.AddGroup(group, totals[group]);
    }

    /// <summary>The best of the best group.</summary>
    public override ObjectID GetBigBoss()
    {
        var (bestTotal, chosen) = (-1, ObjectID.Null);
        foreach (var group in mBattleManage.mGroupPlayerList)
        {
            var (total, bestScore, member) = (0, -1, ObjectID.Null);
            foreach (var index in group)
            {
                var player = mBattleManage.mPlayerList[index];
                var score = Engine.GetInt(player, Attr.score);
                total += score;
                if (score > bestScore) (bestScore, member) = (score, player);
            }
            if (total > bestTotal) (bestTotal, chosen) = (total, member);
        }
        return chosen;
    }
}
