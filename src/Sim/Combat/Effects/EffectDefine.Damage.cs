namespace Skarn.Sim;

/// <summary>Damage and healing.</summary>
public abstract partial class EffectDefine
{
    public int backShieldValue;

    /// <summary>Names the group of hits that attached buffers go with.</summary>
    public string damage_Group = "";
    public damage_damageDefine[] damage_damages = [];

    public RelationType healRelation;
    public int healFixValue;

    /// <summary>Percent of the target's maximum hp, when there is no fixed value.</summary>
    public int healMulValue;

    /// <summary><see cref="ChooseTarget.source"/>: the target takes more damage from the source; else from itself.</summary>
    public ChooseTarget damageIncrease_damageSource;
    public int damageIncrease_increasePercent = 50;

    /// <summary>Buffers that the target's later hits of a group put on their victims.</summary>
    public string damageAttachEffect_damageGroup = "";
    public string[] damageAttachEffect_AttachBuff_DamageBefore = [];
    public string[] damageAttachEffect_AttachBuff_DamageEnd = [];

    // The target hits an enemy near it. Times are milliseconds, the speed units per second.
    public int selectEnemyAttack_range;
    public int selectEnemyAttack_flySpeed = 100;
    public int selectEnemyAttack_prepareTime;
    public string selectEnemyAttack_effectItemKey = "";
    public SelectEnemyAttackType selectEnemyAttack_type;
    public int selectEnemyAttack_damageMul;
    public int selectEnemyAttack_damageAdd;

    /// <summary>One hit.</summary>
    public sealed class damage_damageDefine
    {
        /// <summary>Whom it concerns.</summary>
        public RelationType damageRelation;
        public int valueFixed;

        /// <summary>Percent of the source's attack.</summary>
        public int valueUserPower;

        // Percent of the target's hp; 0 for none.
        public int maxHpMulDamage;
        public int curHpMulDamage;

        /// <summary>Raises the damage with the hp that the target has lost.</summary>
        public int executeMul;
        public DamageType damageType;
        public bool damage_cantKillTarget;
    }

    public enum DamageType
    {
        normal = 0,

        /// <summary>Past the target's defences.</summary>
        direct = 1,
    }

    public enum SelectEnemyAttackType
    {
        minHp = 0,
        random = 1,
    }
}
