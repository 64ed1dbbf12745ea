namespace Skarn.Sim;

/// <summary>Gives computer-controlled players and NPCs their heartbeat and hands their events to <see cref="AiStateMachine"/>.</summary>
public sealed class AiManager : ISimLogic
{
    // Not built yet: bots and NPCs that act.
}
