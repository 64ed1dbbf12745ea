namespace Skarn.Sim;

/// <summary>Grounds that give a buffer to who walks onto them, and another to who walks off.</summary>
public sealed partial class SceneRegionManage
{
    /// <summary>Edge of the steps in which boxes are given.</summary>
    const int BoxUnit = 100;

    /// <summary>No cell of any scene.</summary>
    static readonly Point FarAway = new(-1000000, -1000000);

    public enum BufferType
    {
        Lava = 0,
    }

    sealed class BufferRegionItem : RegionItem
    {
        public BufferType type;
    }

    void InitBufferGrounds()
    {
        if (Config.GetBufferGroundConfig() is not { } config) return;
        foreach (var time in config.timeCreateEvents.Keys) Engine.AddHeartOnce(mScene, HB_CreateBufferGround, time, time);
    }

    void HB_CreateBufferGround(ObjectID scene, int sepTime, VarList paras)
    {
        if (Config.GetBufferGroundConfig()?.timeCreateEvents.TryGetValue(paras.GetInt32(0), out var box) == true) CreateBufferGroundsByBoxItemConfig(box);
    }

    /// <summary>Lays the ground along the border of the box. The corners belong to two sides, so who stands there is met twice.</summary>
    void CreateBufferGroundsByBoxItemConfig(SimBufferGroundConfig.BoxItem item)
    {
        var (min, max) = (item.min, item.max);
        for (var x = min.x; x <= max.x; x++)
        {
            CreateBufferGround(item.type, x * BoxUnit, min.z * BoxUnit);
            CreateBufferGround(item.type, x * BoxUnit, max.z * BoxUnit);
        }
        for (var z = min.z; z <= max.z; z++)
        {
            CreateBufferGround(item.type, min.x * BoxUnit, z * BoxUnit);
            CreateBufferGround(item.type, max.x * BoxUnit, z * BoxUnit);
        }
        if (item.type == BufferType.Lava) Engine.AddRecordRow(mScene, Rec.lavaRec, min.x, min.z, max.x, max.z);
    }

    void CreateBufferGround(BufferType _type, int _x, int _z)
    {
        if (!CanTakeGround(Engine.sceneInfo, _x, _z)) return;
        if (!Attach(new BufferRegionItem { x = _x, z = _z, type = _type }, RegionItemType.buffer)) return;

        // A copy of the list: what the buffer does may move the players.
        Engine.GetGrid(_x, _z, out var grid);
        foreach (var player in Engine.GetGridPlayers(grid)?.ToArray() ?? []) CheckBufferGround(player, FarAway, grid);
    }

    /// <summary>Whether anybody can stand in the square around a place. One that walls cover only in part must burn too, or it would be a hiding place.</summary>
    public static bool CanTakeGround(ISimSceneInfo scene, int x, int z)
    {
        var size = scene.sceneGridSize;
        var (left, top) = (scene.sceneRange.Left, scene.sceneRange.Top);
        if (x < left || z < top) return false;
        left += (x - left) / size * size;
        top += (z - top) / size * size;
        for (var i = 0; i < size; i += BoxUnit)
        {
            for (var j = 0; j < size; j += BoxUnit)
                if (scene.IsLocationValid(left + i, top + j, 0, out _)) return true;
        }
        return false;
    }

    void CheckBufferGround(ObjectID sim_obj, Point oldGrid, Point grid)
    {
        if (Engine.GetSimObjectType(sim_obj) is not (SimObjectType.player or SimObjectType.npc) || !Engine.GetBool(sim_obj, Attr.alive)) return;

        var left = GetBufferGroundItem(oldGrid)?.type;
        var entered = GetBufferGroundItem(grid)?.type;
        if (left == entered) return;
        if (left != null) GiveBuffer(sim_obj, GetBufferItem(left.Value)?.leaveBuffer);
        if (entered != null) GiveBuffer(sim_obj, GetBufferItem(entered.Value)?.enterBuffer);
    }

    static BufferRegionItem? GetBufferGroundItem(Point grid) => GetRegionItem(grid, RegionItemType.buffer) as BufferRegionItem;

    static SimBufferGroundConfig.BufferItem? GetBufferItem(BufferType type) => Config.GetBufferGroundConfig()?.bufferItems.GetValueOrDefault(type);

    void GiveBuffer(ObjectID target, string? bufferId)
    {
        if (!string.IsNullOrEmpty(bufferId)) mBufferManage.AddBuffer(target, mScene, bufferId);
    }
}
