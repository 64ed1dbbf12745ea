/*
 * Runs a bullet's effect when the reported event is the configured one and its conditions pass.
 */
namespace Skarn.Sim;

/// <summary>An effect of a bullet.</summary>
public sealed class EffectDefineBullet : EffectDefine
{
    public TriggerEvent triggerEvent;
    public ConditionDefine[] conditionDefines = [];

    public readonly record struct ExecutePara(ObjectID bulletSource, ObjectID bulletTarget, TriggerEvent triggerEvent, ObjectID bulletObj);

    /// <summary>
    /// False means that nothing ran; the event is compared first, so conditions are not evaluated
    /// for other events.
    /// </summary>
    public bool Excute(ExecutePara para)
    {
        if (para.triggerEvent != triggerEvent) return false;
        if (!ConditionDefine.AllPass(conditionDefines, triggerEvent, para.bulletSource, para.bulletTarget, para.bulletObj)) return false;
        Excute_(para.bulletSource, para.bulletTarget, bulletObj: para.bulletObj);
        return true;
    }
}
