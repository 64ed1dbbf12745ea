/*
 * Copies flight times and the keys of heard effects into SimpleEffectDatabase when
 * SimpleEffectManager preloads.
 */
namespace Skarn.Client;

/// <summary>What is special about single particle effects.</summary>
public sealed class SimpleEffectVisualSetting : DataAsset
{
    public FlyTime[] flyTimes = [];
    public List<string> audioKeys = [];

    /// <summary>In seconds.</summary>
    public record struct FlyTime(string key, float flyTime);

    public void OnAdd()
    {
        // Entries with an empty key are skipped; of two with the same key the last counts.
        foreach (var (key, flyTime) in flyTimes)
            if (key != "") SimpleEffectDatabase.AddFlyTime(key, flyTime);
        foreach (var key in audioKeys) SimpleEffectDatabase.AddEffectAudio(key);
    }
}
