/*
 * Tests each BufferVisualConfig in two steps. First the field that belongs to its visualType must
 * be filled. Then, for the type Effect alone, its key must be written in a KeyedPrefab, and a
 * looping effect must also be in an EffectConfigDatabase.
 */
using Skarn.Client;
using VisualType = Skarn.Client.BufferVisualConfig.VisualType;

namespace Skarn.ContentBuilder;

/// <summary>Can players see what a buffer shows on its holder?</summary>
sealed class BufferLookCheck : IContentCheck
{
    public IEnumerable<ContentError> Check(CheckedContent content)
    {
        var prefabs = content.Written<KeyedPrefab>(nameof(KeyedPrefab.key)).ToHashSet();
        // An entry whose loop is false counts as missing here.
        var lasting = content.All<EffectConfigDatabase>().SelectMany(static table => table.items).Where(static item => item.loop).Select(static item => item.name).ToHashSet();
        foreach (var (file, look) in content.Files<BufferVisualConfig>())
        {
            // Only the field of the chosen type counts: a Playable with just an effect filled is a
            // fault, as is any type not named here.
            var shown = look.visualType switch
            {
                VisualType.Effect => look.effect is not null,
                VisualType.Playable => look.playable is not null,
                VisualType.SimpleEffect => look.simpleEffect is not null,
                _ => false,
            };
            if (!shown) yield return file.Error("nobody sees it: it needs a visualType, and what that shows: effect, playable or simpleEffect", "\"visualType\"");
            // An Effect without its effect ends here too, as it was told of just above.
            if (look is not { visualType: VisualType.Effect, effect: { } effect }) continue;
            if (!prefabs.Contains(effect.key)) yield return file.Error($"nobody sees it: prefabs needs the key '{effect.key}'", "\"prefabs\"");
            if (effect.loop && !lasting.Contains(effect.key)) yield return file.Error($"not seen on who was hidden when it began: effects/effects.json needs {{ \"name\": \"{effect.key}\", \"loop\": true }}", "\"effect\"");
        }
    }
}
