namespace Skarn.Sim;

/// <summary>Belongs to nobody until a camp has hurt it enough. Then it walks that camp's route and is gone at its end.</summary>
sealed class AiTemplateCanJiaoYa : AiTemplate
{
    const int NobodysCamp = 9999;

    public override void OnEntryIdle(ObjectID ai_object, AiState oldState) => Engine.SetAttr(ai_object, Attr.camp, NobodysCamp);

    public override void IdleBeDamage(ObjectID ai_object, ObjectID src, int damage)
    {
        if (!Engine.ExistsAttr(src, Attr.camp)) return;
        var camp = Engine.GetInt(src, Attr.camp);
        var threshold = Engine.GetInt(ai_object, Attr.cjyTakeDamage);
        var total = damage;

        // Of other camps nothing is kept: they need a single blow.
        if (camp is 0 or 1)
        {
            var counter = camp == 0 ? Attr.cjyCamp0Damage : Attr.cjyCamp1Damage;
            total += Engine.GetInt(ai_object, counter);
            Engine.SetAttr(ai_object, counter, Math.Min(threshold, total));
        }
        if (total < threshold) return;

        Engine.SetAttrs(ai_object, (Attr.camp, camp), (Attr.damageImmunity, 1));
        Engine.GetCollide(ai_object)!.radius = 0;
        Machine.InitPatrolPath(ai_object, camp);
        Machine.ChangeState(ai_object, AiState.surprise);
    }

    public override void SurpriseBehaviour(ObjectID ai_object) => Machine.ChangeState(ai_object, AiState.patrol);

    public override void PatrolNoPath(ObjectID ai_object)
    {
        if (Machine.FollowPatrolPath(ai_object)) return;
        Machine.ChangeState(ai_object, AiState.dead);
        Engine.SetBeSpring(ai_object, false);
        Engine.DeststroySimObject(ai_object);
    }
}
