/*
 * Checks how drop tables are read from XML and what a drop lists for display. Load writes the
 * given elements to drop.xml in a folder of this case's own and hands that folder to the database,
 * whose answer tells whether the whole table was read.
 */
using Skarn.Net;

namespace Skarn.Client.Tests;

public sealed class DropTests : IDisposable
{
    readonly TestClient _client = new();
    readonly string _folder = Directory.CreateTempSubdirectory("skarn-drops-").FullName;

    public void Dispose()
    {
        _client.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    bool Load(string drops)
    {
        File.WriteAllText(Path.Combine(_folder, "drop.xml"), $"<drops>{drops}</drops>");
        return DropInfoDatabase.Instance.LoadFromFile(_folder);
    }

    [Fact]
    public void A_drop_shows_all_that_can_come_out()
    {
        var player = TestClient.AddPlayer();
        // ItemWithLevel multiplies its amount by this level.
        player.AddAttr(PlayerAttr.level, VarType.Int32);
        player.SetAttr(PlayerAttr.level, 3);
        Assert.Null(DropInfoDatabase.Instance.GetDropInfo("box"));
        Assert.True(Load("""
            <note />
            <drop id="box" dropType="Group" groupDropType="SelectOne">
              <item dropType="Item" itemId="" amount="2" />
              <item dropType="Group" groupDropType="Count"><item dropType="ItemRandomAmount" itemId="" minAmount="1" maxAmount="5" /></item>
              <item dropType="ItemWithLevel" itemId="" amount="1.5" />
            </drop>
            """));
        List<DropItem> items = [];
        DropInfoDatabase.Instance.GetDropInfo("box")!.dropUnit.GetDropInfo(items);
        // Even a SelectOne group lists all its branches, and a random amount shows its maximum. So
        // 2 stays 2, 1 to 5 gives 5, and 1.5 * level 3 = 4.5 gives 4.
        Assert.Equal([2, 5, 4], items.Select(static item => item.amount));
        Assert.Null(DropInfoDatabase.Instance.GetDropInfo("bag"));
        Assert.Contains("bag", _client.TakeErrors());
    }

    [Theory]
    [InlineData("""<drop id="a" dropType="Item" itemId="x" amount="2" />""")]
    [InlineData("""<drop id="b" dropType="Unknow" />""")]
    [InlineData("""<drop id="b" dropType="Item" itemId="x" amount="many" />""")]
    [InlineData("""<drop id="b" dropType="Group" groupDropType="Item" />""")]
    [InlineData("<drop")]
    public void A_fault_ends_the_table_there(string fault)
    {
        Assert.False(Load("""<drop id="a" dropType="Item" itemId="" amount="1" />""" + fault));
        Assert.NotEqual("", _client.TakeErrors());
        // Drops before a faulty one stay loaded. Only "<drop" breaks the XML itself, so that
        // nothing is read, not even "a".
        Assert.Equal(fault == "<drop", DropInfoDatabase.Instance.GetDropInfo("a") == null);
        // Looking up a missing drop logs an error too, which Dispose would find.
        _client.TakeErrors();
    }
}
