/*
 * Checks that StableSort.Sort orders a list just as LINQ's stable OrderBy does, from no entries up
 * to 1000.
 */
namespace Skarn.Foundation.Tests;

public class StableSortTests
{
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(20)]
    [InlineData(1000)] // merged
    public void Equal_entries_keep_their_order(int count)
    {
        // There are 13 possible keys, so 20 entries already repeat some; Number tells equal keys
        // apart.
        var list = Enumerable.Range(0, count).Select(i => (Key: i * 7919 % 13, Number: i)).ToList();
        var expected = list.OrderBy(entry => entry.Key).ToList();

        StableSort.Sort(list, (a, b) => a.Key.CompareTo(b.Key));

        Assert.Equal(expected, list);
    }
}
