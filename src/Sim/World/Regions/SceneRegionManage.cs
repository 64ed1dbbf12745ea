namespace Skarn.Sim;

/// <summary>
/// What belongs to single cells of the scene: grass, camp floors, sugar points and grounds that give buffers. Each has a part of its own;
/// this one holds the cells and their events.
/// </summary>
public sealed partial class SceneRegionManage : ISimLogic
{
    /// <summary>The cells around a cell, by column and row.</summary>
    static readonly Point[] mOffsets = [new(-1, -1), new(0, -1), new(1, -1), new(-1, 0), new(1, 0), new(-1, 1), new(0, 1), new(1, 1)];

    BattleManage mBattleManage = null!;
    BufferManage mBufferManage = null!;
    PlayerUpgradeManager mPlayerUpgradeMamager = null!;
    ObjectID mScene;

    /// <summary>What one kind of region gives a cell, and the place from which the cell was found.</summary>
    class RegionItem
    {
        public int x;
        public int z;
    }

    /// <summary>The tag of a cell that has regions.</summary>
    sealed class RegionGrid
    {
        public readonly RegionItem?[] items = new RegionItem?[(int)RegionItemType.count];
    }

    public override bool Init()
    {
        mBattleManage = Module<BattleManage>();
        mBufferManage = Module<BufferManage>();
        mPlayerUpgradeMamager = Module<PlayerUpgradeManager>();
        Engine.RegEventCallback(LogicType.scene, SimEventType.onCreate, OnSceneCreate);
        Engine.RegEventCallback(LogicType.player, SimEventType.onGridChanged, OnSceneObjGridChanged);
        Engine.RegEventCallback(LogicType.liveItem, SimEventType.onGridChanged, OnSceneObjGridChanged);
        Engine.RegEventCallback(LogicType.engine, SimEventType.onStart, OnEngineStart);
        return true;
    }

    void OnEngineStart(object? sender, StartEventArgs e)
    {
        InitFloor();
        InitGrass();
    }

    // The order is that in which random numbers are drawn and timers are armed.
    void OnSceneCreate(object? sender, SimObjectEventArgs e)
    {
        mScene = e.objId;
        InitSugar();
        InitBufferGrounds();
        InitSceneFloor();
        InitSceneSugar();
    }

    void OnSceneObjGridChanged(object? sender, SimObjectGridChangedEventArgs e)
    {
        // Taken out of the scene: that is no cell, though it borders on the first one and its sugar.
        if (e.newGrid == Point.MinusOne) return;

        TryOccupyFloor(e.objId, e.newGrid);
        RefreshGrassId(e.objId, e.newGrid);
        CheckSugar(e.objId, e.newGrid);
        CheckBufferGround(e.objId, e.oldGrid, e.newGrid);
    }

    /// <summary>Puts a region into its cell, in place of one of the same kind. False when it lies outside the scene.</summary>
    static bool Attach(RegionItem item, RegionItemType type)
    {
        if (!Engine.GetGrid(item.x, item.z, out var cell)) return false;
        if (Engine.GetGridTag(cell) is not RegionGrid grid)
        {
            grid = new();
            if (!Engine.SetGridTag(cell, grid)) return false;
        }
        grid.items[(int)type] = item;
        return true;
    }

    static RegionItem? GetRegionItem(Point grid, RegionItemType type) => (Engine.GetGridTag(grid) as RegionGrid)?.items[(int)type];

    /// <summary>The nearest cell with such a region, nearest by rings of cells, up to 6 away. Of the sugar points only those count that hold a sugar.</summary>
    public bool GetNearestRegionItem(Point3 pos, RegionItemType regionItemType, out int x, out int z)
    {
        var size = Engine.sceneInfo.sceneGridSize;
        foreach (var (dx, dz) in SimEngine.search_list_big)
        {
            (x, z) = (pos.x + dx * size, pos.z + dz * size);
            if (Engine.GetGrid(x, z, out var grid) && GetRegionItem(grid, regionItemType) is not (null or SugarRegionItem { configName: "" })) return true;
        }
        (x, z) = (pos.x, pos.z);
        return false;
    }
}
