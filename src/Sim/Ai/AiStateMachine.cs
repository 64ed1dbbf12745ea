using static Skarn.Sim.AiState;
using static Skarn.Sim.AiStateEvent;

namespace Skarn.Sim;

/// <summary>
/// Moves all computer-controlled objects from state to state. What it knows of an object stands in the object's own attributes and records.
/// This file holds the states and what they react to; the reactions stand in <c>AiStateMachine.States.cs</c> and <c>AiStateMachine.Chase.cs</c>.
/// </summary>
public sealed partial class AiStateMachine
{
    /// <summary>So many changes within each other are a circle.</summary>
    const int NestingLimit = 10;

    public static readonly AiStateMachine Instance = new();

    /// <summary>Changes of all objects that are under way.</summary>
    static int sChangeStateCounter;

    BattleManage mBattleManage = null!;
    SkillManager mSkillManager = null!;

    /// <summary>For a new battle.</summary>
    public void Init()
    {
        // A change that failed leaves its count behind: peers who come from different battles must not differ in this one.
        sChangeStateCounter = 0;
        mBattleManage = Module<BattleManage>();
        mSkillManager = Module<SkillManager>();
    }

    public ObjectID GetScene() => mBattleManage.SimScene;

    /// <summary>A reaction to the change may change the state again. That change is complete before this one goes on.</summary>
    public void ChangeState(ObjectID ai_object, AiState new_state)
    {
        var old_state = GetState(ai_object);
        if (new_state == old_state) return;
        if (++sChangeStateCounter >= NestingLimit)
        {
            sChangeStateCounter = 0;
            throw new InvalidOperationException($"changeStateCounter:{sChangeStateCounter} old_state:{old_state} new_state:{new_state}");
        }
        Trigger(ai_object, leave, new_state);
        Engine.SetAttr(ai_object, Attr.aiState, (int)new_state);
        Trigger(ai_object, entry, old_state);
        sChangeStateCounter--;
    }

    static AiState GetState(ObjectID ai_object) => (AiState)Engine.GetInt(ai_object, Attr.aiState);

    void Trigger(ObjectID ai_object, AiStateEvent state_event, AiState other)
    {
        var paras = VarList.Of((int)other);
        Trigger(ai_object, state_event, paras);
        paras.Release();
    }

    /// <summary>Lets the present state react. <see cref="AiStateEvent"/> names the values.</summary>
    public void Trigger(ObjectID ai_object, AiStateEvent state_event, VarList? paras)
    {
        switch (GetState(ai_object), state_event)
        {
            case (patrol, entry): AiStatePatrolEntry(ai_object, OldState()); break;
            case (patrol, leave): Engine.StopMove(ai_object); break;
            case (patrol, update): AiStatePatrolUpdate(ai_object); break;
            case (patrol, stop): PatrolIdle(ai_object); break;
            case (patrol, collide): OnPatrolCollide(ai_object, Other()); break;
            case (patrol, moved): PatrolMoved(ai_object); break;

            case (chase, entry): AiStateChaseEntry(ai_object, OldState()); break;
            case (chase, leave): AiStateChaseLeave(ai_object); break;
            case (chase, update): AiStateChaseUpdate(ai_object); break;
            case (chase, stop): ChaseIdle(ai_object); break;
            case (chase, collide): SideStep(ai_object, Other()); break;
            case (chase, moved): PatrolMoved(ai_object); break;

            case (chaseItem, entry): AiStateChaseItemEntry(ai_object, OldState()); break;
            case (chaseItem, leave): AiStateChaseItemLeave(ai_object); break;
            case (chaseItem, update): AiStateChaseItemUpdate(ai_object); break;
            case (chaseItem, stop): ChaseItemIdle(ai_object); break;
            case (chaseItem, collide): SideStep(ai_object, Other()); break;
            case (chaseItem, moved): PatrolMoved(ai_object); break;

            case (idle, entry): AiStateIdleEntry(ai_object, OldState()); break;
            case (idle, leave): StopWait(ai_object); break;
            case (idle, update): AiStateIdleUpdate(ai_object); break;
            case (idle, beDamage): IdleBeDamage(ai_object, Other(), paras!.GetInt32(1)); break;

            case (randomRun, entry): AiStateRandomRunEntry(ai_object); break;
            case (randomRun, leave): Engine.StopMove(ai_object); break;
            case (randomRun, update): AiStateRandomRunUpdate(ai_object); break;
            case (randomRun, stop or collide or moved): ChangeState(ai_object, idle); break;
            case (randomRun, beDamage): RandomRunBeDamage(ai_object, Other(), paras!.GetInt32(1)); break;

            case (surprise, entry): AiStateSurpriseEntry(ai_object); break;
            case (surprise, leave): StopWait(ai_object); break;
            case (surprise, update): AiStateSurpriseUpdate(ai_object); break;
            case (surprise, beDamage): SurpriseBeDamage(ai_object, Other()); break;

            case (dead, entry): OnEntryDead(ai_object, OldState()); break;
            case (dead, update): DeadBehaviour(ai_object); break;
        }

        AiState OldState() => (AiState)paras!.GetInt32(0);
        ObjectID Other() => paras!.GetObject(0);
    }
}
