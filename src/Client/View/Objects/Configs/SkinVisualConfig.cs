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
    public KeyedPrefab[] summonPrefabs = [];

    // Not built yet: bullets and particle effects of the skin.

    public bool hasSummon => summonPrefabs.Length > 0;

    public string GetKey(string key) => RoleVisualDatabase.GetRoleKey(roleKey, skinIndex, key);

    public void OnAdd()
    {
        ObjectPoolDatabase.Add(GetKey(""), visual);
        foreach (var item in effectPrefabs.Concat(changePrefabs).Concat(callPrefabs).Concat(summonPrefabs)) ObjectPoolDatabase.Add(GetKey(item.key), item.prefab);
        // Not built yet: heroes summon things.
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
