/*
 * Checks how sugars are laid out on their points, picked up and replaced. The configuration says
 * how many lie there at the start and when more come; Lying reads the scene's record, which has
 * one row for each sugar present. A sugar goes to a living player in a neighbouring cell, whether
 * the player arrives or the sugar does, but not to one in the sugar's own cell. Most tests use
 * Points, whose late refresh time keeps new sugars from disturbing the counts.
 */
namespace Skarn.Sim.Tests;

public sealed class SugarTests
{
    /// <summary>Points in a row at z 700, two cells apart; nothing comes back.</summary>
    static SimSugarConfig Points(int count, int begin)
    {
        // The limit of 100 is out of reach for these few points, so it plays no part unless a test
        // lowers it.
        var sugars = new SimSugarConfig { propItemBeginCount = begin, propItemBeginRefreshTime = 100000, propItemRefreshLimit = 100 };
        for (var i = 0; i < count; i++) sugars.items.Add(new() { index = i, x = -1900 + 400 * i, z = 700 });
        return sugars;
    }

    static string[] Lying(TestBattle battle) => battle.Rows(battle.Scene, Rec.sugarRec);

    [Fact]
    public void Sugars_lie_there_from_the_start_and_come_back_up_to_their_limit()
    {
        using var battle = new TestBattle();
        var first = Lying(battle);
        Assert.Equal(3, first.Length);
        // The rows come sorted, so their order does not depend on which points were drawn.
        Assert.Equal(first.Order(), first);

        // One frame short of the first refresh. The next frame brings two sugars, and later ones
        // add nothing beyond 5.
        battle.Run(10950);
        Assert.Equal(3, Lying(battle).Length);
        battle.Run();
        Assert.Equal(5, Lying(battle).Length);
        battle.Run(3000);
        Assert.Equal(5, Lying(battle).Length);
    }

    /// <summary>A score of 7 with 33 % more.</summary>
    [Theory]
    [InlineData(0, true, 9)]
    [InlineData(1, true, 9)]
    [InlineData(1, false, 0)]
    public void Living_player_takes_the_sugar_beside_its_cell(int index, bool alive, int exp)
    {
        using var battle = new TestBattle(content: config =>
        {
            config.SetSugarConfig(Points(1, begin: 1));
            // The same score for every kind makes the result independent of the kind drawn: 7 *
            // 1.33 is 9.31, cut to 9.
            config.SetPropItemScores(7, 7, 7);
        });
        var player = battle.Player(index);
        Engine.SetAttr(player, Attr.exAddExpMul, 33);
        Engine.SetAttr(player, Attr.alive, alive);
        // Empties what was sent so far, so that only the pickup is compared below.
        battle.TakeSent();

        battle.Place(player, -1900, 700);
        Assert.Single(Lying(battle));       // not from the sugar's own cell

        // This cell touches the sugar's at a corner, which is enough for a living player; a dead
        // one leaves it there.
        battle.Place(player, -1700, 900);
        Assert.Equal(exp, Engine.GetInt(player, Attr.playerExp));
        Assert.Equal(alive ? 0 : 1, Lying(battle).Length);
        // The effect is sent for the main player alone, though the other one gains just as much.
        string[] seen = player == Engine.mainPlayer ? [$"posFlyToTargetEffect -1900,700,{player},pick_normalball"] : [];
        Assert.Equal(seen, battle.TakeSent(SimCustomID.posFlyToTargetEffect));

        // Beside the point again, but a sugar that was taken cannot be taken twice.
        battle.Place(player, -1700, 700);
        Assert.Equal(exp, Engine.GetInt(player, Attr.playerExp));
    }

    /// <summary>Objects that leave the scene are told a cell that borders on the first.</summary>
    [Fact]
    public void Leaving_player_takes_no_sugar_along()
    {
        // The corner of the scene is the first cell, so the cell told on leaving is a neighbour of
        // this sugar's.
        var sugars = Points(1, begin: 1);
        (sugars.items[0].x, sugars.items[0].z) = (-1900, -1900);
        using var battle = new TestBattle(content: config => config.SetSugarConfig(sugars));
        Engine.DeststroySimObject(battle.Player(0));
        Assert.Single(Lying(battle));
    }

    [Fact]
    public void New_sugar_goes_to_a_player_who_stands_beside_it()
    {
        var sugars = Points(1, begin: 0);
        (sugars.propItemBeginRefreshTime, sugars.propItemRefreshTime, sugars.propItemRefreshCount, sugars.propItemRefreshMaxCount) = (100, 100, 1, 1);
        using var battle = new TestBattle(content: config => config.SetSugarConfig(sugars));
        battle.Place(battle.Player(0), -1900, 700);
        battle.Place(battle.Player(1), -1700, 700);

        // The first sugar comes at 100 ms. Neither player moves, so the sugar's arrival must
        // itself start the search for a taker.
        battle.Run(200);

        Assert.Equal(0, Engine.GetInt(battle.Player(0), Attr.propItem));
        Assert.NotEqual(0, Engine.GetInt(battle.Player(1), Attr.propItem));
        Assert.Empty(Lying(battle));
    }

    [Fact]
    public void After_enough_rare_sugars_all_are_of_the_first_kind()
    {
        var sugars = Points(10, begin: 10);
        (sugars.propItemRefreshLimit, sugars.propItemRefreshLimitConfigName) = (1, PropItemManager.PROP_ITEM_2);
        // All ten points are filled at the start, and a single sugar of the second kind uses up
        // the limit.
        using var battle = new TestBattle(content: config => config.SetSugarConfig(sugars));

        var kinds = Lying(battle).Select(row => row.Split(',')[1]).ToList();
        var rare = kinds.IndexOf(PropItemManager.PROP_ITEM_2);
        // IndexOf gives -1 when no rare one was drawn, which fails here. 7 as the highest place
        // leaves at least two sugars behind it for the check that follows.
        Assert.InRange(rare, 0, 7);
        Assert.All(kinds[(rare + 1)..], kind => Assert.Equal(PropItemManager.PROP_ITEM_1, kind));
    }

    [Fact]
    public void Wrong_points_are_left_out_and_their_times_leave_errors()
    {
        var sugars = Points(5, begin: 5);
        sugars.items[1].index = 3;
        sugars.items[2].x = 9999;
        sugars.propItemBeginRefreshTime = 0;
        using var battle = new TestBattle(content: config => config.SetSugarConfig(sugars));
        // Five are wanted, but only three points are usable: index 3 is given twice and listed
        // once, and the third point lies outside the scene. The refresh time of 0 leaves an error
        // but does not stop the sugars of the start.
        Assert.Equal(["0", "3", "4"], Lying(battle).Select(row => row.Split(',')[0]));
        Assert.Contains("error HBBeginAutoCreate 时间错误！", battle.TakeErrors());
    }

    [Fact]
    public void Scene_needs_no_sugars()
    {
        using var battle = new TestBattle(content: config => config.SetSugarConfig(null));
        // Without a configuration the battle still starts and reports exactly these two errors.
        Assert.Equal(["error sugarConfig is null", "error no msugars"], battle.TakeErrors());
    }
}
