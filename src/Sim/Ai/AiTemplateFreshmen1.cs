namespace Skarn.Sim;

/// <summary>A beginner's first opponent: walks its route, then attacks the nearest enemy a few times.</summary>
sealed class AiTemplateFreshmen1 : AiTemplate
{
    public override void IdleBehaviour(ObjectID ai_object)
    {
        Machine.InitPatrolPath(ai_object, Engine.GetInt(ai_object, Attr.aiDefaultPathID));
        Machine.ChangeState(ai_object, AiState.patrol);
    }

    public override void PatrolNoPath(ObjectID ai_object)
    {
        if (Machine.FollowPatrolPath(ai_object)) return;
        var radius = Engine.GetInt(ai_object, Attr.aiSearchEnemyRadius);
        if (radius > 0) Machine.SetAiTarget(ai_object, Machine.GetNearestEnemy(ai_object, radius));
        Machine.ChangeState(ai_object, AiState.surprise);
    }

    public override void SurpriseBehaviour(ObjectID ai_object)
    {
        if (Engine.GetInt(ai_object, Attr.aiCurAttackCount) >= Engine.GetInt(ai_object, Attr.aiMaxAttackCount)) return;
        var radius = Engine.GetInt(ai_object, Attr.aiSearchEnemyRadius);
        if (radius < 1) return;

        var skills = SkillManager.Instance;
        var skill = skills.GetSkillIdByUIPos(ai_object, RoleSkillConfig.UIBulletID.skillAttack);
        if (skill < 0 || skills.IsSkillCooldown(ai_object, skill)) return;
        var target = Machine.GetNearestEnemy(ai_object, radius);
        if (target.IsNull) return;

        skills.UseSkillToTarget(ai_object, target, skill, chargeState: 1);
        Engine.AddToAttr(ai_object, Attr.aiCurAttackCount, 1);
    }
}
