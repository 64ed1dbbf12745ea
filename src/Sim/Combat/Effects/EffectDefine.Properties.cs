namespace Skarn.Sim;

/// <summary>Properties, buffers, sp and experience.</summary>
public abstract partial class EffectDefine
{
    public propChange_propChangeDefine[] propChange_defines = [];

    public handleBuff_OpType handleBuff_opType;
    public string handleBuff_buffID = "";

    /// <summary>Stacks; below 1 counts as 1.</summary>
    public int handleBuff_amount;

    // The buffer goes to who killed or hurt the target last.
    public bool handleBuff_addLastKiller;
    public bool handleBuff_addLastDamager;

    // Buffers for who stands near the target, and for the target itself when it finds somebody.
    public RelationType checkPlayerAddBuf_Relation;
    public int checkPlayerAddBuf_Range;
    public int checkPlayerAddBuf_MaxCheckerCount = 1;
    public string checkPlayerAddBuf_Self = "";
    public string[] checkPlayerAddBuf_SelfIfMan = [];
    public string[] checkPlayerAddBuf_SelfIfWoman = [];
    public bool checkPlayerAddBuf_NeedRemoveSelf;
    public bool checkPlayerAddBuf_CheckTraceMove;
    public bool checkPlayerAddBuf_IncludeNpc = true;
    public bool checkPlayerAddBuf_OnlyCheckFront;
    public string[] checkPlayerAddBuf_Checker = [];
    public string[] checkPlayerAddBuf_CheckerMan = [];
    public string[] checkPlayerAddBuf_CheckerWoman = [];

    /// <summary>Buffers with any of these tags end.</summary>
    public SimBufferConfig.BufferTag clearBuffer_bufferTag;
    public SimBufferConfig.BufferTag[] clearBuffer_buffTagList = [];

    public int changeSp_value;
    public bool changeSp_ignoreLimit;
    public spOverChargeType spOverChargeType_;

    /// <summary>Percent of the maximum sp.</summary>
    public int spOverCharge_MulPercent = 200;

    public int shieldValue;

    /// <summary>Percent of the maximum hp.</summary>
    public int shieldMulValue;

    /// <summary>Percent of the prop score that the target carries.</summary>
    public int stealExp_expMul;
    public int stealExp_value;

    public sealed class propChange_propChangeDefine
    {
        public PropType propType;
        public PropChangeType propChangeType;
        public int value;
    }

    public enum PropChangeType
    {
        AddValue = 1,
        SetValue = 2,
    }

    public enum handleBuff_OpType
    {
        add = 0,
        remove = 1,
    }

    public enum spOverChargeType
    {
        add = 0,
        set = 1,
    }

    public enum PropType
    {
        MaxHpMul = 0,
        SpeedMul = 1,
        DamageMul = 2,
        BeDamageMul = 3,
        Stun = 4,
        DamageImmunity = 5,
        CantMove = 6,
        CantUseSkill = 7,
        Critical = 8,
        ScaleMul = 9,
        ForceMoveRecoverHp = 10,
        MoveRecoverHpMul = 11,
        Invisible = 12,
        spChargeLimit = 13,
        OnChangeModelApplyBuffToProps = 14,
        spChargeMul = 15,
        DamageMul2 = 16,
        CantRotate = 17,
        CantInVisible = 18,
        VaMul = 19,
        VaDamageMul = 20,
        BackBeDamageMul = 21,
        CantBeKill = 22,
        ViewRangeAdd = 23,
        CanOccupyFloor = 24,
        CantCollide = 25,
        CantCollideByBullet = 26,
        SuckBloodMul = 27,
        Skill1CdMul = 28,
        ActionSet = 29,
    }
}
