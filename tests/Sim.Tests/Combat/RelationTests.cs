/*
 * Checks who counts as friend or enemy, who can see whom, and two helpers of Util: the shuffle and
 * the sending of effects. The tests set attributes such as camp, invisible and grassId on players
 * of a fresh battle and then ask the static checks directly, so no time has to pass. Player 1
 * serves as the friend of player 0, and player 2 as the enemy.
 */
namespace Skarn.Sim.Tests;

public sealed class RelationTests
{
    /// <summary>By target: the relations in which it stands to player 0.</summary>
    [Theory]
    [InlineData("self", "Self SelfAndFriend All SelfAndEnemy")]
    [InlineData("friend", "SelfAndFriend OnlyFriend All")]
    [InlineData("enemy", "Enemy All SelfAndEnemy")]
    [InlineData("without camp", "Enemy All SelfAndEnemy")]
    [InlineData("gone", "")]
    public void Camps_decide_who_is_whose_friend(string target, string relations)
    {
        using var battle = new TestBattle();
        if (target == "without camp")
        {
            // Both get the same camp of -1 and are enemies all the same: equal camps make friends
            // only if they are real camps.
            Engine.SetAttr(battle.Player(0), Attr.camp, -1);
            Engine.SetAttr(battle.Player(1), Attr.camp, -1);
        }
        // The id (5, 99) belongs to no object. Both "friend" and "without camp" fall through to
        // player 1, and only the camps set above tell them apart.
        var targetId = target switch
        {
            "self" => battle.Player(0),
            "enemy" => battle.Player(2),
            "gone" => new(5, 99),
            _ => battle.Player(1),
        };

        Assert.Equal(relations, Relations(battle.Player(0), targetId));
        // A missing source passes each relation, even Unknown and even towards a missing target,
        // whereas a missing target seen from player 0 passes none.
        Assert.Equal("Self SelfAndFriend OnlyFriend Enemy All SelfAndEnemy Unknown", Relations(new(5, 99), targetId));
    }

    /// <summary>
    /// Enum.GetValues sorts by the numeric value, so the expected strings follow the values of
    /// RelationType. A new member that passes must be added to them.
    /// </summary>
    static string Relations(ObjectID source, ObjectID target) =>
        string.Join(' ', Enum.GetValues<RelationType>().Where(relation => RelationManager.Check(source, target, relation)));

    [Theory]
    [InlineData(2, 0, 0, -1, -1, true)]
    [InlineData(2, 1, 0, -1, -1, false)]
    [InlineData(2, 1, 1, -1, -1, true)]     // cannot hide
    [InlineData(1, 1, 0, 3, -1, true)]      // a friend
    [InlineData(2, 0, 0, 3, 3, true)]       // in the same grass
    [InlineData(2, 0, 0, 3, 2, false)]
    [InlineData(2, 0, 0, 3, -1, false)]
    public void Enemies_hide_invisible_or_in_grass(int player, int invisible, int cantInvisible, int grass, int ownGrass, bool seen)
    {
        using var battle = new TestBattle();
        Engine.SetAttr(battle.Player(player), Attr.invisible, invisible);
        Engine.SetAttr(battle.Player(player), Attr.cantInvisible, cantInvisible);
        Engine.SetAttr(battle.Player(player), Attr.grassId, grass);
        Engine.SetAttr(battle.Player(0), Attr.grassId, ownGrass);

        // Player 0 is the one who looks. A grassId of -1 means no grass, so an enemy in grass 3 is
        // seen from grass 3, but not from grass 2 or from outside.
        Assert.Equal(seen, Util.ACanSeeB(battle.Player(0), battle.Player(player)));
    }

    /// <summary>All peers draw alike: as many numbers as there are entries, each from the whole list.</summary>
    [Fact]
    public void Shuffle_draws_once_for_each_entry()
    {
        using var battle = new TestBattle();
        Engine.SetSeed(7);
        var list = new List<int> { 0, 1, 2, 3, 4 };
        Util.Shuffle(list);
        // This draw shows where the random sequence stands after the shuffle. One draw too many or
        // too few would shift it, and with it all later random results of a peer.
        var next = Engine.Range(0, 1000);

        Engine.SetSeed(7);
        int[] expected = [0, 1, 2, 3, 4];
        for (var i = 0; i < 5; i++)
        {
            // The partner comes from all five entries, not just from those still to be visited.
            // Narrowing the range would give another order for the same seed.
            var j = Engine.Range(0, 5);
            (expected[i], expected[j]) = (expected[j], expected[i]);
        }
        Assert.Equal(expected, list);
        Assert.Equal(next, Engine.Range(0, 1000));
    }

    [Fact]
    public void Effects_without_a_name_are_not_sent()
    {
        using var battle = new TestBattle();
        var item = Engine.CreateSimObject(LogicType.bufferItem, item => Engine.SetAttr(item, Attr.pickEffect, "sparks"));
        // Clears what creating the item may have sent, so that the list below holds only the
        // effects.
        battle.TakeSent();

        // Of these three keys only one leads to a message, so "Pick" and "pick" are not the same
        // key.
        foreach (var key in new[] { "born", "Pick", "pick" }) Util.PlayItemEffect(item, key);
        Util.PlayEffect(item, "");
        Util.PlayEffectPos(item, "boom", new(1, 2, 3));
        Util.PlayFlyEffect(item, "fly", "sub", 1, "two");

        Assert.Equal([$"itemEffect {item},sparks", $"playEffect {item},boom,1,2,3", $"flyEffect {item},fly,sub,1,two"], battle.TakeSent());
    }
}
