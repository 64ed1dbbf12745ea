/*
 * Reports an achievement that no AchieveDatabase lists, whose id is negative or whose rewards are
 * incomplete; one achievement can bring all three errors.
 */
using Skarn.Client;

namespace Skarn.ContentBuilder;

/// <summary>Can players see each achievement, and take its reward once?</summary>
sealed class AchieveCheck : IContentCheck
{
    public IEnumerable<ContentError> Check(CheckedContent content)
    {
        var listed = content.All<AchieveDatabase>().SelectMany(static table => table.allAchieves).ToList();
        foreach (var (file, achieve) in content.Files<AchieveData>())
        {
            // Compares the assets themselves, not their names.
            if (!listed.Contains(achieve)) yield return file.Error("nobody can see it: no group of achieves.json lists it");
            if (achieve.id < 0) yield return file.Error("accounts remember it by its id, which must be 0 or more", "\"id\"");
            // One bad reward among good ones is enough, and a null entry or an amount of 0 counts
            // as bad.
            if (achieve.rewards.Length == 0 || Array.Exists(achieve.rewards, static reward => reward is not { item: not null, amount: > 0 })) yield return file.Error("it needs rewards, each with an item and an amount", "\"rewards\"");
        }
    }
}
