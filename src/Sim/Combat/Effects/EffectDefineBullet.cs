namespace Skarn.Sim;

/// <summary>An effect of a bullet.</summary>
public sealed class EffectDefineBullet : EffectDefine
{
    public TriggerEvent triggerEvent;
    public ConditionDefine[] conditionDefines = [];

    public readonly record struct ExecutePara(ObjectID bulletSource, ObjectID bulletTarget, TriggerEvent triggerEvent, ObjectID bulletObj);

    public bool Excute(ExecutePara para) => throw new NotImplementedException();
}
