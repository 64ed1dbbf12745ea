/*
 * Keeps the attribute names of a battle's room in one place, so that a misspelt name fails to
 * compile instead of failing at run time. Constants are copied into the assemblies that use them,
 * so those need a rebuild when a value changes.
 */
namespace Skarn.Net;

/// <summary>Names of the attributes of a battle's room.</summary>
public static class RoomAttr
{
    public const string battleState = "battleState";            // BattleState
    public const string battleResult = "battleResult";
    public const string battleType = "battleType";
    public const string res = "res";                            // the scene
    public const string groups = "groups";
    public const string groupPlayers = "groupPlayers";
    public const string battleTime = "battleTime";
    public const string lessEndTime = "lessEndTime";
    public const string frameTime = "frameTime";
    public const string canLeaveEarly = "canLeaveEarly";
    public const string selectHeroTime = "selectHeroTime";
    public const string selectSkinTime = "selectSkinTime";
    public const string maxLoadingTime = "maxLoadingTime";
    public const string randSeed = "randSeed";
    public const string resVersion = "resVersion";
}
