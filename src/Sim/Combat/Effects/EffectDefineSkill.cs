namespace Skarn.Sim;

/// <summary>An effect of a skill.</summary>
public sealed class EffectDefineSkill : EffectDefine
{
    public ConditionDefine[] conditionDefines = [];

    /// <summary>One use of the skill. Entries of the targets may be absent; the charge is in milliseconds.</summary>
    public readonly record struct ExecutePara(ObjectID skillSource, SkillTarget?[]? skillTarget, int skillID, int chargeTime);

    /// <summary>Acts on each target in turn; ends with false at the first that fails a condition.</summary>
    public bool Excute(ExecutePara para)
    {
        foreach (var aim in para.skillTarget ?? [])
        {
            var target = aim?.target ?? ObjectID.Null;
            if (!ConditionDefine.AllPass(conditionDefines, TriggerEvent.Skill, para.skillSource, target)) return false;
            Excute_(para.skillSource, target, aim?.pos, chargeTime: para.chargeTime);
        }
        return true;
    }
}
