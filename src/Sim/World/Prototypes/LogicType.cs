namespace Skarn.Sim;

/// <summary>Names of the kinds of objects, and of the engine as a source of events.</summary>
public static class LogicType
{
    public const string engine = "engine";

    public const string scene = "scene";
    public const string player = "player";
    public const string bullet = "bullet";
    public const string bufferItem = "bufferItem";
    public const string reGenerateItem = "reGenerateItem";
    public const string skillItem = "skillItem";
    public const string obstacleItem = "obstacleItem";
    public const string heartBeatItem = "heartBeatItem";
    public const string regionBuffItem = "regionBuffItem";
    public const string campDropItem = "campDropItem";

    /// <summary>An NPC.</summary>
    public const string liveItem = "liveItem";
    public const string spawnHelper = "spawnHelper";

    /// <summary>No object has this kind; some rules ask for it beside <see cref="liveItem"/>.</summary>
    public const string npc = "npc";
}
