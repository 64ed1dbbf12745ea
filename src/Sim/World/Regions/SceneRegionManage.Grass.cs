namespace Skarn.Sim;

/// <summary>Grass: a player in it carries the id of its patch, which hides the player from those outside.</summary>
public sealed partial class SceneRegionManage
{
    const int NoGrass = -1;

    sealed class GrassRegionItem : RegionItem
    {
        /// <summary>The patch.</summary>
        public int grassId;
    }

    static void InitGrass()
    {
        foreach (var item in Config.GetGrassConfig()?.items ?? []) Attach(new GrassRegionItem { x = item.x, z = item.z, grassId = item.grassId }, RegionItemType.grass);
    }

    static void RefreshGrassId(ObjectID sim_obj, Point grid)
    {
        if (Engine.GetSimObjectType(sim_obj) != SimObjectType.player) return;
        var grass = GetRegionItem(grid, RegionItemType.grass) as GrassRegionItem;
        Engine.SetAttr(sim_obj, Attr.grassId, grass?.grassId ?? NoGrass);
    }
}
