namespace Skarn.Sim;

/// <summary>The set-up with which the client starts the engine. What all peers must share comes later, in the battle-begin record.</summary>
public sealed class BattleInfo
{
    /// <summary>The account at this machine.</summary>
    public string mainPlayerUid = "";

    /// <summary>A member of <see cref="BattleType"/>, in any case.</summary>
    public string battleType = "";

    /// <summary>The scene.</summary>
    public string resource = "";

    /// <summary>Places for players, in all groups together.</summary>
    public int playerCount;
    public int groupCount;

    /// <summary>Seconds.</summary>
    public int battleTime;

    /// <summary>Milliseconds.</summary>
    public int frameTime;

    /// <summary>The frame at which the battle ends; 0 until the battle-begin record came.</summary>
    public int totalFrame;
    public bool canLeaveEarly;
    public Dictionary<int, List<Point3>> patrolPathPosition = [];
    public List<DDZRunPos> ddzRunPosition = [];
    public List<BornInfo> bornPosition = [];
    public NavMeshInfo? navmeshInfo;

    public record struct DDZRunPos(Point3 pos);

    /// <summary>A start point. The group counts only where groups have their own places; the angle is in degrees.</summary>
    public record struct BornInfo(int group, Point3 bornPosition, int bornAngle);

    /// <summary>Whether the groups can be filled evenly.</summary>
    public bool Check() => playerCount > 0 && groupCount > 0 && playerCount % groupCount == 0;
}
