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

    /// <summary>Runs the action once. Only effects of buffers have a uid, only those of bullets a bullet, only those of skills a position and a charge.</summary>
    protected void Excute_(ObjectID source, ObjectID target_, Point3? pos = null, int amount = 1, int? buffUid = null, ObjectID? bulletObj = null, int chargeTime = 0)
    {
        var target = ChosenTarget(source, target_);
        Util.PlayEffect(target, effectTimeLine);
        if (target == Engine.mainPlayer) Util.PlayEffect(target, mainPlayerEffectTimeLine);

        // A fault costs this effect, and not what its owner does next.
        try
        {
            switch (effectType)
            {
                case EffectType.damage_O: Excute_damage(source, target, amount, bulletObj); break;
                case EffectType.movePos: Excute_movePos(source, target, pos, buffUid, bulletObj); break;
                case EffectType.propChange: Excute_propChange(source, target, amount, sign: 1); break;
                case EffectType.handleBuff: Excute_handleBuff(source, target, pos, bulletObj); break;
                case EffectType.createBullet: Excute_createBullet(source, pos, chargeTime); break;
                case EffectType.custom: Engine.SendView(SimCustomID.customInfo, custom_data); break;
                case EffectType.heal: Excute_heal(source, target, amount); break;
                case EffectType.checkPlayerAddBuf: Excute_checkPlayerAddBuf(source, target, buffUid); break;
                case EffectType.handSkill: Excute_handSkill(target, buffUid); break;
                case EffectType.createItemRandom: Excute_createItemRandom(source, target, pos, buffUid); break;
                case EffectType.debugInfo: Engine.logger.Error($"source:{source}/d target:{target}/d{debugInfo_info}"); break;
                case EffectType.clearBuffer: Excute_clearBuffer(target); break;
                case EffectType.SpOverCharge: Excute_spOverCharge(target); break;
                case EffectType.changeModel: Excute_changeModel(target); break;
                case EffectType.backShield: Excute_backShield(target, reset: false); break;
                case EffectType.handShield: Excute_handShield(source, target, buffUid); break;
                case EffectType.handSkillButton: Excute_handSkillButton(target); break;
                case EffectType.damageIncrease: Excute_damageIncrease(source, target, buffUid); break;
                case EffectType.damageAttachEffect: Excute_damageAttachEffect(target); break;
                case EffectType.canBeOwnerSee: Excute_canBeOwnerSee(source, target, isRecover: false); break;
                case EffectType.createItemByPos: Excute_createItemByPos(source, target, pos, buffUid); break;
                case EffectType.changeSp: Excute_changeSp(source, target); break;
                case EffectType.continueFixRushAngle: Excute_continueFixRushAngle(target); break;
                case EffectType.stealExp: Excute_stealExp(source, target); break;
                case EffectType.selectEnemyAttack: Excute_selectEnemyAttack(source, target); break;
            }
        }
        catch (Exception e)
        {
            Engine.logger.Exception(e);
        }
    }

    protected ObjectID ChosenTarget(ObjectID source, ObjectID target) => effectTarget == ChooseTarget.source ? source : target;
}
