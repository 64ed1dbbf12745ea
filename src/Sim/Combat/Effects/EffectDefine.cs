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

    /// <summary>What each does stands in <see cref="Act"/>.</summary>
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

    /// <summary>When something is done. Only effects of buffers come to more than the first.</summary>
    protected enum Moment
    {
        begin,

        /// <summary>The buffer was given again and has so many stacks more.</summary>
        moreStacks,

        /// <summary>The buffer was given again and has as many stacks as before.</summary>
        again,

        /// <summary>The buffer ends. What lasts must be undone, also when a condition kept the effect from its beginning.</summary>
        end,
    }

    /// <summary>Runs the action once. Only effects of buffers have a uid, only those of bullets a bullet, only those of skills a position and a charge.</summary>
    protected void Excute_(ObjectID source, ObjectID target_, Point3? pos = null, int amount = 1, int? buffUid = null, ObjectID? bulletObj = null, int chargeTime = 0)
    {
        var target = ChosenTarget(source, target_);
        Util.PlayEffect(target, effectTimeLine);
        if (target == Engine.mainPlayer) Util.PlayEffect(target, mainPlayerEffectTimeLine);

        Act(Moment.begin, source, target, pos, amount, buffUid, bulletObj, chargeTime);
    }

    /// <summary>All that a type of effect does, from its beginning to its end. What is not listed for a moment changes nothing then.</summary>
    protected void Act(Moment moment, ObjectID source, ObjectID target, Point3? pos = null, int amount = 1, int? buffUid = null, ObjectID? bulletObj = null, int chargeTime = 0)
    {
        // A fault costs this effect, and not what its owner does next.
        try
        {
            switch (effectType, moment)
            {
                case (EffectType.damage_O, Moment.begin or Moment.again): Excute_damage(source, target, amount, bulletObj); break;
                case (EffectType.movePos, Moment.begin): Excute_movePos(source, target, pos, buffUid, bulletObj); break;
                case (EffectType.movePos, Moment.end): RecoverMovePos(target); break;
                case (EffectType.propChange, Moment.begin or Moment.moreStacks): Excute_propChange(source, target, amount, sign: 1); break;
                case (EffectType.propChange, Moment.end): Excute_propChange(source, target, amount, sign: -1); break;
                case (EffectType.handleBuff, Moment.begin or Moment.again): Excute_handleBuff(source, target, pos, bulletObj); break;
                case (EffectType.createBullet, Moment.begin): Excute_createBullet(source, pos, chargeTime); break;
                case (EffectType.custom, Moment.begin): Engine.SendView(SimCustomID.customInfo, custom_data); break;
                case (EffectType.heal, Moment.begin or Moment.again): Excute_heal(source, target, amount); break;
                case (EffectType.checkPlayerAddBuf, Moment.begin): Excute_checkPlayerAddBuf(source, target, buffUid); break;
                case (EffectType.handSkill, Moment.begin):
                case (EffectType.handSkill, Moment.again) when excute_HandSkill_Type == Excute_handSkill_type.handCd:
                    Excute_handSkill(target, buffUid);
                    break;
                case (EffectType.createItemRandom, Moment.begin): Excute_createItemRandom(source, target, pos, buffUid); break;
                case (EffectType.debugInfo, Moment.begin): Engine.logger.Error($"source:{source}/d target:{target}/d{debugInfo_info}"); break;
                case (EffectType.clearBuffer, Moment.begin): Excute_clearBuffer(target); break;
                case (EffectType.SpOverCharge, Moment.begin): Excute_spOverCharge(target); break;
                case (EffectType.changeModel, Moment.begin): Excute_changeModel(target); break;
                case (EffectType.backShield, Moment.begin or Moment.again): Excute_backShield(target, reset: false); break;
                case (EffectType.backShield, Moment.end): Excute_backShield(target, reset: true); break;
                case (EffectType.handShield, Moment.begin): Excute_handShield(source, target, buffUid); break;
                case (EffectType.handShield, Moment.again): FightManager.SetShield(target, buffUid!.Value, shieldValue, shieldMulValue); break;
                case (EffectType.handShield, Moment.end): FightManager.RemoveShield(target, buffUid!.Value); break;
                case (EffectType.handSkillButton, Moment.begin): Excute_handSkillButton(target); break;
                case (EffectType.damageIncrease, Moment.begin): Excute_damageIncrease(source, target, buffUid); break;
                case (EffectType.damageIncrease, Moment.end): RecoverDamageIncrease(source, target); break;
                case (EffectType.damageAttachEffect, Moment.begin): Excute_damageAttachEffect(target); break;
                case (EffectType.damageAttachEffect, Moment.end): RecoverDamageAttachEffect(target); break;
                case (EffectType.canBeOwnerSee, Moment.begin): Excute_canBeOwnerSee(source, target, isRecover: false); break;
                case (EffectType.canBeOwnerSee, Moment.end): Excute_canBeOwnerSee(source, target, isRecover: true); break;
                case (EffectType.createItemByPos, Moment.begin): Excute_createItemByPos(source, target, pos, buffUid); break;
                case (EffectType.changeSp, Moment.begin): Excute_changeSp(source, target); break;
                case (EffectType.continueFixRushAngle, Moment.begin): Excute_continueFixRushAngle(target); break;
                case (EffectType.stealExp, Moment.begin): Excute_stealExp(source, target); break;
                case (EffectType.selectEnemyAttack, Moment.begin): Excute_selectEnemyAttack(source, target); break;
                case (not EffectType.handCamera, Moment.begin): Engine.logger.Error($"effectType {effectType} does nothing: EffectDefine.Act has no case for its beginning"); break;
            }
        }
        catch (Exception e)
        {
            Engine.logger.Exception(e);
        }
    }

    protected ObjectID ChosenTarget(ObjectID source, ObjectID target) => effectTarget == ChooseTarget.source ? source : target;
}
