namespace Skarn.Sim;

/// <summary>The regions that a cell can have, one of each.</summary>
public enum RegionItemType
{
    grass = 0,
    floor = 1,
    sugar = 2,
    buffer = 3,
    count = 4,
}
