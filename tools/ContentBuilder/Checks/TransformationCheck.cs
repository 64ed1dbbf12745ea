/*
 * Gathers the keys of all changePrefabs from the common, role and skin visuals into one set, then
 * reports each special role whose name is not in it.
 */
using Skarn.Client;

namespace Skarn.ContentBuilder;

/// <summary>Without a model of his new shape a transformed player looks as before.</summary>
sealed class TransformationCheck : IContentCheck
{
    public IEnumerable<ContentError> Check(CheckedContent content)
    {
        // An entry without a prefab is left out, so a key alone does not count as a model. One
        // entry in any of the three kinds is enough.
        var shapes = content.All<CommonVisualConfig>().SelectMany(static looks => looks.changePrefabs)
            .Concat(content.All<RoleVisualConfig>().SelectMany(static looks => looks.changePrefabs))
            .Concat(content.All<SkinVisualConfig>().SelectMany(static looks => looks.changePrefabs))
            .Where(static shape => shape.prefab).Select(static shape => shape.key).ToHashSet();
        foreach (var (file, table) in content.Files<SpecialRoleConfigDict>())
        {
            foreach (var model in table.m_items)
                if (!shapes.Contains(model.Name)) yield return file.Error($"nobody is seen as '{model.Name}': changePrefabs, such as those in figures/common.json, need its model", $"\"{model.Name}\"");
        }
    }
}
