namespace Skarn.Sim;

/// <summary>Lets items and NPCs appear at their times, with notices for the players.</summary>
public sealed class FrameTimeEventManager : ISimLogic
{
    // Not built yet: items and NPCs that appear at a time.
}
