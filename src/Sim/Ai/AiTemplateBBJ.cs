namespace Skarn.Sim;

/// <summary>Wanders about, and takes fright when it is hit.</summary>
sealed class AiTemplateBBJ : AiTemplate
{
    public override void IdleBehaviour(ObjectID ai_object) => Machine.ChangeState(ai_object, AiState.randomRun);
    public override void IdleBeDamage(ObjectID ai_object, ObjectID src, int damage) => Machine.ChangeState(ai_object, AiState.surprise);
    public override void RandomRunBeDamage(ObjectID ai_object, ObjectID src, int damage) => Machine.ChangeState(ai_object, AiState.surprise);
    public override void SurpriseBehaviour(ObjectID ai_object) => Machine.ChangeState(ai_object, AiState.randomRun);
}
