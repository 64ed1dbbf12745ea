using System.Numerics;

namespace Skarn.Client;

/// <summary>What the feet of heroes leave on a ground, by the names that the walk's states use.</summary>
public sealed class FootprintDatabase : DataAsset
{
    public Item[] items = [];

    public sealed class Item
    {
        public string key = "";
        public ModelAsset? mesh;
        public Material? material;
        public Layer layerName;
        public float scale = 1;

        /// <summary>From where the hero stands, to the right and ahead.</summary>
        public Vector3 offset;

        /// <summary>Seconds.</summary>
        public float lifeTime;

        /// <summary>One more, and the oldest goes.</summary>
        public int maxCount;

        public bool IsNull => key == "" || mesh == null || material == null;
    }
}
