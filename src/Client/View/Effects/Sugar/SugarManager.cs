/*
 * Mirrors the scene's record of prop balls in particles. OnCreated builds one SugarController for
 * each usable kind; OnStart draws the rows already in the record and then subscribes, so that
 * SceneSugarRecCallback adds and removes balls as rows come and go. m_sugerDict remembers the kind
 * at each place, since a removed row is only looked up by its place. OnFixedStep drives the
 * controllers, which finish their removals there.
 */
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>Shows the prop balls that lie at fixed places of the scene: hundreds of particles, not one node.</summary>
public sealed class SugarManager : Component
{
    public SugarManagerData? data;

    readonly Dictionary<string, SugarController> m_controllers = [];

    /// <summary>The kinds of what lies there, by place.</summary>
    readonly Dictionary<Point3, string> m_sugerDict = [];
    Node? m_Root;
    SugarConfig? m_SugarConfig;
    ClientObject? m_scene;

    protected override void OnCreated()
    {
        if (data == null)
        {
            Enabled = false;
            return;
        }
        m_Root = new("Sugar Root");
        // Items without a key or prefab get no controller, and DoCreateSugar then ignores rows of
        // that kind.
        foreach (var item in data.items)
            if (item.key != "" && item.prefab) m_controllers[item.key] = new(item.prefab, new(item.key, m_Root), item.candyCount, item.lifeTime);
        if (SimClientManager.Instance is not { } battle) return;
        battle.onStart += OnStart;
        battle.onResume += OnStart;
        battle.onClear += OnClear;
    }

    protected override void OnDestroyed() => m_Root?.Destroy();

    public SugarController? GetController(string key) => m_controllers.GetValueOrDefault(key);

    void OnStart()
    {
        // Also runs on resume, so the balls and the callback from before must go first; the record
        // is then drawn afresh.
        OnClear();
        m_SugarConfig = MatchFightConfig.GetConfig(GameManager.Instance.matchType.ToString())?.GetSceneRegionConfig(SceneLoadManager.ActiveSceneName)?.sugar;
        if (SimClientNetManager.Instance.scene is not { } scene || scene.GetRecord(Rec.sugarRec) is not { } sugars) return;
        for (var row = 0; row < sugars.rows; row++)
            if (GetPosition((int)sugars.GetGridValue(row, (int)SugarRecCol.index)) is { } place) DoCreateSugar((string)sugars.GetGridValue(row, (int)SugarRecCol.configName), place);
        scene.AddRecordCallback(Rec.sugarRec, SceneSugarRecCallback);
        // Set only once the callback is on, so OnClear knows which scene to take it off.
        m_scene = scene;
    }

    void OnClear()
    {
        m_scene?.RemoveRecordCallback(Rec.sugarRec, SceneSugarRecCallback);
        m_scene = null;
        foreach (var controller in m_controllers.Values) controller.Clear();
        m_sugerDict.Clear();
    }

    void SceneSugarRecCallback(RecordOpPara change)
    {
        if (change is RecordAddRowCallbackPara added)
        {
            if (GetPosition(added.rowValues.GetInt32((int)SugarRecCol.index)) is { } place) DoCreateSugar(added.rowValues.GetString((int)SugarRecCol.configName), place);
        }
        else if (change is RecordRemoveRowCallbackPara removed)
        {
            // Goes through the same GetPosition as the adding did, because the whole point, height
            // included, is the key in both dictionaries.
            if (GetPosition(removed.oldValue.GetInt32((int)SugarRecCol.index)) is { } place) DoDestroySugar(place);
        }
    }

    /// <summary>On the ground; none for a place that the scene does not have.</summary>
    Point3? GetPosition(int index) => m_SugarConfig?.items is { } places && index >= 0 && index < places.Count && places[index] is var place
        ? new(place.x, NetBattleManager.Instance.simSceneInfo?.GetHeight(place.x, place.z) ?? 0, place.z)
        : null;

    public bool HasSugar(Point3 id) => m_sugerDict.ContainsKey(id);

    void DoCreateSugar(string key, Point3 pos)
    {
        // Refuses a place that is taken, which the controller relies on.
        if (HasSugar(pos) || GetController(key) is not { } controller) return;
        controller.Create(pos);
        // Noted even when the controller had no free slot and drew nothing. HasSugar then still
        // says yes, and the later Destroy finds no slot and does nothing.
        m_sugerDict[pos] = key;
    }

    void DoDestroySugar(Point3 id)
    {
        if (m_sugerDict.Remove(id, out var key)) GetController(key)?.Destroy(id);
    }

    protected override void OnFixedStep()
    {
        foreach (var controller in m_controllers.Values) controller.OnUpdate();
    }
}
