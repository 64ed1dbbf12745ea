namespace Skarn.Sim;

/// <summary>An effect of a buffer, or of an item that runs effects.</summary>
public sealed class EffectDefineBuff : EffectDefine
{
    public OnEventCondition onEventCondition = new();

    /// <summary>One run. Items have -1 as uid; data are the values of an event whose conditions were tested already.</summary>
    public readonly record struct ExecutePara(ObjectID buffSource, ObjectID buffTarget, TriggerEvent triggerEvent, int amount, int buffUid, SimBufferConfig? bufferConfig = null, VarList? data = null);

    public bool Execute(ExecutePara para) => throw new NotImplementedException();

    /// <summary>The buffer was given again: adds what new stacks bring, or, with a difference of 0, repeats what acts once.</summary>
    public bool Reset(ObjectID buffSource, ObjectID buffTarget, int deltaAmount, TriggerEvent triggerEvent, int buffUid) => throw new NotImplementedException();

    /// <summary>Undoes the effect when its buffer ends.</summary>
    public void Recover(ObjectID buffSource, ObjectID buffTarget, int amount, int buffUid) => throw new NotImplementedException();
}
