namespace Skarn.Sim;

/// <summary>What a computer-controlled object is doing; its attribute "aiState".</summary>
public enum AiState
{
    /// <summary>No AI yet.</summary>
    unknown = 0,
    patrol = 1,
    chase = 2,
    escape = 3,
    dead = 4,
    idle = 5,
    randomRun = 6,
    surprise = 7,
    chaseItem = 8,
}
