/*
 * Checks each rank table in three passes: ranks, the prizes on their track, and seasons. Each pass
 * compares an entry with the one before it, so the order in the file matters. Ranks and prizes are
 * also tied together, as what a rank awards must appear as the prize at the same score.
 */
using System.Globalization;
using Skarn.Client;

namespace Skarn.ContentBuilder;

/// <summary>Can players climb the ladder from the first rank to the last, and do its prizes and seasons make sense?</summary>
sealed class RankCheck : IContentCheck
{
    public IEnumerable<ContentError> Check(CheckedContent content)
    {
        var items = content.All<ToolItemData>().Select(static item => item.Name).ToHashSet();
        foreach (var (file, table) in content.Files<RankDatabase>())
        {
            // Starts below zero so that a first rank with the score 0 passes.
            var last = -1;
            foreach (var (index, rank) in table.rankLevelInfo.items.Index())
            {
                // The score is remembered even if it was wrong: of 0, 100, 50, 80 only 50 is
                // reported, since 80 is compared with 50.
                if (rank.level != index || rank.score <= last) yield return file.Error($"ranks count from 0, each with a higher score than the one before; '{rank.showText}' does not", $"\"{rank.showText}\"");
                last = rank.score;
                // Players take it on the track of prizes.
                var prize = Array.Find(table.rankSectionScoreRewardInfo.items, section => section.rankLevel == rank.level);
                // Score, item and amount must all agree; a rank without any prize is reported the
                // same way.
                if (prize == null || (prize.score, prize.itemId, prize.itemAmount) != (rank.score, rank.award.itemId, rank.award.amount))
                    yield return file.Error($"what '{rank.showText}' brings must be the prize at its score", $"\"{rank.showText}\"");
            }
            // Prizes are a sequence of their own, so the comparison starts anew.
            last = -1;
            foreach (var (index, prize) in table.rankSectionScoreRewardInfo.items.Index())
            {
                if (prize.section != index || prize.score <= last) yield return file.Error($"prizes count from 0, each with a higher score than the one before; {prize.section} does not", $"\"section\": {prize.section}");
                if (prize.itemAmount < 1 || !items.Contains(prize.itemId)) yield return file.Error($"there is no item '{prize.itemId}' to win", $"\"{prize.itemId}\"");
                last = prize.score;
            }
            var end = DateTime.MinValue;
            foreach (var season in table.rankSeasonInfo.items)
            {
                // The order of the conditions matters: begin is compared with end while that still
                // holds the end of the season before, and only then does the second TryParse
                // overwrite it. A season may begin at the very moment the last one ended. An
                // unreadable end resets it to the earliest date, so the next season is not
                // measured against it.
                if (!DateTime.TryParse(season.beginTime, CultureInfo.InvariantCulture, out var begin) || begin < end || !DateTime.TryParse(season.endTime, CultureInfo.InvariantCulture, out end) || end <= begin)
                    yield return file.Error($"a season needs two dates such as 2027-03-01, after the season before", $"\"beginTime\": \"{season.beginTime}\"");
            }
        }
    }
}
