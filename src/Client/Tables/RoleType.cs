namespace Skarn.Client;

/// <summary>The classes of heroes.</summary>
public enum RoleType
{
    Dartle = 0,
    Sniper = 1,
    Tank = 2,

    /// <summary>No class: how many there are.</summary>
    count = 3,
}
