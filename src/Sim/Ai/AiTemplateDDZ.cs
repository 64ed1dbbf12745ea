namespace Skarn.Sim;

/// <summary>Flees from its attacker to one of the scene's escapes.</summary>
sealed class AiTemplateDDZ : AiTemplate
{
    public override void IdleBeDamage(ObjectID ai_object, ObjectID src, int damage)
    {
        var way = Engine.GetPosition(src) - Engine.GetPosition(ai_object);
        Flee(ai_object, Point3.GetAngle(way with { my = Fix64.Zero }));
    }

    public override void OnPatrolCollide(ObjectID ai_object, ObjectID obj)
    {
        Engine.StopMove(ai_object);
        Flee(ai_object, Engine.GetTargetAngle(ai_object));
    }

    /// <summary>Away from what lies in that direction.</summary>
    static void Flee(ObjectID ai_object, int angle)
    {
        var escape = Machine.GetOppoPos(Engine.GetPosition(ai_object), angle);
        Machine.SetAiMoveTarget(ai_object, new(escape.x, 0, escape.z));
        Machine.ChangeState(ai_object, AiState.surprise);
    }

    public override void SurpriseBehaviour(ObjectID ai_object) => Machine.ChangeState(ai_object, AiState.patrol);

    public override void PatrolNoPath(ObjectID ai_object)
    {
        if (Machine.IsArrived(ai_object, AiStateMachine.GetPoint(ai_object, Attr.aiMoveTargetPos))) Machine.ChangeState(ai_object, AiState.idle);
        else Machine.GenAiPatrolPathPoint(ai_object);
    }
}
