namespace Skarn.Sim;

/// <summary>The questions to the object's <see cref="AiTemplate"/>. Without a template nothing is found and nothing happens.</summary>
public sealed partial class AiStateMachine
{
    public AiTemplate? GetTemplate(ObjectID ai_object) => AiTemplateManager.Instance.GetAiTemplate((AiTemplateType)Engine.GetInt(ai_object, Attr.aiTemplate));

    public bool SelectEnemyFloor(ObjectID ai_object, out int x, out int z)
    {
        x = z = 0;
        return GetTemplate(ai_object)?.SelectEnemyFloor(ai_object, out x, out z) ?? false;
    }

    public bool SelectSugarItem(ObjectID ai_object, out int x, out int z)
    {
        x = z = 0;
        return GetTemplate(ai_object)?.SelectSugarItem(ai_object, out x, out z) ?? false;
    }

    public ObjectID SelectSelfCampFlag(ObjectID ai_object) => GetTemplate(ai_object)?.SelectSelfCampFlag(ai_object) ?? ObjectID.Null;
    public ObjectID SelectHpItem(ObjectID ai_object) => GetTemplate(ai_object)?.SelectHpItem(ai_object) ?? ObjectID.Null;
    public ObjectID SelectAttackTarget(ObjectID ai_object) => GetTemplate(ai_object)?.SelectAttackTarget(ai_object) ?? ObjectID.Null;
    public ObjectID SelectBufferItem(ObjectID ai_object) => GetTemplate(ai_object)?.SelectBufferItem(ai_object) ?? ObjectID.Null;
    public ObjectID FinalSelectAttackTarget(ObjectID ai_object) => GetTemplate(ai_object)?.FinalSelectAttackTarget(ai_object) ?? ObjectID.Null;
    public void NoAttackTarget(ObjectID ai_object) => GetTemplate(ai_object)?.NoAttackTarget(ai_object);
    public void PatrolNoPath(ObjectID ai_object) => GetTemplate(ai_object)?.PatrolNoPath(ai_object);

    public void OnPatrolEntry(ObjectID ai_object, AiState old_state) => GetTemplate(ai_object)?.OnPatrolEntry(ai_object, old_state);
    public void OnEntryIdle(ObjectID ai_object, AiState oldState) => GetTemplate(ai_object)?.OnEntryIdle(ai_object, oldState);
    public void OnEntrySurprise(ObjectID ai_object) => GetTemplate(ai_object)?.OnEntrySurprise(ai_object);
    public void OnEntryChase(ObjectID ai_object, AiState oldState) => GetTemplate(ai_object)?.OnEntryChase(ai_object, oldState);
    public void OnEntryChaseItem(ObjectID ai_object, AiState oldState) => GetTemplate(ai_object)?.OnEntryChaseItem(ai_object, oldState);
    public void OnEntryDead(ObjectID ai_object, AiState oldState) => GetTemplate(ai_object)?.OnEntryDead(ai_object, oldState);

    public void PatrolBehaviour(ObjectID ai_object) => GetTemplate(ai_object)?.PatrolBehaviour(ai_object);
    public void IdleBehaviour(ObjectID ai_object) => GetTemplate(ai_object)?.IdleBehaviour(ai_object);
    public void SurpriseBehaviour(ObjectID ai_object) => GetTemplate(ai_object)?.SurpriseBehaviour(ai_object);
    public void ChaseBehaviour(ObjectID ai_object) => GetTemplate(ai_object)?.ChaseBehaviour(ai_object);
    public void ChaseItemBehaviour(ObjectID ai_object) => GetTemplate(ai_object)?.ChaseItemBehaviour(ai_object);
    public void DeadBehaviour(ObjectID ai_object) => GetTemplate(ai_object)?.DeadBehaviour(ai_object);

    public void IdleBeDamage(ObjectID ai_object, ObjectID src, int damage) => GetTemplate(ai_object)?.IdleBeDamage(ai_object, src, damage);
    public void RandomRunBeDamage(ObjectID ai_object, ObjectID src, int damage) => GetTemplate(ai_object)?.RandomRunBeDamage(ai_object, src, damage);
    public void SurpriseBeDamage(ObjectID ai_object, ObjectID src) => GetTemplate(ai_object)?.SurpriseBeDamage(ai_object, src);
    public void OnPatrolCollide(ObjectID ai_object, ObjectID obj) => GetTemplate(ai_object)?.OnPatrolCollide(ai_object, obj);
}
