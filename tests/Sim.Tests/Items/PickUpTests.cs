/*
 * Checks what happens when players reach items: instant and timed picking, the rewards, and items
 * that come back or act by camp. Players are put on or beside an item with Place, but nothing is
 * picked until Run lets time pass; Run without a number is one step of 50 ms. Results are read
 * from buffers, attributes and records, or from the messages collected by TakeSent and TakeHeard,
 * which hand over what has gathered and start afresh.
 */
using static Skarn.Sim.Tests.SampleContent;

namespace Skarn.Sim.Tests;

public sealed class PickUpTests
{
    static bool Has(ObjectID player, string buffer) => BufferManage.Instance.ExistsBuffer(player, buffer);

    /// <summary>
    /// The result is -1 while the player holds no item skill, which the tests below use as the sign
    /// for not having picked a book.
    /// </summary>
    static int ItemSkill(ObjectID player) => SkillManager.Instance.GetSkillID(player, (int)RoleSkillConfig.UIBulletID.skillItem);

    [Fact]
    public void Who_reaches_an_item_takes_it_if_he_lives()
    {
        using var battle = new TestBattle();
        var (item, player) = (battle.Spawn(Tonic, 0, 0), battle.Player(0));
        battle.Listen(player, SimCommandID.pickupItem);
        // The dead player lies right on the item for a whole step, so the item's survival shows
        // that being alive is required and not just being near.
        Engine.SetAttr(battle.Player(1), Attr.alive, false);
        battle.Place(battle.Player(1), 0, 0);
        battle.Run();
        Assert.True(Engine.ExistsSimObject(item));
        // Drops the messages sent so far, so that the last check sees just those caused by the
        // pick.
        battle.TakeSent();

        battle.Place(player, 50, 0);
        battle.Run();
        Assert.True(Has(player, Strength));
        Assert.False(Engine.ExistsSimObject(item));
        Assert.Equal([$"pickupItem,{player},item:{item}"], battle.TakeHeard());
        Assert.Equal([$"itemEffect {item},pick", $"pickUpFlowText {player},{item}"], battle.TakeSent(SimCustomID.itemEffect, SimCustomID.pickUpFlowText));
    }

    /// <summary>
    /// The ball is worth 20, changed by the bonus in percent: 20 * (100 + 50) / 100 = 30, and -100
    /// leaves nothing.
    /// </summary>
    [Theory]
    [InlineData(0, 20)]
    [InlineData(50, 30)]
    [InlineData(-100, 0)]
    public void Prop_ball_is_worth_experience(int bonus, int experience)
    {
        using var battle = new TestBattle();
        Engine.SetAttr(battle.Player(0), Attr.exAddExpMul, bonus);
        // The player is not moved here, so the ball has to lie within reach of the place where
        // player 0 starts.
        battle.Spawn(PropItemManager.PROP_ITEM_3, -1000, -300);
        battle.Run();
        Assert.Equal(experience, Engine.GetInt(battle.Player(0), Attr.propItem));
    }

    [Fact]
    public void First_to_finish_gets_the_item()
    {
        using var battle = new TestBattle();
        var (first, second, book) = (battle.Player(0), battle.Player(2), battle.Spawn(Book, 0, 0));
        // Marks the second player as a bot, because the wait is checked through cantMove below.
        Engine.SetAttr(second, Attr.ai, true);
        battle.Place(first, -60, 0);
        // The first player gets a lead of 500 ms. At 2000 ms the book is still there, at 2150 ms
        // it is gone, when the second player has spent only 1650 ms on it.
        battle.Run(500);
        battle.Place(second, 60, 0);
        battle.Run(1500);
        Assert.True(Engine.ExistsSimObject(book));
        Assert.Equal(1, Engine.GetInt(second, Attr.cantMove));      // bots wait

        battle.TakeSent();
        battle.Run(150);
        Assert.False(Engine.ExistsSimObject(book));
        Assert.Equal((Config.GetSkillIdByName(Boomerang), -1), (ItemSkill(first), ItemSkill(second)));
        Assert.Equal(0, Engine.GetInt(second, Attr.cantMove));
        // The loser is told that its progress is broken off, and its cantMove is released, or the
        // bot would stay rooted.
        Assert.Equal([$"sendSingleMessage {second},String,breakReadProgress,{book}"], battle.TakeSent(SimCustomID.sendSingleMessage));
    }

    [Fact]
    public void Who_leaves_begins_anew()
    {
        using var battle = new TestBattle();
        battle.Spawn(Book, 0, 0);
        // Two stays of 1900 ms would be more than enough if they were added up. The 100 ms away
        // must reset the progress, so the skill comes only during the 250 ms after the second
        // stay.
        foreach (var (x, time) in new[] { (0, 1900), (500, 100), (0, 1900) })
        {
            battle.Place(battle.Player(0), x, 0);
            battle.Run(time);
        }
        Assert.Equal(-1, ItemSkill(battle.Player(0)));
        battle.Run(250);
        Assert.NotEqual(-1, ItemSkill(battle.Player(0)));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]     // its time is over, say
    public void Pick_ends_with_the_player_or_the_item(bool playerDies)
    {
        using var battle = new TestBattle();
        var (player, item) = (battle.Player(0), battle.Spawn(Book, 0, 0));
        Engine.SetAttr(player, Attr.ai, true);
        battle.Place(player, 0, 0);
        battle.Run(500);
        // The running pick is one row in the player's pickFlowRec; it must be there before the
        // interruption, or the empty record below would prove nothing.
        Assert.Single(battle.Rows(player, Rec.pickFlowRec));

        if (playerDies) battle.Kill(player, battle.Player(2));
        else Engine.DeststroySimObject(item);
        // Both endings have to remove the row and release the player, though in one case the item
        // is still there and in the other the player still lives.
        battle.Run(100);
        Assert.Empty(battle.Rows(player, Rec.pickFlowRec));
        Assert.Equal(0, Engine.GetInt(player, Attr.cantMove));
    }

    [Theory]
    [InlineData(Spring, 0)]
    [InlineData(Flag, 1100)]
    public void Picked_item_comes_back(string configName, int pickTime)
    {
        using var battle = new TestBattle();
        var (player, item) = (battle.Player(0), battle.Spawn(configName, 0, 0));
        battle.Place(player, 0, 0);
        // One more step than the pick time: the spring is taken within 50 ms, the flag within 1150
        // ms.
        battle.Run(pickTime + 50);
        Assert.True(Has(player, Shield));
        Assert.False(Engine.ExistsSimObject(item));

        // The player has to step away, or it would take the item again on its return. That return
        // falls between 2900 and 4000 ms after this move.
        battle.Place(player, 500, 0);
        battle.Run(2900);
        Assert.Empty(Engine.GetObjectsByLogicType(LogicType.reGenerateItem)!);
        battle.Run(1100);
        Assert.Equal("0,0", battle.PlaceOf(Assert.Single(Engine.GetObjectsByLogicType(LogicType.reGenerateItem)!)));
    }

    [Fact]
    public void Shrine_blesses_its_own_camp_while_inside()
    {
        using var battle = new TestBattle();
        battle.Spawn(Shrine, 0, 0);
        var (friend, enemy) = (battle.Player(0), battle.Player(2));
        // Friend and enemy stand equally far from the shrine, so only the camp can make the
        // difference.
        battle.Place(friend, -50, 0);
        battle.Place(enemy, 50, 0);
        battle.Run();
        Assert.Equal((true, false), (Has(friend, Calm), Has(enemy, Calm)));

        battle.Place(friend, -500, 0);
        battle.Place(enemy, 500, 0);
        battle.Run();
        // Leaving swaps Calm for Embers, and only for the one who had been blessed; the enemy gets
        // nothing on its way out either.
        Assert.Equal((false, true, false), (Has(friend, Calm), Has(friend, Embers), Has(enemy, Embers)));
    }

    [Theory]
    [InlineData(0, 2, 12)]      // robbed at once: two floors and their score as well
    [InlineData(2, 0, 10)]      // cleared by its own camp
    public void Camp_drop_is_worth_score_and_to_enemies_floors(int playerIndex, int floors, int score)
    {
        using var battle = new TestBattle();
        var player = battle.Player(playerIndex);
        // Start values are kept because the checks compare gains, not totals.
        var (floorsBefore, scoreBefore) = (Engine.GetInt(player, Attr.floorOccupyCount), Engine.GetInt(player, Attr.score));
        var drop = battle.Spawn(CampDrop, 0, 0);
        // Camp 1 makes player 0 an enemy and player 2 a friend of the drop. It must be set before
        // the first step, in which an enemy already takes it.
        Engine.SetAttr(drop, Attr.camp, 1);
        battle.Place(player, 0, 0);
        battle.Run();
        // Rows without floors are the friend's, who needs time: the drop outlasts the first step
        // and is gone 1100 ms later. The enemy's score of 12 is 10 for the drop plus 1 for each of
        // two floors.
        Assert.Equal(floors == 0, Engine.ExistsSimObject(drop));

        battle.Run(1100);
        Assert.False(Engine.ExistsSimObject(drop));
        Assert.Equal((floors, score), (Engine.GetInt(player, Attr.floorOccupyCount) - floorsBefore, Engine.GetInt(player, Attr.score) - scoreBefore));
    }
}
