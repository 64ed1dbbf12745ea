namespace Skarn.Sim;

/// <summary>The numbers and words that rise above an object.</summary>
public enum BalloonType : short
{
    damage = 0,
    addhp = 1,
    stun = 2,
    root = 3,
    silent = 4,
    critical = 5,

    /// <summary>A shield took some of it.</summary>
    absorb = 6,
    absorbcritital = 7,
    uiAddFloor = 8,
}
