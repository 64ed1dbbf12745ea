namespace Skarn.Client;

/// <summary>How the player aims a skill.</summary>
public enum AimMode
{
    auto = 0,
    hand = 1,
    selectPos = 2,
    noEffect = 3,
}
