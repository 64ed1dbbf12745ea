namespace Skarn.Client;

/// <summary>The gains of a battle while they are counted up: <c>t</c> runs from 0, as it was before, to 1.</summary>
public static class BattleRewardExtension
{
    /// <summary>How the server calls the item that is plain gold.</summary>
    const string Gold = "Gold";

    extension(SimClientManager.RewardValue reward)
    {
        /// <summary>The reward names one item itself. Gold stands among the others when that is another one.</summary>
        public int GetGold() => reward.extraItemId == Gold ? reward.extraItemAmount : CountGold(SimClientManager.battleRewardObtainNoticeInfo);

        /// <summary>What the battle and the tasks that it has completed bring on the way of the adventure.</summary>
        public int GetAdventureValue() => reward.AdventureItem is { } item ? item.value * reward.extraItemAmount : 0;

        public AddAdventureValueItemData? AdventureItem => ToolItemDataSet.GetItem(reward.extraItemId) as AddAdventureValueItemData;

        public int GetRankScore(float t) => Blend(reward.rankScore - reward.rankChangeScore, reward.rankScore, t);

        public int GetLevel(float t) => reward.IsBeforeLevelUp(t) ? reward.oldLevel : reward.newLevel;

        public int GetMaxExp(float t) => reward.IsBeforeLevelUp(t) ? reward.oldUpgradeExp : reward.newUpgradeExp;

        /// <summary>A new level takes the first half up to its beginning.</summary>
        public int GetExp(float t)
        {
            if (reward.oldLevel == reward.newLevel) return Blend(reward.oldExp, reward.newExp, t);
            return reward.IsBeforeLevelUp(t) ? Blend(reward.oldExp, reward.oldUpgradeExp, 2 * t) : Blend(0, reward.newExp, 2 * t - 1);
        }

        bool IsBeforeLevelUp(float t) => reward.oldLevel != reward.newLevel && 2 * t <= 1;
    }

    static int CountGold(VarList? notice)
    {
        const int groupSize = 4;
        var gold = 0;
        for (var group = 0; group + 1 < notice?.Count; group += groupSize)
            if (notice.GetString(group) == Gold) gold += notice.GetInt32(group + 1);
        return gold;
    }

    static int Blend(int from, int to, float t) => (int)(from + (to - from) * Math.Clamp(t, 0, 1));
}
