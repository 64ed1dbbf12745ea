namespace Skarn.Sim;

/// <summary>
/// The decisions of one kind of computer-controlled object, asked for by <see cref="AiStateMachine"/>. Without fields: one instance serves all objects.
/// A selection that finds nothing gives the Null id or false.
/// </summary>
public abstract class AiTemplate
{
    protected static AiStateMachine Machine => AiStateMachine.Instance;

    // What to do next, asked in this order but for the last two.
    public virtual bool SelectEnemyFloor(ObjectID ai_object, out int x, out int z)
    {
        x = z = 0;
        return false;
    }
    public virtual ObjectID SelectSelfCampFlag(ObjectID ai_object) => ObjectID.Null;
    public virtual ObjectID SelectHpItem(ObjectID ai_object) => ObjectID.Null;
    public virtual ObjectID SelectAttackTarget(ObjectID ai_object) => ObjectID.Null;
    public virtual ObjectID SelectBufferItem(ObjectID ai_object) => ObjectID.Null;
    public virtual bool SelectSugarItem(ObjectID ai_object, out int x, out int z)
    {
        x = z = 0;
        return false;
    }
    public virtual ObjectID FinalSelectAttackTarget(ObjectID ai_object) => ObjectID.Null;
    public virtual void NoAttackTarget(ObjectID ai_object) { }
    public virtual void PatrolNoPath(ObjectID ai_object) { }

    public virtual void OnPatrolEntry(ObjectID ai_object, AiState old_state) { }
    public virtual void OnEntryIdle(ObjectID ai_object, AiState oldState) { }
    public virtual void OnEntrySurprise(ObjectID ai_object) { }
    public virtual void OnEntryChase(ObjectID ai_object, AiState oldState) { }
    public virtual void OnEntryChaseItem(ObjectID ai_object, AiState oldState) { }
    public virtual void OnEntryDead(ObjectID ai_object, AiState oldState) { }

    public virtual void PatrolBehaviour(ObjectID ai_object) { }
    public virtual void IdleBehaviour(ObjectID ai_object) { }
    public virtual void SurpriseBehaviour(ObjectID ai_object) { }
    public virtual void ChaseBehaviour(ObjectID ai_object) { }
    public virtual void ChaseItemBehaviour(ObjectID ai_object) { }
    public virtual void DeadBehaviour(ObjectID ai_object) { }

    public virtual void IdleBeDamage(ObjectID ai_object, ObjectID src, int damage) { }
    public virtual void RandomRunBeDamage(ObjectID ai_object, ObjectID src, int damage) { }
    public virtual void SurpriseBeDamage(ObjectID ai_object, ObjectID src) { }
    public virtual void OnPatrolCollide(ObjectID ai_object, ObjectID obj) { }
}
