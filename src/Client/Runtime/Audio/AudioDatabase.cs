namespace Skarn.Client;

/// <summary>The sounds of the current scene by key. Whatever shows something in a scene brings its sounds along.</summary>
public static class AudioDatabase
{
    static readonly Dictionary<string, SoundClip> m_audioDict = [];

    static AudioDatabase() => Application.Ended += Clear;

    /// <summary>Once, before the first scene.</summary>
    public static void Init() => SceneLoadManager.sceneLoadStart += OnSceneLoadStart;

    static void OnSceneLoadStart(string sceneName) => Clear();

    public static void Clear() => m_audioDict.Clear();

    public static void Add(string key, SoundClip? audio)
    {
        if (key != "" && audio != null) m_audioDict[key] = audio;
    }

    public static SoundClip? Get(string key) => m_audioDict.GetValueOrDefault(key);
}
