namespace Skarn.Sim;

/// <summary>At which of its places a timed event creates objects.</summary>
public enum CreateType
{
    None = 0,
    all = 1,

    /// <summary>At drawn places, and only NPCs.</summary>
    npc = 2,
    random = 3,
}
