namespace Skarn.Sim;

/// <summary>An effect of a buffer, or of an item that runs effects.</summary>
public sealed class EffectDefineBuff : EffectDefine
{
    public OnEventCondition onEventCondition = new();

    /// <summary>One run. Items have -1 as uid; data are the values of an event whose conditions were tested already.</summary>
    public readonly record struct ExecutePara(ObjectID buffSource, ObjectID buffTarget, TriggerEvent triggerEvent, int amount, int buffUid, SimBufferConfig? bufferConfig = null, VarList? data = null);

    public bool Execute(ExecutePara para)
    {
        if (para.triggerEvent != onEventCondition.tryTriggerEvent) return false;
        if (para.triggerEvent == TriggerEvent.BuffEnd && para.bufferConfig is { canBreak: true } config && WasBroken(para.buffTarget, para.buffUid, config.life)) return false;
        if (para.data == null && !ConditionDefine.AllPass(onEventCondition.conditions, para.triggerEvent, para.buffSource, para.buffTarget)) return false;
        Excute_(para.buffSource, para.buffTarget, amount: para.amount, buffUid: para.buffUid);
        return true;
    }

    /// <summary>Whether the buffer has ended before its life was over.</summary>
    static bool WasBroken(ObjectID holder, int buffUid, int life)
    {
        var buffers = Engine.GetRecord(holder, Rec.bufferRec);
        if (buffers.isNull) return true;
        var row = buffers.FindRow((int)BufferRecCol.uid, buffUid);
        return row >= 0 && (int)buffers.GetGridValue(row, (int)BufferRecCol.addTime) + life - Engine.tick >= 1;
    }

    /// <summary>The buffer was given again: adds what new stacks bring, or, with a difference of 0, repeats what acts once.</summary>
    public bool Reset(ObjectID buffSource, ObjectID buffTarget, int deltaAmount, TriggerEvent triggerEvent, int buffUid)
    {
        if (triggerEvent != onEventCondition.tryTriggerEvent) return false;
        if (!ConditionDefine.AllPass(onEventCondition.conditions, triggerEvent, buffSource, buffTarget)) return false;
        var player = ChosenTarget(buffSource, buffTarget);
        if (deltaAmount == 0) Guard(() => Repeat(buffSource, player, buffUid));
        else if (effectType == EffectType.propChange) Guard(() => Excute_propChange(buffSource, player, deltaAmount, sign: 1));
        return true;
    }

    void Repeat(ObjectID buffSource, ObjectID player, int buffUid)
    {
        switch (effectType)
        {
            case EffectType.damage_O: Excute_damage(buffSource, player, amount: 1, bullet: null); break;
            case EffectType.handleBuff: Excute_handleBuff(buffSource, player, pos: null, bulletObj: null); break;
            case EffectType.heal: Excute_heal(buffSource, player, amount: 1); break;
            case EffectType.handSkill when excute_HandSkill_Type == Excute_handSkill_type.handCd: Excute_handSkill(player, buffUid); break;
            case EffectType.backShield: Excute_backShield(player, reset: false); break;
            case EffectType.handShield: FightManager.SetShield(player, buffUid, shieldValue, shieldMulValue); break;
        }
    }

    /// <summary>Undoes the effect when its buffer ends.</summary>
    public void Recover(ObjectID buffSource, ObjectID buffTarget, int amount, int buffUid) => Guard(() =>
    {
        var player = ChosenTarget(buffSource, buffTarget);
        switch (effectType)
        {
            case EffectType.movePos: RecoverMovePos(player); break;
            case EffectType.propChange: Excute_propChange(buffSource, player, amount, sign: -1); break;
            case EffectType.backShield: Excute_backShield(player, reset: true); break;
            case EffectType.handShield: FightManager.RemoveShield(player, buffUid); break;
            case EffectType.damageIncrease: RecoverDamageIncrease(buffSource, player); break;
            case EffectType.damageAttachEffect: RecoverDamageAttachEffect(player); break;
            case EffectType.canBeOwnerSee: Excute_canBeOwnerSee(buffSource, player, isRecover: true); break;
        }
    });
}
