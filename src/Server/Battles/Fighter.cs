namespace Skarn.Server;

/// <summary>Somebody who goes into a battle: a player, or a computer friend, who has an account alone.</summary>
readonly record struct Fighter(Account Account, Player? Player, int Group = 0);
