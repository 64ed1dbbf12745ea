namespace Skarn.Client;

/// <summary>The levels within a battle, and the experience that everybody gets in its course. Times are milliseconds of battle time.</summary>
public sealed class PlayerUpgradeConfig : DataAsset
{
    /// <summary>In order, level 1 first.</summary>
    public UpgradeConfig[] m_UpgradeConfig = [];
    public ExpStage[] m_ExpStageConfig = [];

    public int maxLevel => m_UpgradeConfig.Length;

    public UpgradeConfig? GetUpgradeConfig(int level) => m_UpgradeConfig.ElementAtOrDefault(level - 1);

    public sealed class UpgradeConfig
    {
        public int Level;

        /// <summary>Experience from here to the next level.</summary>
        public int NeedExp;

        // When players below this level catch up, and percent of further experience for those who have reached it.
        public int PursueStartTime;
        public int PursueEndTime;
        public int PercentGetExp;

        /// <summary>Without them the battle does not know the level.</summary>
        public GetGain[]? Gains;
    }

    /// <summary>What the level gives one hero.</summary>
    public sealed class GetGain
    {
        public int heroId;
        public int GetAttack;
        public int GetHp;
    }

    /// <summary>Experience for everybody, once in each <see cref="RateTime"/>.</summary>
    public sealed class ExpStage
    {
        public int startTime;
        public int endTime;
        public int Exp;
        public int RateTime;
    }
}
