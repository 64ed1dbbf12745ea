/*
 * Holds static tables by effect key: the template to clone, the flight time, and which keys also
 * sound. FlagManager and SimpleEffectVisualSetting add to them during preload, and
 * SimpleEffectManager reads them when it serves a request. The start of a scene load empties them
 * all, so entries must be added again after it.
 */
namespace Skarn.Client;

/// <summary>Templates of particle effects by key, until the next scene.</summary>
public static class SimpleEffectDatabase
{
    static readonly Dictionary<string, Node> m_prefabs = [];
    static readonly Dictionary<string, float> m_flyTimes = [];

    /// <summary>Effects that are also heard.</summary>
    static readonly HashSet<string> m_effectAudios = [];

    static SimpleEffectDatabase() => Application.Ended += Clear;

    /// <summary>Once, before the first scene.</summary>
    public static void Init() => SceneLoadManager.sceneLoadStart += OnSceneLoadStart;

    static void OnSceneLoadStart(string sceneName) => Clear();

    public static void Clear()
    {
        m_prefabs.Clear();
        m_flyTimes.Clear();
        m_effectAudios.Clear();
    }

    public static void AddPrefab(string key, Node? template)
    {
        // An empty key or a missing template is passed over. A key added again takes the newer
        // template.
        if (key != "" && template) m_prefabs[key] = template;
    }

    public static Node? GetPrefab(string key) => m_prefabs.GetValueOrDefault(key);

    public static void AddFlyTime(string key, float seconds) => m_flyTimes[key] = seconds;
    public static void RemoveFlyTime(string key) => m_flyTimes.Remove(key);

    /// <summary>0: as fast as the template says.</summary>
    public static float GetFlyTime(string key) => m_flyTimes.GetValueOrDefault(key);

    public static void AddEffectAudio(string key) => m_effectAudios.Add(key);
    public static void RemoveEffectAudio(string key) => m_effectAudios.Remove(key);
    public static bool HasEffectAudio(string key) => m_effectAudios.Contains(key);

    /// <summary>
    /// Role "a", skin 2 and key "hit" give "a_2_hit"; the overload without a skin gives "a_hit".
    /// Adding and asking must use the same form.
    /// </summary>
    public static string GetKey(string roleKey, int skinIndex, string key) => $"{roleKey}_{skinIndex}_{key}";
    public static string GetKey(string roleKey, string key) => roleKey + "_" + key;
}
