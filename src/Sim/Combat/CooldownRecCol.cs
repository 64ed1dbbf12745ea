namespace Skarn.Sim;

/// <summary>Columns of "cooldownRec": one row for each cooldown that a player ever had.</summary>
public enum CooldownRecCol
{
    /// <summary>A group of skills, or a skill's own id.</summary>
    id = 0,
    startTick = 1,

    /// <summary>Milliseconds.</summary>
    length = 2,
}
