namespace Skarn.Sim;

/// <summary>Columns of "playerBeDamgeRec": one row for each who hurt the player in this life.</summary>
public enum PlayerBeDamgeRecCol
{
    attacker = 0,

    /// <summary>Of the attacker's last hit.</summary>
    tick = 1,
}
