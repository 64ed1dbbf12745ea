namespace Skarn.Sim;

/// <summary>Where a killed player returns; any other value: where it died.</summary>
public enum ReliveType
{
    /// <summary>At its own start point.</summary>
    born = 0,

    /// <summary>At the next start point of a shuffled cycle that all players share.</summary>
    turn = 1,
}
