using Skarn.Sim;

namespace Skarn.Client;

/// <summary>
/// What the simulation needs of a scene's ground: the height of each cell, and the places where players begin, NPCs flee to
/// and patrols walk. This file hands it to a battle; <c>SceneLogicData.Editing.cs</c> is for those who make it.
/// </summary>
public sealed partial class SceneLogicData : DataAsset
{
    // Until the battle begins. By scene: a start that was given up may still be loading when the next one is.
    static readonly Dictionary<string, SceneLogicData?> s_sceneLogicData = [];
    static readonly Dictionary<string, NavMeshData?> s_navMeshData = [];

    /// <summary>The mode for which it was made; read by nobody.</summary>
    public BattleType matchType;
    public List<PathItem> patrolPosList = [];
    public List<StartPosItem> ddzRunPositionList = [];
    public List<StartPosItem> bornPositionList = [];

    // The corner of cell (0, 0).
    public int m_beginX;
    public int m_beginZ;

    /// <summary>Cells along x.</summary>
    public int m_row = 10;

    /// <summary>Cells along z.</summary>
    public int m_col = 5;
    public int m_cellSize = 100;
    public int m_defaultHeight;

    /// <summary>Nobody climbs so much from one cell to the next.</summary>
    public int m_maxStepHeight = 100;

    // Nobody stands on cells beyond them.
    public int m_minHeight = -1500;
    public int m_maxHeight = 1500;

    /// <summary>Of cell (x, z) at x * m_col + z.</summary>
    public int[] m_heights = [];

    public record struct PathItem(int pathID, List<Point3> posList);

    /// <summary>The angle is in degrees.</summary>
    public record struct StartPosItem(CampType camp, Int3 position, int angle);

    public static Steps LoadSceneConfigToSim(BattleInfo battleInfo)
    {
        yield return CoroutineHandler.StartStaticCoroutine(LoadSceneLogicData(battleInfo.resource));
        yield return CoroutineHandler.StartStaticCoroutine(LoadNavMeshData(battleInfo.resource));
    }

    public static Steps LoadSceneLogicData(string key) => BattleContent.Load<SceneLogicData>("scenelogics", key + "_LogicData", "Get SceneLogicData {0} Assetbundle Failed!", found =>
    {
        s_sceneLogicData[key] = found;
        Logger.Debug("装载 SceneLogicData " + key);
    });

    public static Steps LoadNavMeshData(string key) => BattleContent.Load<NavMeshData>("configs/navmesh", key, "Get {0} Assetbundle Failed!", found =>
    {
        s_navMeshData[key] = found;
        Logger.Debug("SceneLogicData LoadNavMeshData " + key);
    });

    /// <summary>Fills the terrain, and what the set-up says about places. False when the scene has no such data.</summary>
    public static bool CreateSceneConfigToSim(BattleInfo battleInfo, SimSceneConfig simSceneConfig)
    {
        if (s_sceneLogicData.GetValueOrDefault(battleInfo.resource) is not { } scene) return false;
        if (s_navMeshData.GetValueOrDefault(battleInfo.resource) is { } mesh) battleInfo.navmeshInfo = NavMeshInfo.DeserializeObject(mesh.data);
        scene.FillTerrain(simSceneConfig);
        scene.FillPlaces(battleInfo);
        return true;
    }

    public static void Unload()
    {
        s_sceneLogicData.Clear();
        s_navMeshData.Clear();
    }

    void FillTerrain(SimSceneConfig terrain)
    {
        terrain.BeginX = m_beginX;
        terrain.BeginZ = m_beginZ;
        terrain.Rows = m_row;
        terrain.Cols = m_col;
        terrain.CellSize = m_cellSize;
        terrain.StepHeight = m_maxStepHeight;
        terrain.MinHeight = m_minHeight;
        terrain.MaxHeight = m_maxHeight;
        terrain.GridHeights = new int[m_row, m_col];
        for (var i = 0; i < Math.Min(m_heights.Length, m_row * m_col); i++) terrain.GridHeights[i / m_col, i % m_col] = m_heights[i];
    }

    void FillPlaces(BattleInfo battleInfo)
    {
        battleInfo.patrolPathPosition = [];
        foreach (var path in patrolPosList)
        {
            if (!battleInfo.patrolPathPosition.TryAdd(path.pathID, path.posList)) Logger.Error("巡逻路点配置重复！！！！ PathID：" + path.pathID);
        }
        battleInfo.ddzRunPosition = ddzRunPositionList.ConvertAll(item => new BattleInfo.DDZRunPos(ToPoint(item.position)));
        battleInfo.bornPosition = bornPositionList.ConvertAll(item => new BattleInfo.BornInfo(Math.Max((int)item.camp, 0), ToPoint(item.position), item.angle));
    }

    static Point3 ToPoint(Int3 position) => new(position.x, position.y, position.z);
}
