namespace Skarn.Sim;

/// <summary>One hero. Most values seed the player attributes of the same meaning.</summary>
public sealed class SimRoleConfig
{
    /// <summary>Base values by hero level, for human players; computer players take the ai values below.</summary>
    public LevelInfo[] levelInfos = [];
    public int aiHp;
    public int aiAttack;
    public int aiSpeed;
    public int maxSp;

    /// <summary>Of the body.</summary>
    public int height;
    public int vaMul;
    public int vaDamageMul = 200;
    public SpecialProp specialProp;

    /// <summary>Of the body.</summary>
    public int radius;
    public int fatNeedMoveDistance;
    public int hpRecoverMulByMove;
    public int hpRecoverStopTime;
    public int heRecoverValueByStopTime;

    /// <summary>The first skills: in each row the skill's id and its button.</summary>
    public int[,] skillList = new int[0, 2];

    public sealed class LevelInfo
    {
        public int baseMaxHp;
        public int baseAttack;
        public int baseSpeed;

        /// <summary>Name of a skill that comes with the level; empty for none.</summary>
        public string skillId = "";
    }

    /// <summary>Sp in each frame, for each point of damage dealt, and for each point taken.</summary>
    public record struct SpecialProp(int spRecoverSpeed, int outDamageToSpMul, int getDamageToSpMul, SpecialProp.Gender gender)
    {
        public enum Gender
        {
            Man = 0,
            Woman = 1,
        }
    }

    /// <summary>One level within the battle.</summary>
    public sealed class UpgradeConfig
    {
        /// <summary>From 1 on.</summary>
        public int Level;

        /// <summary>Experience from here to the next level.</summary>
        public int NeedExp;
        public GetGain[] getGains = [];

        // Milliseconds of battle time in which players below this level catch up; the end is not part of it.
        public int PursueStartTime;
        public int PursueEndTime;

        /// <summary>Percent of further experience for players of this level while they catch up.</summary>
        public int PercentGetExp;
    }

    /// <summary>What a level gives one hero.</summary>
    public sealed class GetGain
    {
        public int heroId;
        public int GetAttack;
        public int GetHp;
    }

    public enum UpgradeConfigType
    {
        Level = 0,
        NeedExp = 1,
        GetAttack = 2,
        GetHp = 3,
        PursueStartTime = 4,
        PursueEndTime = 5,
        PercentGetExp = 6,
    }

    /// <summary>Experience for everybody during a part of the battle.</summary>
    public sealed class ExpStage
    {
        // Milliseconds of battle time; the end is not part of it.
        public int startTime;
        public int endTime;
        public int Exp;

        /// <summary>Milliseconds between two gifts.</summary>
        public int RateTime;
    }
}
