using Skarn.Sim;

namespace Skarn.Client;

/// <summary>Marks a place in a scene while content is made. Battles never look at marks, only at what was made from them.</summary>
public abstract class BaseIdentity : Component
{
    /// <summary>Keeps headings from falling below the degree that was written.</summary>
    const float Rounding = 0.001f;

    /// <summary>Where a node stands, in whole units and degrees.</summary>
    public static SpawnTransform GetTransform(Node node)
    {
        var (place, heading) = (node.Position, Angles.Of(node.Rotation).Y);
        return new(new((int)place.X, (int)place.Y, (int)place.Z), (int)((heading + 360) % 360 + Rounding) % 360);
    }
}

/// <summary>A place where players begin.</summary>
public sealed class BornPosIdentity : BaseIdentity
{
    public CampType camp = CampType.None;
}

/// <summary>A place to which NPCs of the kind "DDZ" run.</summary>
public sealed class DDZRunPosIdentity : BaseIdentity;

/// <summary>A point of a patrol's path.</summary>
public sealed class PatrolPosIdentity : BaseIdentity
{
    public int pathID;
}

/// <summary>A floor that camps fight for.</summary>
public sealed class FloorSpawnPointIdentity : BaseIdentity
{
    public int defaultCamp;
}

public sealed class GrassSpawnPointIdentity : BaseIdentity;

/// <summary>A place for prop balls.</summary>
public sealed class SugarSpawnPointIdentity : BaseIdentity;

/// <summary>Something that players are told at a time.</summary>
public sealed class NoticeIdentity : BaseIdentity
{
    public int frameTime;
    public string type = "UI";
    public string key = "";
    public string content = "";
}

/// <summary>One place of an event that creates something. Marks of one type belong to one event.</summary>
public sealed class SuffleSpawnPointIdentity : BaseIdentity
{
    public string curType = "";
    public int Frametime;
    public netItemConfig? Item;
    public CreateType creatType;
    public int camp = -1;
}

/// <summary>An event that creates something at some of several places.</summary>
public sealed class SuffleSpawnRandomPointIdentity : BaseIdentity
{
    public string curType = "";
    public int Frametime;
    public netItemConfig? Item;
    public int camp = -1;
    public List<Node> spawnPoints = [];
    public int spawnCount = 1;
    public bool hasPreNotice;
    public int preNoticeTime;
    public List<Notice> preNotices = [];
    public List<Notice> notices = [];

    [Authored]
    public sealed class Notice
    {
        public string type = "";
        public string key = "";
        public string content = "";

        /// <summary>For authors only.</summary>
        public string desc = "";

        internal SimEventConfig.CreateData.NoticeData ToData() => new(type, key, content);
    }
}
