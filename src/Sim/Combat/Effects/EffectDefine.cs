namespace Skarn.Sim;

/// <summary>
/// One configured action of a skill, buffer, bullet or item. Shared by all who have it.
/// This file chooses target and action; each other part holds actions of one subject with their parameters.
/// </summary>
public abstract partial class EffectDefine
{
    /// <summary>Milliseconds; only effects of skills wait, and only from 100 on.</summary>
    public int effectDelayTime;

    /// <summary>Timeline that the view plays on the target; empty for none.</summary>
    public string effectTimeLine = "";

    /// <summary>The same, only where the target is the player at the screen.</summary>
    public string mainPlayerEffectTimeLine = "";
    public EffectType effectType;
    public ChooseTarget effectTarget;

    public enum EffectType
    {
        damage_O = 0,
        movePos = 1,
        propChange = 2,
        handleBuff = 3,
        createBullet = 4,
        custom = 5,
        heal = 6,
        checkPlayerAddBuf = 7,
        handSkill = 8,
        createItemRandom = 9,
        debugInfo = 10,

        /// <summary>Does nothing.</summary>
        handCamera = 11,
        clearBuffer = 12,
        SpOverCharge = 13,
        changeModel = 14,
        backShield = 15,
        handShield = 16,
        handSkillButton = 17,
        damageIncrease = 18,
        damageAttachEffect = 19,
        canBeOwnerSee = 20,
        createItemByPos = 21,
        changeSp = 22,
        continueFixRushAngle = 23,
        stealExp = 24,
        selectEnemyAttack = 25,
    }

    public enum ChooseTarget
    {
        target = 0,
        source = 1,

        /// <summary>The target, or, for what is placed somewhere, the aimed place.</summary>
        pos = 2,

        /// <summary>As <see cref="target"/>.</summary>
        sceneObj = 3,
    }
}
