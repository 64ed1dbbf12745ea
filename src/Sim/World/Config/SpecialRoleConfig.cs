namespace Skarn.Sim;

/// <summary>
/// A model that a player can turn into. Attack, speed and maximum hp are texts that change the player's own value: "300", "+50", "-10%".
/// </summary>
public record struct SpecialRoleConfig(string Name, string attack, string speed, string MaxHp, int radius);
