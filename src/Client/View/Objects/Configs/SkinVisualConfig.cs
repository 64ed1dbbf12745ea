namespace Skarn.Client;

/// <summary>What one skin of a hero looks like. The asset is called by the hero's key and the skin's number, such as "Mochi_1".</summary>
public sealed class SkinVisualConfig : DataAsset
{
    public string roleKey = "";
    public int skinIndex;

    /// <summary>The model, which stands below the hero's root.</summary>
    public Node? visual;

    /// <summary>Models to turn into.</summary>
    public KeyedPrefab[] changePrefabs = [];

    /// <summary>NPCs that the skin calls.</summary>
    public KeyedPrefab[] callPrefabs = [];
    public KeyedPrefab[] effectPrefabs = [];

    /// <summary>Things with a <see cref="SummonBehaviour"/> that its timelines summon; only players see them.</summary>
    public KeyedPrefab[] summonPrefabs = [];

    public KeyedPrefab[] simpleEffectPrefabs = [];
    public KeyedBullet[] bulletAssets = [];

    public bool hasSummon => summonPrefabs.Length > 0;

    public string GetKey(string key) => RoleVisualDatabase.GetRoleKey(roleKey, skinIndex, key);

    public void OnAdd()
    {
        ObjectPoolDatabase.Add(GetKey(""), visual);
        foreach (var item in effectPrefabs.Concat(changePrefabs).Concat(callPrefabs).Concat(summonPrefabs)) ObjectPoolDatabase.Add(GetKey(item.key), item.prefab);
        foreach (var item in simpleEffectPrefabs) SimpleEffectDatabase.AddPrefab(GetKey(item.key), item.prefab);
        foreach (var item in bulletAssets) BulletVisualConfig.Add(BulletManager.GetBulletKey(roleKey, skinIndex, item.key), item.bullet);
        SummonDatabase.SetHasSummon(RoleKeyIndexDatabase.GetRoleIndex(roleKey), hasSummon);
    }

    public Steps Preload()
    {
        foreach (var item in effectPrefabs.Concat(changePrefabs).Concat(summonPrefabs))
        {
            if (!item.prefab) continue;
            ObjectPoolDatabase.PreCreate(GetKey(item.key), 1);
            yield return null;
        }
        ObjectPoolDatabase.PreCreate(GetKey(""), 1);
        yield return null;
    }
}
