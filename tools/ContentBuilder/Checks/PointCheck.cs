/*
 * Checks that each place an effect is attached to exists on the model of each skin. Check collects
 * the Point types of the models once, then compares them with the places that timelines and effect
 * visuals ask for.
 */
using Skarn.Client;

namespace Skarn.ContentBuilder;

/// <summary>Effects on heroes stand at places of their models. Where a model lacks one, they would lie at its feet.</summary>
sealed class PointCheck : IContentCheck
{
    public IEnumerable<ContentError> Check(CheckedContent content)
    {
        // Skins without a model are left out, as they would seem to lack each place. Inactive
        // nodes count as well.
        var skins = content.All<SkinVisualConfig>().Where(static skin => skin.visual is not null)
            .Select(static skin => (skin.Name, Points: skin.visual!.GetAllBelow<Point>(includeInactive: true).Select(static point => point.type).ToHashSet())).ToList();
        foreach (var (file, point) in content.Files<TimelineAsset>().SelectMany(static one => PointsOf(one.Asset).Select(point => (one.File, point)))
            .Concat(content.Files<EffectVisualConfig>().Select(static one => (one.File, one.Asset.point))))
        {
            // These two values ask for no place on a model.
            if (point is PointType.None or PointType.Pos) continue;
            string[] without = [.. skins.Where(skin => !skin.Points.Contains(point)).Select(static skin => skin.Name)];
            if (without.Length > 0) yield return file.Error($"there is no Point '{point}' on the models of {string.Join(", ", without)}", $"\"{point}\"");
        }
    }

    /// <summary>
    /// Several clips at the same place give one error for the timeline.
    /// </summary>
    static IEnumerable<PointType> PointsOf(TimelineAsset timeline) =>
        timeline.Tracks.SelectMany(static track => track.Clips).OfType<CreateEffectClip>().Select(static clip => clip.point).Distinct();
}
