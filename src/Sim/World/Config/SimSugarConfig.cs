namespace Skarn.Sim;

/// <summary>Where prop balls lie and how they come back. Times are milliseconds.</summary>
public sealed class SimSugarConfig
{
    public List<Item> items = [];
    public int propItemBeginCount;
    public int propItemBeginRefreshTime;
    public int propItemRefreshTime;
    public int propItemRefreshCount;

    /// <summary>Most balls that lie there after a refresh.</summary>
    public int propItemRefreshMaxCount;

    /// <summary>After so many rare balls all further ones are of the first kind.</summary>
    public int propItemRefreshLimit;

    /// <summary>The kind that counts as rare.</summary>
    public string propItemRefreshLimitConfigName = "";

    public sealed class Item
    {
        /// <summary>Its place in the list.</summary>
        public int index;
        public int x;
        public int z;
        public int angle;
    }
}
