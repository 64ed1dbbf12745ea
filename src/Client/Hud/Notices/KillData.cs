using Skarn.Sim;

namespace Skarn.Client;

// What waits to be shown by a KillInfoWindow.

/// <summary>How many the local player has beaten in this life.</summary>
public readonly record struct SelfKillData(int count);

public readonly record struct KillInfoData(string killerName, ObjectType killerPelationship, string targetName, ObjectType targetPelationship);

public readonly record struct KillMiddleData(KillNoticeType type, string killerName, Sprite? killerHeroIcon, ObjectType killerPelationship,
    string targetName, Sprite? targetHeroIcon, ObjectType targetPelationship, int count);
