namespace Skarn.Client;

/// <summary>The effects and timelines of the lobby's UI. The lobby's scene adds them to those that are known by key.</summary>
public sealed class UIVisualDatabase : DataAsset
{
    public PlayableConfig[] playables = [];
    public ObjectPoolConfig[] effectPrefabs = [];

    public record struct PlayableConfig(string key, TimelineAsset? playable);

    public void OnAdd()
    {
        foreach (var effect in effectPrefabs) ObjectPoolDatabase.Add(effect.key, effect.prefab);
        foreach (var playable in playables) PlayableAssetDatabase.AddPlayable(playable.key, playable.playable);
    }
}
