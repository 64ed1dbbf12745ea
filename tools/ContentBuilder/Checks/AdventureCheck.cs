/*
 * Checks two kinds of tables, one after the other: levels and seasons of each AdventureDatabase,
 * then the tasks of each TaskDataSet. Prizes and awards of both are looked up by name among the
 * ToolItemData. A fault does not end the walk, so one build tells of several.
 */
using System.Globalization;
using Skarn.Client;

namespace Skarn.ContentBuilder;

/// <summary>Can players go the whole way of the adventure, do its prizes and tasks bring something, and do its seasons follow each other?</summary>
sealed class AdventureCheck : IContentCheck
{
    public IEnumerable<ContentError> Check(CheckedContent content)
    {
        var items = content.All<ToolItemData>().ToDictionary(static item => item.Name);
        foreach (var (file, table) in content.Files<AdventureDatabase>())
        {
            var last = -1;
            foreach (var level in table.levelInfo.items)
            {
                // Starting from -1 lets the first level have the value 0; values 0, 100, 100 fail
                // at the third.
                if (level.adventureValue <= last) yield return file.Error("each level needs a higher value than the one before", $"\"adventureValue\": {level.adventureValue}");
                last = level.adventureValue;
                // The vipReward counts only with hasPayReward; a null prize is skipped, so a level
                // may go without.
                foreach (var prize in new[] { level.freeReward, level.hasPayReward ? level.vipReward : null })
                {
                    if (prize == null) continue;
                    // Skins are tested both ways: a SkinItemData with another type fails, and so
                    // does another item with the type Skin.
                    if (prize.amount < 1 || !items.TryGetValue(prize.itemId, out var item)) yield return file.Error($"there is no item '{prize.itemId}' to win", $"\"{prize.itemId}\"");
                    else if (item is SkinItemData != (prize.type == AdventureDatabase.AdventureLevelInfo.Item.RewardData.Type.Skin))
                        yield return file.Error("skins, and only they, have the type Skin", $"\"{prize.itemId}\"");
                }
            }
            var end = DateTime.MinValue;
            foreach (var (index, season) in table.seasonInfo.items.Index())
            {
                // A season may begin at the very moment the former one ends, as only begin < end
                // fails. The tests stop at the first failure, so end is overwritten only once
                // number and begin are right.
                if (season.season != index || !DateTime.TryParse(season.beginTime, CultureInfo.InvariantCulture, out var begin) || begin < end
                    || !DateTime.TryParse(season.endTime, CultureInfo.InvariantCulture, out end) || end <= begin)
                {
                    // The comma in the searched text keeps season 1 from being found at season 10.
                    yield return file.Error("seasons count from 0, each with two dates such as 2027-03-01 06:00 after the season before", $"\"season\": {season.season},");
                }
            }
        }
        foreach (var (file, table) in content.Files<TaskDataSet>())
        {
            var known = new HashSet<int>();
            foreach (var task in table.datas)
            {
                if (task == null) continue;
                if (!known.Add(task.id)) yield return file.Error("a task needs an id of its own", $"\"id\": {task.id},");
                // The list pattern fails on null and on an empty list, so All runs only with an
                // award present.
                if (task.maxAttrValue < 1 || task.awardItems is not [{ amount: > 0 }, ..] || !task.awardItems.All(award => items.ContainsKey(award.name)))
                    yield return file.Error("a task needs something to do, and items that it brings", $"\"id\": {task.id},");
            }
        }
    }
}
