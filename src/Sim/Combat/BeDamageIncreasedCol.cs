namespace Skarn.Sim;

/// <summary>Columns of "beDamageIncreased": from whom a player takes more damage.</summary>
public enum BeDamageIncreasedCol
{
    attacker = 0,

    /// <summary>What is added to the damage.</summary>
    percent = 1,
}
