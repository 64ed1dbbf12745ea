/*
 * Checks how NPCs reward their killer, return and collide, with the sample wolf in a new
 * TestBattle per test. A test spawns wolves, kills them or sets attributes, lets simulated time
 * pass and then asks the engine what is left. Engine and managers are reached statically, so the
 * battle has to be created before anything is spawned or read.
 */
using static Skarn.Sim.Tests.SampleContent;

namespace Skarn.Sim.Tests;

public sealed class NpcTests
{
    static List<ObjectID> Wolves => Engine.GetObjectsByLogicType(LogicType.liveItem) ?? [];

    static ItemManager.liveItem WolfIn(ConfigManage config) => (ItemManager.liveItem)config.GetSpawnItem(Wolf)!;

    [Fact]
    public void Killed_npc_rewards_its_killer_and_returns()
    {
        // The wolf at 600 stays alive as a control: after 2950 ms it must be the only one, and by
        // 3950 ms a second must stand where the other fell.
        using var battle = new TestBattle();
        battle.Spawn(Wolf, 600, 0);
        var wolf = battle.Spawn(Wolf, 0, 0);
        battle.Kill(wolf, battle.Player(0));

        Assert.True(BufferManage.Instance.ExistsBuffer(battle.Player(0), Strength));
        Assert.Equal("0,0", battle.PlaceOf(Assert.Single(Engine.GetObjectsByLogicType(LogicType.bufferItem)!)));
        battle.Run(2950);
        var other = Assert.Single(Wolves);
        battle.Run(1000);
        Assert.Equal("0,0", battle.PlaceOf(Assert.Single(Wolves, wolf => wolf != other)));
    }

    [Fact]
    public void Ground_that_kills_an_npc_gets_no_reward()
    {
        using var battle = new TestBattle();
        // The killer is the scene object, which is no player; the check is that handling such a
        // killer logs no error.
        battle.Kill(battle.Spawn(Wolf, 0, 0), Module<BattleManage>().SimScene);
        Assert.Empty(battle.TakeErrors());
    }

    [Theory]
    [InlineData("BBJ", 3000, 2, 2)]
    [InlineData("BBJ", 3000, 1, 1)]     // no more than allowed
    [InlineData("BBJ", 0, 2, 0)]        // not at all
    [InlineData("DDZ", 3000, 2, 0)]     // this type keeps its places
    public void So_many_npcs_return(string npcType, int reliveCd, int maxAmount, int returned)
    {
        // Each write fetches the wolf's entry again, so this works only because GetSpawnItem hands
        // out the same object, and because it happens before the wolves are spawned.
        using var battle = new TestBattle(content: config => (WolfIn(config).npcType, WolfIn(config).reliveCd, WolfIn(config).MaxAmount) = (npcType, reliveCd, maxAmount));
        foreach (var wolf in new[] { battle.Spawn(Wolf, 0, 0), battle.Spawn(Wolf, 600, 0) }) battle.Kill(wolf, battle.Player(0));
        battle.Run(9000);
        Assert.Equal(returned, Wolves.Count);
        // Wolves that return must not share a place: with two back, two different positions are
        // expected.
        Assert.Equal(returned, Wolves.Select(battle.PlaceOf).Distinct().Count());
    }

    [Theory]
    [InlineData(Attr.hp, 300, true, true)]                  // nothing special: an enemy's way ends here
    [InlineData(Attr.canCollideByPlayer, false, false, true)]
    [InlineData(Attr.cantCollide, 1, false, false)]
    [InlineData(Attr.camp, 0, false, false)]                // a friend
    public void Npc_runs_into_living_enemies(string attrName, object value, bool stops, bool isNoticed)
    {
        using var battle = new TestBattle();
        var wolf = battle.Spawn(Wolf, 0, 0);
        battle.Place(battle.Player(0), 300, 0);
        battle.Listen(wolf, SimCommandID.collisionEnemy);
        Engine.SetAttr(wolf, attrName, value is int number ? number : (bool)value);

        // CheckCollide answers true when the way is free, hence the negation. With
        // canCollideByPlayer off the wolf passes through and collisionEnemy is still heard.
        Assert.Equal(!stops, Engine.CheckCollide(wolf, new(300, 0, 0), out _, out _));
        Assert.Equal(isNoticed, battle.TakeHeard().Length > 0);

        // A dead player neither blocks nor is noticed, whatever the row has set. TakeHeard has
        // emptied the list above, so only this second check could fill it.
        Engine.SetAttr(battle.Player(0), Attr.alive, false);
        Assert.True(Engine.CheckCollide(wolf, new(300, 0, 0), out _, out _));
        Assert.Empty(battle.TakeHeard());
    }
}
