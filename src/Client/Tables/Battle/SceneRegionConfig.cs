namespace Skarn.Client;

/// <summary>What belongs to places of a scene besides the ground, for the modes that have such things. Places are scene units.</summary>
public sealed class SceneRegionConfig : DataAsset
{
    public FloorConfig? floor;
    public GrassConfig? grass;
    public SugarConfig? sugar;
}

/// <summary>The floors that two camps fight for.</summary>
public sealed class FloorConfig
{
    public int CampCount;

    /// <summary>The order is that of the scene's record, a bit for each.</summary>
    public List<Item> items = [];

    /// <summary>The index is read by nobody: the place in the list counts.</summary>
    public sealed class Item
    {
        public int index;
        public int defaultCamp;
        public int x;
        public int z;
    }
}

/// <summary>Places that hide who stands there from all outside the same patch.</summary>
public sealed class GrassConfig
{
    public List<Item> items = [];

    public sealed class Item
    {
        /// <summary>The patch.</summary>
        public int grassId;
        public int x;
        public int z;
    }
}

/// <summary>Where prop balls can lie.</summary>
public sealed class SugarConfig
{
    public List<Item> items = [];

    public record struct Item(int x, int z, int angle);
}
