namespace Skarn.Client;

/// <summary>What all skins of a hero share on the screen. The asset is called like the hero's key.</summary>
public sealed class RoleVisualConfig : DataAsset
{
    public int roleIndex;

    /// <summary>The root of the player's model, with a <see cref="PlayerRoleVisual"/>.</summary>
    public Node? visual;
    public KeyedPlayable[] playables = [];
    public KeyedPrefab[] effectPrefabs = [];

    /// <summary>Models to turn into.</summary>
    public KeyedPrefab[] changePrefabs = [];
    public KeyedAudio[] audioConfigs = [];

    public KeyedPrefab[] simpleEffectPrefabs = [];
    public BufferVisualConfig?[] buffers = [];

    public void OnAdd()
    {
        foreach (var buffer in buffers) buffer?.OnAdd();
        foreach (var item in simpleEffectPrefabs) SimpleEffectDatabase.AddPrefab(item.key, item.prefab);
        foreach (var item in effectPrefabs) ObjectPoolDatabase.Add(item.key, item.prefab);
        foreach (var item in playables) PlayableAssetDatabase.AddPlayable(item.key, item.playable);
        foreach (var item in changePrefabs) ObjectPoolDatabase.Add(item.key, item.prefab);
        foreach (var item in audioConfigs) AudioDatabase.Add(item.key, item.clip);
        ObjectPoolDatabase.Add(Name, visual);
    }

    /// <summary>One thing in a frame, so that the progress bar moves on.</summary>
    public Steps Preload()
    {
        foreach (var item in effectPrefabs.Concat(changePrefabs))
        {
            if (!item.prefab) continue;
            ObjectPoolDatabase.PreCreate(item.key, 1);
            yield return null;
        }
        ObjectPoolDatabase.PreCreate(Name, 1);
    }

    public SkinVisualConfig[] GetSkinList(int[] skinIndexs) => [.. skinIndexs.Select(skin => SkinVisualDatabase.GetSkin(roleIndex, skin)).OfType<SkinVisualConfig>()];

    /// <summary>What the player owns first.</summary>
    public SkinVisualConfig[] GetSortSkinList(int[] skinIndexs) => GetSkinList([.. skinIndexs.OrderBy(skin => !UtilFunc.HasSkin(roleIndex, skin))]);
}
