/*
 * Holds the prefabs, timelines and sounds that do not depend on a hero, puts them into the shared
 * databases under their keys, and fills the object pool before a battle. OnAdd comes first,
 * because Preload hands the pool only keys and numbers. Preload is a run of steps, and whoever
 * advances it can read preloadProgress in between.
 */
namespace Skarn.Client;

/// <summary>What every battle of a scene shows, whoever plays.</summary>
public sealed class CommonVisualConfig : DataAsset
{
    const int MostPlayers = 10;

    /// <summary>Name and health over a player.</summary>
    public Node? hud;

    /// <summary>A player on the small map.</summary>
    public Node? mapShow;
    public KeyedPrefab[] changePrefabs = [];
    public KeyedPlayable[] playables = [];
    public KeyedPrefab[] effectPrefabs = [];
    public KeyedAudio[] audioConfigs = [];
    public VisualSetConfig?[] visualSets = [];

    public KeyedPrefab[] simpleEffectPrefabs = [];
    public BufferVisualConfig?[] buffers = [];

    public float preloadProgress { get; private set; }

    /// <summary>
    /// Entries keep the keys they have here, without the hero and skin prefix that SkinVisualConfig
    /// puts before its own.
    /// </summary>
    public void OnAdd()
    {
        ObjectPoolDatabase.Add("player_hud", hud);
        ObjectPoolDatabase.Add("player_map", mapShow);
        foreach (var item in effectPrefabs) ObjectPoolDatabase.Add(item.key, item.prefab);
        foreach (var item in playables) PlayableAssetDatabase.AddPlayable(item.key, item.playable);
        foreach (var item in changePrefabs) ObjectPoolDatabase.Add(item.key, item.prefab);
        foreach (var item in audioConfigs) AudioDatabase.Add(item.key, item.clip);
        foreach (var set in visualSets) set?.OnAdd();
        foreach (var item in simpleEffectPrefabs) SimpleEffectDatabase.AddPrefab(item.key, item.prefab);
        foreach (var buffer in buffers) buffer?.OnAdd();
    }

    public Steps Preload()
    {
        preloadProgress = 0;
        foreach (var item in effectPrefabs)
        {
            if (!item.prefab) continue;
            ObjectPoolDatabase.PreCreate(item.key, item.count);
            yield return null;
        }
        // Progress goes by stage, not by entry: with both lists empty, the first step runs
        // straight to 0.5 and fills the pool for "player_hud".
        preloadProgress = 0.25f;
        foreach (var item in changePrefabs)
        {
            if (!item.prefab) continue;
            ObjectPoolDatabase.PreCreate(item.key, item.count);
            yield return null;
        }
        preloadProgress = 0.5f;
        ObjectPoolDatabase.PreCreate("player_hud", MostPlayers);
        yield return null;
        preloadProgress = 0.75f;
        ObjectPoolDatabase.PreCreate("player_map", MostPlayers);
        yield return null;
        preloadProgress = 1;
    }
}
