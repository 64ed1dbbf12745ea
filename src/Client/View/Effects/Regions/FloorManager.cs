/*
 * Keeps the visible tile map in step with the scene's floor record. OnSimSceneCreate looks up the
 * list of floors, subscribes to the record and paints what it already holds; later
 * SceneFloorOccupyRecCallback passes on only the bits that flipped. Both go through SetFloors,
 * which turns bits into places, and SetFloor, which copies the camp's tile and plays its effect.
 * m_Scene is the scene that holds the callbacks, and Leave takes them off before another scene is
 * taken or when the battle is cleared.
 */
using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>
/// Paints each floor in the colour of the camp that holds it. Only in the camp mode. <c>FloorManager.Shares.cs</c> tells players how
/// much each camp holds.
/// </summary>
public sealed partial class FloorManager : Component, IPreloadHandle
{
    /// <summary>Floors in a row of the scene's record: a bit for each, set for red.</summary>
    const int RowFloors = 64;

    public FloorDatabase? database;

    ClientObject? m_Scene;
    FloorConfig? m_FloorConfig;

    public float Progress { get; private set; }

    protected override void OnCreated()
    {
        if (database == null || GameManager.Instance.matchType != BattleType.VantriCamp)
        {
            Enabled = false;
            return;
        }
        if (SimClientManager.Instance is { } battle)
        {
            battle.sceneCreate += OnSimSceneCreate;
            battle.onClear += Leave;
            battle.onStart += ShowWindow;
            battle.onResume += ShowWindow;
            battle.onStop += CloseWindow;
            battle.onPause += CloseWindow;
        }
        // Comes after the check above, since Preload reads the database without testing it for
        // null.
        Register();
        // After a new start of the program the battle is often there before its scene.
        if (SimClient.Instance?.scene is { } scene) OnSimSceneCreate(scene);
    }

    protected override void OnDestroyed() => Leave();

    public void Register() => PreloadManager.Add(this);

    public Steps Preload()
    {
        foreach (var effect in (ReadOnlySpan<Node?>)[database!.redFx, database.blueFx])
            if (effect) SimpleEffectDatabase.AddPrefab(effect.Name, effect);
        Progress = 1;
        yield break;
    }

    void Leave()
    {
        m_Scene?.RemoveRecordCallback(Rec.floorOccupyRec, SceneFloorOccupyRecCallback);
        m_Scene?.RemoveAttrCallback(Attr.blueWillWin, BlueWillWinAttrCallback);
        m_Scene?.RemoveAttrCallback(Attr.redWillWin, RedWillWinAttrCallback);
        m_Scene = null;
    }

    void OnSimSceneCreate(ClientObject scene)
    {
        // Without this the scene before would keep its callbacks and go on painting here.
        Leave();
        m_Scene = scene;
        scene.AddRecordCallback(Rec.floorOccupyRec, SceneFloorOccupyRecCallback);
        scene.AddAttrCallback(Attr.blueWillWin, BlueWillWinAttrCallback);
        scene.AddAttrCallback(Attr.redWillWin, RedWillWinAttrCallback);
        var rules = MatchFightConfig.GetConfig(GameManager.Instance.matchType.ToString());
        m_FloorConfig = rules?.GetSceneRegionConfig(SceneLoadManager.ActiveSceneName)?.floor;
        if (rules != null) BeginShares(scene, rules);
        // -1 has all 64 bits set, so each floor counts as changed and the map also matches a
        // battle that is already under way. It needs m_FloorConfig, which is set above.
        for (var row = 0; row < scene.GetRecordRows(Rec.floorOccupyRec); row++) SetFloors(row, (long)scene.QueryRecordGridValue(Rec.floorOccupyRec, row, 0), changed: -1);
    }

    void SceneFloorOccupyRecCallback(RecordOpPara change)
    {
        // The exclusive or keeps just the bits that differ: from 0101 to 0110 it gives 0011, so
        // floor 0 turns blue, floor 1 turns red, and floors 2 and 3 are left alone.
        if (change is RecordUpdateGridCallbackPara update) SetFloors(update.row, (long)update.newValue, (long)update.oldValue ^ (long)update.newValue);
    }

    /// <summary>
    /// A floor's number is row * 64 + bit, so bit 3 of row 1 is items[67]. The last row can have
    /// more bits than there are floors left, hence the second limit of the loop.
    /// </summary>
    void SetFloors(int row, long red, long changed)
    {
        if (m_FloorConfig?.items is not { } floors) return;
        for (var bit = 0; bit < RowFloors && row * RowFloors + bit < floors.Count; bit++)
        {
            if ((changed >> bit & 1) == 0) continue;
            var floor = floors[row * RowFloors + bit];
            SetFloor(new(floor.x, 0, floor.z), (red >> bit & 1) != 0 ? CampType.Red : CampType.Blue);
        }
    }

    /// <summary>Gives each camp its side by columns. For who draws a new map: in battles the scene's record says who holds what.</summary>
    public void InitializeTiles()
    {
        if (!FindMaps(out var shown, out var blue, out var red)) return;
        var bounds = shown.CellBounds;
        for (var y = bounds.Bottom; y <= bounds.Top; y++)
        {
            // Red is laid after blue, so it wins where the two column ranges overlap.
            SetRow(shown, blue, database!.initBlueXMinMax, y);
            SetRow(shown, red, database.initRedXMinMax, y);
        }

        static void SetRow(TileMap shown, TileMap camp, Int2 columns, int y)
        {
            // Both ends of the range are included. Cells where the visible map has no tile stay
            // empty, so the outline of the map is kept.
            for (var x = columns.x; x <= columns.y; x++)
                if (shown.GetTile((x, y)) != null) shown.SetTile((x, y), camp.GetTile((x, y)));
        }
    }

    bool FindMaps([NotNullWhen(true)] out TileMap? shown, [NotNullWhen(true)] out TileMap? blue, [NotNullWhen(true)] out TileMap? red)
    {
        shown = RuntimeTilemapManager.GetTileMap(database!.tileMapKey);
        blue = RuntimeTilemapManager.GetTileMap(database.blueDataMapKey);
        red = RuntimeTilemapManager.GetTileMap(database.redDataMapKey);
        return shown != null && blue != null && red != null;
    }

    public void SetFloor(Vector3 position, CampType camp)
    {
        if (!FindMaps(out var shown, out var blue, out var red)) return;
        var cell = shown.WorldToCell(position);
        var tile = (camp == CampType.Blue ? blue : red).GetTile(cell);
        // Ends here when the cell already looks right, so that no effect plays where nothing
        // changes.
        if (tile == shown.GetTile(cell)) return;
        shown.SetTile(cell, tile);
        if ((camp == CampType.Blue ? database!.blueFx : database!.redFx) is { } effect) SimpleEffectManager.current?.CreateSceneEffect(effect.Name, shown.CellToWorld(cell));
    }
}
