namespace Skarn.Sim;

/// <summary>An effect of a skill.</summary>
public sealed class EffectDefineSkill : EffectDefine
{
    public ConditionDefine[] conditionDefines = [];

    /// <summary>One use of the skill. Entries of the targets may be absent; the charge is in milliseconds.</summary>
    public readonly record struct ExecutePara(ObjectID skillSource, SkillTarget?[] skillTarget, int skillID, int chargeTime);

    /// <summary>Acts on each target in turn; ends with false at the first that fails a condition.</summary>
    public bool Excute(ExecutePara para) => throw new NotImplementedException();
}
