namespace Skarn.Sim;

/// <summary>Cells that give a buffer to who enters them, and when they appear.</summary>
public sealed class SimBufferGroundConfig
{
    public Dictionary<SceneRegionManage.BufferType, BufferItem> bufferItems = [];

    /// <summary>By the engine's time in milliseconds.</summary>
    public OrderedDictionary<int, BoxItem> timeCreateEvents = [];

    /// <summary>Buffer ids; empty for none.</summary>
    public sealed class BufferItem
    {
        public string enterBuffer = "";
        public string leaveBuffer = "";
    }

    /// <summary>The ground lies along the box's border only.</summary>
    public sealed class BoxItem
    {
        public SceneRegionManage.BufferType type;
        public Position min;
        public Position max;
    }

    /// <summary>In steps of 100 scene units.</summary>
    public record struct Position(int x, int z);
}
