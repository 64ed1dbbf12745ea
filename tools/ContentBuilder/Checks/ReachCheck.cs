/*
 * Compares the size of effects on the ground with the radius in which bullets hit. The first half
 * of Check handles circles through the look of each bullet, the second handles sectors through the
 * effects in the timeline of the skill that fires them. Both end in FindFault, which compares the
 * width shown with twice the radius.
 */
using Skarn.Client;
using Skarn.Sim;

namespace Skarn.ContentBuilder;

/// <summary>Is what players see of a blow as large as the ground on which it hits?</summary>
sealed class ReachCheck : IContentCheck
{
    /// <summary>More than this share is seen.</summary>
    const float Tolerance = 0.1f;

    /// <summary>Sprites that show a part of a circle are called so, with the degrees to each side.</summary>
    const string Arc = "arc";

    public IEnumerable<ContentError> Check(CheckedContent content)
    {
        // If several skins show the same bullet, only the look of the first one is measured.
        var looks = content.All<SkinVisualConfig>().SelectMany(static skin => skin.bulletAssets).DistinctBy(static bullet => bullet.key).ToDictionary(static bullet => bullet.key, static bullet => bullet.bullet);
        foreach (var (file, bullet) in content.Files<BulletConfig>())
        {
            // Bullets that do no damage in a circle, or that no skin shows, are passed over.
            if (bullet is not { damageRadius: > 0, bulletDamageRangeType: BulletDamageRangeType.Circle } || looks.GetValueOrDefault(bullet.bulletVisualId) is not { } look) continue;
            // What marks the ground differs: for these range bullets it is the bullet itself, for
            // flying ones that can hit more than one target it is the hit effect. Other bullets
            // are not measured.
            var shown = bullet switch
            {
                { bulletType: BulletType.Range, rangeEffectType: 1 } => look.bulletPrefab,
                { bulletType: BulletType.Fly, maxEffectCount: not 1 } => look.hitPrefab,
                _ => null,
            };
            if (shown is not null && FindFault(WidthOnGround(shown), bullet.damageRadius) is { } fault) yield return file.Error($"{fault}: see bullets/{look.Name}.json", "\"damageRadius\"");
        }

        // A lookup, since several bullets may share a visual; it gives an empty sequence for an
        // unknown one.
        var bullets = content.All<BulletConfig>().ToLookup(static bullet => bullet.bulletVisualId);
        var ofSkills = new BulletsOfSkills(content);
        var effects = content.All<CommonVisualConfig>().SelectMany(static common => common.effectPrefabs).ToDictionary(static effect => effect.key, static effect => effect.prefab);
        foreach (var (file, timeline) in content.Files<TimelineAsset>())
        {
            // A timeline belongs to the skill of the same name; others have no bullets to compare
            // with.
            if (!content.All<SkillConfig>().Any(skill => skill.Name == timeline.Name)) continue;
            var sector = ofSkills.Of(timeline.Name).SelectMany(visual => bullets[visual]).FirstOrDefault(static bullet => bullet.bulletDamageRangeType == BulletDamageRangeType.Sector);
            foreach (var clip in timeline.Tracks.SelectMany(static track => track.Clips).OfType<CreateEffectPlayableAsset>())
            {
                // Only the first ParticleSystem of an effect is looked at, and only if its sprite
                // is an arc.
                if (sector is null || effects.GetValueOrDefault(clip.prefab)?.GetAllBelow<ParticleSystem>(includeInactive: true).FirstOrDefault() is not { Sprite: { } sprite } arc || !sprite.Name.StartsWith(Arc, StringComparison.Ordinal)) continue;
                // A damageAngle of 60 needs the sprite arc60. The size is compared only once the
                // angle fits.
                var fault = sprite.Name[Arc.Length..] != $"{sector.damageAngle}" ? $"it hits {sector.damageAngle} degrees to each side, and its effect shows {sprite.Name}" : FindFault(arc.Size.At(0), sector.damageRadius);
                if (fault is not null) yield return file.Error($"{fault}: compare effects/{clip.prefab}.xml with configs/bullets/{sector.Name}.json", clip.prefab);
            }
        }
    }

    /// <summary>
    /// The widest horizontal particles count, by their size at 0. Without any the width is 0, which
    /// FindFault reports for any positive radius.
    /// </summary>
    static float WidthOnGround(Node template) => template.GetAllBelow<ParticleSystem>(includeInactive: true).Where(static particles => particles.Mode == ParticleMode.Horizontal).Select(static particles => particles.Size.At(0)).DefaultIfEmpty().Max();

    /// <summary>
    /// With a radius of 300 the ground is 600 across and may differ by 60, so 550 passes and 500 is
    /// reported, as is 700.
    /// </summary>
    static string? FindFault(float shown, int radius) =>
        MathF.Abs(shown - 2 * radius) > 2 * radius * Tolerance ? $"it hits on ground that is {2 * radius} across, and players see {shown:0}" : null;
}
