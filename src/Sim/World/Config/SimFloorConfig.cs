namespace Skarn.Sim;

/// <summary>The floors that two camps fight for.</summary>
public sealed class SimFloorConfig
{
    public List<Item> items = [];

    public sealed class Item
    {
        /// <summary>Its place in the list.</summary>
        public int index;
        public int defaultCamp;
        public int x;
        public int z;
    }
}
