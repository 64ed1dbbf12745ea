namespace Skarn.Sim;

/// <summary>Moves all computer-controlled objects from state to state. What it knows of an object stands in the object's own attributes and records.</summary>
public sealed partial class AiStateMachine
{
    public static readonly AiStateMachine Instance = new();

    /// <summary>For a new battle.</summary>
    public void Init() { }

    public void ChangeState(ObjectID ai_object, AiState new_state) => throw new NotImplementedException();

    /// <summary>Lets the present state react. <see cref="AiStateEvent"/> names the values.</summary>
    public void Trigger(ObjectID ai_object, AiStateEvent state_event, VarList? paras) => throw new NotImplementedException();

    /// <summary>Goes on with the present move at a changed speed.</summary>
    public void RefreshPatrolMove(ObjectID ai_object) => throw new NotImplementedException();

    /// <summary>Timer: releases the skill that was pressed.</summary>
    public void HB_PrepareUseSkill(ObjectID ai_object, int sepTime, VarList paras) => throw new NotImplementedException();
}
