/*
 * Checks that battle items carry the type that matches their class, that NPCs and regenerating
 * items have the asset they depend on, and that visible ones have a look. Check first collects the
 * keys of all looks, from the visual sets and from the calls of skins, then compares each item
 * with them.
 */
using Skarn.Client;

namespace Skarn.ContentBuilder;

/// <summary>Items and NPCs of battles: do they reach the battle, and can players see them?</summary>
sealed class ItemCheck : IContentCheck
{
    public IEnumerable<ContentError> Check(CheckedContent content)
    {
        var looks = content.Written<VisualSetConfig.Item>(nameof(VisualSetConfig.Item.key)).ToHashSet();
        var calls = content.All<SkinVisualConfig>().SelectMany(static skin => skin.callPrefabs).Select(static call => call.key).ToHashSet();
        foreach (var (file, item) in content.Files<netItemConfig>())
        {
            // The class name without "Config" is the expected type, compared without regard to
            // case: a liveItemConfig needs "liveItem".
            var kind = item.GetType().Name;
            if (!kind.Equals(item.type + "Config", StringComparison.OrdinalIgnoreCase))
                yield return file.Error($"without \"type\": \"{char.ToLowerInvariant(kind[0])}{kind[1..^"Config".Length]}\" no battle gets it", "\"type\"");
            if (item is liveItemConfig { aiConfig: null }) yield return file.Error("an NPC needs an aiConfig, one of configs/ais");
            if (item is reGenerateItemConfig { buffer: null }) yield return file.Error("it gives no buffer, one of configs/buffers");
            // What heroes call gets its look from their skins, so it needs none in the visual
            // sets.
            if (item is liveItemConfig { isCall: true } && calls.Contains(item.itemKey)) continue;
            // If the content has no looks at all, this part is skipped, or each visible item would
            // be reported.
            if (looks.Count > 0 && IsToBeSeen(item) && !looks.Contains(item.itemKey)) yield return file.Error($"nobody can see it: its itemKey '{item.itemKey}' is not listed in figures/things.json, nor, for one that heroes call, in callPrefabs of their skins", "\"itemKey\"");
        }
    }

    /// <summary>The others are parts of the ground.</summary>
    static bool IsToBeSeen(netItemConfig item) => item is liveItemConfig { cantDetect: false } or bufferItemConfig or skillItemConfig or reGenerateItemConfig or CampDropItemConfig;
}
