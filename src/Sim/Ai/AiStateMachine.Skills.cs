namespace Skarn.Sim;

/// <summary>Waits, and the use of skills.</summary>
public sealed partial class AiStateMachine
{
    const int Press = 0;
    const int Release = 1;

    /// <summary>Waits so many milliseconds, from now.</summary>
    public void BeginWait(ObjectID ai_object, int time)
    {
        StopWait(ai_object);
        Engine.AddHeartOnce(ai_object, HB_Wait, time);
    }

    public bool IsWait(ObjectID ai_object) => Engine.ExistsHeartBeat(ai_object, HB_Wait);

    public void StopWait(ObjectID ai_object) => Engine.RemoveHeartBeat(ai_object, HB_Wait);

    /// <summary>Timer: it is there while the object waits.</summary>
    static void HB_Wait(ObjectID ai_object, int sepTime, VarList paras) { }

    /// <summary>Aims for the time that the skill asks of bots, then releases it; without such a time the skill repeats by itself from now on.</summary>
    public void AIPrepareUseSkill(ObjectID ai_object, ObjectID target, RoleSkillConfig? skillConfig, int skillID)
    {
        if (skillConfig == null || skillID < 0 || Engine.ExistsHeartBeat(ai_object, HB_PrepareUseSkill)) return;
        Engine.SetAttr(ai_object, Attr.aiCurSkillRange, skillConfig.aiUseRange);

        var min = skillConfig.aiUseWaitTimeMin;
        var time = Engine.Range(min, Math.Max(min, skillConfig.aiUseWaitTimeMax));
        if (time < 1)
        {
            mSkillManager.ExecuteSkill(ai_object, skillID, auto: true, null);
            return;
        }
        Engine.AddHeartOnce(ai_object, HB_PrepareUseSkill, time, target, skillID);
        mSkillManager.UseSkillToTarget(ai_object, target, skillID, Press);
    }

    /// <summary>Timer: releases the skill that was pressed.</summary>
    public void HB_PrepareUseSkill(ObjectID ai_object, int sepTime, VarList paras)
    {
        mSkillManager.UseSkillToTarget(ai_object, paras.GetObject(0), paras.GetInt32(1), Release);
        AISkill.AimEnd(ai_object);
    }
}
