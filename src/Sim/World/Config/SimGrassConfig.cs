namespace Skarn.Sim;

/// <summary>The cells with grass.</summary>
public sealed class SimGrassConfig
{
    public List<Item> items = [];

    public sealed class Item
    {
        public int index;

        /// <summary>The patch that the cell belongs to.</summary>
        public int grassId;
        public int x;
        public int z;
    }
}
