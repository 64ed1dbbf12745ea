namespace Skarn.Sim;

/// <summary>
/// What belongs to single cells of the scene: grass, camp floors, sugar points and grounds that give buffers. Each has a part of its own;
/// this one holds the cells and their events.
/// </summary>
public sealed partial class SceneRegionManage : ISimLogic
{
    /// <summary>The nearest cell with such a region, nearest by rings of cells, up to 6 away.</summary>
    public bool GetNearestRegionItem(Point3 pos, RegionItemType regionItemType, out int x, out int z) => throw new NotImplementedException();
}
