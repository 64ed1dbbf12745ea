using Skarn.Sim;

namespace Skarn.Client;

/// <summary>What a result says about the local player.</summary>
public static class BattleResultExtension
{
    const int NoGroup = -1;

    extension(BattleResult result)
    {
        /// <summary>None for who came too late to play.</summary>
        public BattleResult.Item? GetPlayerItem() => result.GetItem(playerUid);

        /// <summary>The first of the best; -1 when none has scored.</summary>
        public int QueryMaxScoreGroup()
        {
            var (best, most) = (NoGroup, 0);
            foreach (var group in result.groups ?? [])
                if (group.score > most) (best, most) = (group.group, group.score);
            return best;
        }

        public bool GetIsDraw() => result.isDraw == 1;

        public bool GetIsWin() => result.IsDecided(out var winner, out var own) && winner == own;

        public bool GetIsDefeat() => result.IsDecided(out var winner, out var own) && winner != own;

        bool IsDecided(out int winner, out int own)
        {
            winner = result.QueryMaxScoreGroup();
            own = result.GetPlayerItem()?.group ?? NoGroup;
            return !result.GetIsDraw() && winner != NoGroup && own != NoGroup;
        }
    }

    /// <summary>The place in pictures of digits, for labels with such a sheet.</summary>
    public static string GetBattleRank(this BattleResult.Item item) => string.Concat($"{item.rank}".Select(static digit => $"<sprite index={digit}>"));

    /// <summary>Camps fight for floors.</summary>
    public static int GetDecidingScore(this BattleResult.Item item) => GameManager.Instance.matchType == BattleType.VantriCamp ? item.floor : item.score;

    public static string playerUid => NetManager.Instance.AccUid;
}
