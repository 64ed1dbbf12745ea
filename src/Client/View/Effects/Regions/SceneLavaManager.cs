/*
 * Paints lava tiles along the boxes in the scene's lava record and burns the grass on them.
 * OnSceneCreate loads the data and the grass, subscribes, and replays the rows already there;
 * SceneLavaRecCallback adds each new row. Both call SetBox, which walks the border and calls Set
 * for each point. Set does nothing until OnCreated has found the right battle type and set ready.
 */
using System.Numerics;
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>Shows the lava that closes in on the last ones: the same cells that burn in the simulation.</summary>
public sealed class SceneLavaManager : Component
{
    /// <summary>Of the steps in which boxes are given.</summary>
    const float kSize = 100;

    /// <summary>
    /// The cells painted here. Set uses it to paint and burn a cell only once, and Clear to remove
    /// just these tiles.
    /// </summary>
    readonly HashSet<(int X, int Y)> m_SetPositions = [];
    SceneLavaData? m_Data;
    ClientObject? m_Scene;
    List<GrassPatch> m_grass = [];

    [System.Text.Json.Serialization.JsonIgnore]
    public bool ready { get; private set; }

    TileMap? tileMap => m_Data == null ? null : RuntimeTilemapManager.GetTileMap(m_Data.tileMapKey);

    protected override void OnCreated()
    {
        if (GameManager.Instance.matchType != BattleType.VantriEscape)
        {
            Logger.Error("SceneLavaManage must be in VantriEscape battle");
            return;
        }
        ready = true;
        if (SimClientManager.Instance is { } battle)
        {
            battle.sceneCreate += OnSceneCreate;
            battle.onClear += OnClear;
        }
        if (SimClient.Instance?.scene is { } scene) OnSceneCreate(scene);
    }

    protected override void OnDestroyed() => Leave();

    void Leave()
    {
        m_Scene?.RemoveRecordCallback(Rec.lavaRec, SceneLavaRecCallback);
        m_Scene = null;
    }

    void OnSceneCreate(ClientObject scene)
    {
        Leave();
        m_Scene = scene;
        m_Data = SceneLavaData.GetData(SceneLoadManager.ActiveSceneName);
        // Gathered once for each scene and before the rows are replayed, because Set burns from
        // this list. Set skips patches that are gone by then.
        m_grass = [.. GameLoop.Current.TopNodes.SelectMany(static node => node.GetAllBelow<GrassPatch>())];
        scene.AddRecordCallback(Rec.lavaRec, SceneLavaRecCallback);
        for (var row = 0; row < scene.GetRecordRows(Rec.lavaRec); row++) SetBox(new(At(row, 0), At(row, 1)), new(At(row, 2), At(row, 3)));

        int At(int row, int column) => (int)scene.QueryRecordGridValue(Rec.lavaRec, row, column);
    }

    void SceneLavaRecCallback(RecordOpPara change)
    {
        if (change is RecordAddRowCallbackPara { rowValues: var box }) SetBox(new(box.GetInt32(0), box.GetInt32(1)), new(box.GetInt32(2), box.GetInt32(3)));
    }

    /// <summary>Its border, not what lies inside.</summary>
    public void SetBox(Int2 min, Int2 max)
    {
        // Steps become scene units: a box from (2, 3) to (5, 6) runs from 200 to 500 in x and from
        // 300 to 600 in z. The corners come up in both loops, and m_SetPositions absorbs the
        // repeats.
        for (var x = min.x; x <= max.x; x++)
        {
            Set(new(x * kSize, 0, min.y * kSize));
            Set(new(x * kSize, 0, max.y * kSize));
        }
        for (var z = min.y; z <= max.y; z++)
        {
            Set(new(min.x * kSize, 0, z * kSize));
            Set(new(max.x * kSize, 0, z * kSize));
        }
    }

    public void Set(Vector3 pos)
    {
        // These checks come before the cell is remembered, so a point refused for want of a map or
        // tile can still be painted by a later call.
        if (!ready || tileMap is not { } map || m_Data?.lavaTile is not { } tile || !IsValidPosition(pos)) return;
        var cell = map.WorldToCell(pos);
        if (!m_SetPositions.Add(cell)) return;
        map.SetTile(cell, tile);
        foreach (var grass in m_grass)
            if (grass) grass.Burn(map.CellToWorld(cell), map.CellSize);
    }

    /// <summary>Where the simulation lays lava too.</summary>
    public static bool IsValidPosition(Vector3 pos) => NetBattleManager.Instance.simSceneInfo is { } scene && SceneRegionManage.CanTakeGround(scene, (int)pos.X, (int)pos.Z);

    void OnClear()
    {
        // The callback goes first, then the tiles. Leave keeps m_Data, which Clear needs to find
        // the map.
        Leave();
        Clear();
    }

    public void Clear()
    {
        foreach (var cell in m_SetPositions) tileMap?.SetTile(cell, null);
        m_SetPositions.Clear();
    }
}
