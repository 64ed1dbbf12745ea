namespace Skarn.Client;

/// <summary>The effects of things that lie about: when they come, come again, and are taken.</summary>
public sealed class ItemEffectDatabase : DataAsset
{
    public KeyedPrefab[] bornEffects = [];
    public KeyedPrefab[] rebornEffects = [];
    public KeyedPrefab[] pickEffects = [];

    public void OnAdd()
    {
        foreach (var item in bornEffects.Concat(rebornEffects).Concat(pickEffects)) ObjectPoolDatabase.Add(item.key, item.prefab);
    }

    /// <summary>Tells how far it is, from 0 to 1.</summary>
    public Steps Preload(Action<float> setProgress)
    {
        setProgress(0);
        PreCreate(bornEffects);
        setProgress(0.3f);
        PreCreate(rebornEffects);
        setProgress(0.6f);
        PreCreate(pickEffects);
        setProgress(1);
        yield break;

        static void PreCreate(KeyedPrefab[] effects)
        {
            foreach (var effect in effects) ObjectPoolDatabase.PreCreate(effect.key, 1);
        }
    }
}
