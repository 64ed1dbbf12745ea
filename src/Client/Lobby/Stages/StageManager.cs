namespace Skarn.Client;

/// <summary>The stages of the present scene, at most one of each name.</summary>
public static class StageManager
{
    static readonly Dictionary<string, Stage> m_Prefabs = [], m_Stages = [];

    static StageManager() => Application.Ended += Clear;

    /// <summary>Once, before the first scene.</summary>
    public static void Init() => SceneLoadManager.sceneLoadStart += OnSceneLoadStart;

    static void OnSceneLoadStart(string sceneName) => Clear();

    /// <summary>Forgets them all; they go with their scene.</summary>
    public static void Clear()
    {
        m_Prefabs.Clear();
        m_Stages.Clear();
    }

    static string GetAssetBundleName(string key) => "stages/" + key;

    public static Stage? GetPrefab(string key) => m_Prefabs.GetValueOrDefault(key);

    public static Stage? GetStage(string key) => m_Stages.GetValueOrDefault(key);

    /// <summary>Puts the stage up, still hidden. Whoever waits for it finds none when it cannot be had.</summary>
    public static Steps LoadStage(string name)
    {
        if (GetStage(name) != null) yield break;
        if (GetPrefab(name) == null)
        {
            yield return CoroutineHandler.StartStaticCoroutine(ContentTables.Load<Template>(GetAssetBundleName(name), name, template =>
            {
                if (template?.Root.Get<Stage>() is { } stage) m_Prefabs[name] = stage;
            }));
        }
        // Somebody else may have waited for the same stage.
        if (GetStage(name) != null || GetPrefab(name) is not { } prefab) yield break;
        var copy = prefab.Node.Clone();
        copy.Name = name;
        m_Stages[name] = copy.Get<Stage>()!;
    }

    public static void EnterStage(string name, int entry) => GetStage(name)?.Enter(entry);

    /// <summary>Takes it down: it has to be loaded again.</summary>
    public static void ExitStage(string name)
    {
        if (!m_Stages.Remove(name, out var stage)) return;
        stage.Exit();
        stage.Node.Destroy();
    }

    /// <summary>Nothing without the stage, also no call back.</summary>
    public static void PlayAction(string name, string action, Action<Director?>? callback) => GetStage(name)?.PlayAction(action, callback);

    public static void StopAction(string name, string action) => GetStage(name)?.StopAction(action);
}
