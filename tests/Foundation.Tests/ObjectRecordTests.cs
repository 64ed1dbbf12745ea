/*
 * Checks the tables and attribute lists that objects are built from. Bag fills a two-column record
 * through a container, and the tests then search it, print it or clone its container. The printed
 * text serves as the expected state, so it pins order as well as content.
 */
namespace Skarn.Foundation.Tests;

public class ObjectRecordTests
{
    /// <summary>
    /// Builds a record of two Int32 columns; row -1 appends, so rows keep the order of the
    /// arguments.
    /// </summary>
    static ObjectRecord Bag(ObjectRecordContainer container, params (int Id, int Count)[] rows)
    {
        var bag = container.Add("bag", [VarType.Int32, VarType.Int32], false, false);
        foreach (var (id, count) in rows)
        {
            var row = VarList.Create(2);
            row.SetInt32(0, id);
            row.SetInt32(1, count);
            bag.AddRowValues(-1, row);
            row.SetInt32(0, -1);        // the record has its own copy
            row.Release();
        }
        return bag;
    }

    [Fact]
    public void Rows_are_found_by_one_or_two_cells()
    {
        var bag = Bag(new(), (5, 1), (7, 1), (5, 2), (5, 2));

        Assert.Equal(1, bag.FindRow(0, 7));
        // Both cells must match: row 0 has the 5 but a 1 beside it, so the first hit is row 2, and
        // its duplicate in row 3 is not reached.
        Assert.Equal(2, bag.FindRow(0, 5, 1, 2));
        Assert.Equal(-1, bag.FindRow(0, 7, 1, 2));
        Assert.Equal(-1, bag.FindRow(0, 7L));       // another kind
        Assert.Equal(-1, bag.FindRow(2, 7));
        Assert.Equal(-1, bag.FindRow(0, 5, -1, 1));
        // The last argument limits the number of hits, and 0 means no limit. A column outside the
        // record gives null instead of a list.
        Assert.Equal([0, 2, 3], bag.FindRows(0, 5, 0)!);
        Assert.Equal([0, 2], bag.FindRows(0, 5, 2)!);
        Assert.Null(bag.FindRows(2, 5, 0));
        Assert.Equal([1, 1, 2, 2], bag.QueryColValues(1)!.Select(value => (int)value));
        Assert.Equal(1, new ObjectRecordReader(bag).FindRow(0, 7));
        Assert.True(new ObjectRecordReader(null).isNull);
    }

    [Fact]
    public void Containers_are_written_in_the_order_of_their_entries()
    {
        var attributes = new ObjectAttrContainer();
        attributes.Add("hp", 100, true, true);
        attributes.Add("camp", -1, true, true);
        attributes["hp"] = new("hp", 90, true, true);       // keeps its place
        var records = new ObjectRecordContainer();
        Bag(records, (5, 1), (7, 2));
        records.Add("air", [], false, false);

        Assert.Equal("\thp:90\n\tcamp:-1\n", attributes.ToString());
        Assert.Equal("\tname:bag\n\t\t0:5,1\n\t\t1:7,2\n\n\tname:air\n\n", records.ToString());
        Assert.Throws<ArgumentException>(() => attributes.Add("hp", 1, true, true));
        Assert.Throws<ArgumentException>(() => records.Add("bag", [], true, true));
        Assert.Throws<KeyNotFoundException>(() => records["box"]);
    }

    [Fact]
    public void Clones_start_from_the_present_attributes_and_from_empty_records()
    {
        var attributes = new ObjectAttrContainer();
        attributes.Add("hp", 100, true, false);
        attributes.TryGetValue("hp", out var hp);
        // The entry handed out is the container's own object, so this changes the container
        // without another call.
        hp!.value = 5;
        var records = new ObjectRecordContainer();
        Bag(records, (5, 1));

        var copy = attributes.Clone();
        copy.TryGetValue("hp", out var copied);
        copied!.value = 1;
        // The clone took 5 as its starting value, so Reset leads from 1 back to 5, while the
        // source goes back to the 100 it was added with. Clone and source share no entry.
        copy.Reset();
        attributes.Reset();

        Assert.Equal("\thp:5\n", copy.ToString());
        Assert.Equal("\thp:100\n", attributes.ToString());
        Assert.Equal("\tname:bag\n\n", records.Clone().ToString());
        Assert.Equal(1, records["bag"].rows);
    }
}
