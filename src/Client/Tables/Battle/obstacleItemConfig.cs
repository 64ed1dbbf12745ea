/*
 * Holds an obstacle's own values; GetObstacleItem tests for this class before it builds the item.
 */
using Skarn.Sim;

namespace Skarn.Client;

public sealed class obstacleItemConfig : netItemConfig
{
    public ItemManager.obstacleItem.ObstacleType obstacleType;
    public int Circle_radius = 100;
}
