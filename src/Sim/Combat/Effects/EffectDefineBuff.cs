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
        if (deltaAmount == 0) Act(Moment.again, buffSource, player, buffUid: buffUid);
        else Act(Moment.moreStacks, buffSource, player, amount: deltaAmount, buffUid: buffUid);
        return true;
    }

    /// <summary>Undoes the effect when its buffer ends.</summary>
    public void Recover(ObjectID buffSource, ObjectID buffTarget, int amount, int buffUid) =>
        Act(Moment.end, buffSource, ChosenTarget(buffSource, buffTarget), amount: amount, buffUid: buffUid);
}
