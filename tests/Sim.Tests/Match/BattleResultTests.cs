/*
 * Checks the result of a battle as plain data, without running one: the order and rank of players,
 * the choice of the best player, and the JSON form. Items are added one by one through AddItem,
 * and the mode's name, which has to be set before, decides where they go. ToJson and Parse are
 * tested both as a pair and against fixed text.
 */
namespace Skarn.Sim.Tests;

public sealed class BattleResultTests
{
    /// <summary>
    /// The mode is set before the first item is added, because the order depends on it.
    /// </summary>
    static BattleResult Result(string battleType, params BattleResult.Item[] items)
    {
        var result = new BattleResult { battleType = battleType, gameTime = 300 };
        foreach (var item in items) result.AddItem(item);
        return result;
    }

    [Theory]
    [InlineData("Vantri", "bcad")]          // score, then fewer deaths, then as added
    [InlineData("VantriCamp", "dabc")]      // floors
    [InlineData("vantricamp", "bcad")]      // only the exact name
    [InlineData("VantriEscape", "abcd")]
    public void Order_of_players_follows_the_mode(string battleType, string order)
    {
        var result = Result(battleType,
            new() { uid = "a", score = 5, death = 2 },
            new() { uid = "b", score = 5, death = 1 },
            new() { uid = "c", score = 5, death = 1 },
            new() { uid = "d", score = 1, floor = 9 });

        // Under VantriCamp "d" leads with 9 floors despite its low score, and the others keep the
        // order of adding although "a" has more deaths.
        Assert.Equal(order, string.Concat(result.items!.Select(item => item.uid)));
        // Ranks count from 1 and follow the final order: in "bcad" the player "c" has rank 2.
        Assert.Equal(order.IndexOf('c') + 1, result.GetItem("c")?.rank);
    }

    /// <summary>Clients, the server and stored battles read these bytes.</summary>
    [Fact]
    public void Json_keeps_its_form()
    {
        var result = Result("VantriDouble", new BattleResult.Item
        {
            uid = "u1",
            name = "阿\"b\"\n🍭",
            group = 1,
            hero = 2,
            skin = 3,
            prop = 4,
            kill = 2,
            death = 1,
            score = 7,
            triple = 8,
            quadra = 9,
            penta = 10,
            god = 11,
        });
        result.version = "1.2";
        result.AddGroup(0, 3);
        result.AddGroup(1, 7);
        result.mvp = result.GetMvpItem()!.uid;
        // Rows are arrays without names, so the position of a cell is its meaning and must not
        // change. Group 1 was added last but stands first with its higher score. In the name only
        // quotes and the line break are escaped; other characters stay as they are.
        const string json = """{"version":"1.2","battleType":"VantriDouble","gameTime":300,"isDraw":0,"mvp":"u1","groups":[[1,7],[0,3]],"items":[["u1","阿\"b\"\n🍭",1,2,3,4,2,0,1,7,8,9,10,11,21474836480,0]]}""";

        Assert.Equal(json, result.ToJson());
        var read = BattleResult.Parse(json);
        Assert.Equal(result.GetItem(0), read.GetItem(0));
        // Group 0 is found by its number although it is at index 1; an index past the end gives
        // null.
        Assert.Equal(3, read.GetGroupByGroup(0)?.score);
        Assert.Null(read.GetGroupByIndex(2));
        Assert.Equal("""{"version":null,"battleType":null,"gameTime":0,"isDraw":0,"mvp":null,"groups":null,"items":null}""", new BattleResult().ToJson());
    }

    /// <summary>
    /// An equal value does not replace an earlier player, so "b" stays ahead of "c", and with no
    /// kills at all the first one added is chosen.
    /// </summary>
    [Fact]
    public void Best_player_is_the_first_with_the_highest_value()
    {
        Assert.Equal("b", Result("Vantri", new() { uid = "a" }, new() { uid = "b", kill = 1 }, new() { uid = "c", kill = 1 }).GetMvpItem()?.uid);
        Assert.Equal("a", Result("Vantri", new() { uid = "a" }, new() { uid = "b" }).GetMvpItem()?.uid);
        Assert.Null(new BattleResult().GetMvpItem());
    }

    [Fact]
    public void Foreign_result_with_odd_cells_is_readable()
    {
        // Cells of the wrong kind, such as text or 3.5 for a whole number, leave the default, and
        // so do missing cells. The last cell is still read as skin 2, and the rank comes from the
        // position in the list.
        var result = BattleResult.Parse("""{"items":[[null,5,"x",3.5,2],null,7],"groups":[[]]}""");
        Assert.Equal(new() { rank = 1, skin = 2 }, result.GetItem(0));
        Assert.Equal(new(0, 0), result.GetGroupByIndex(0));
    }
}
