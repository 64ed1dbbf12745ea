/*
 * Plays the same battle twice, each in a TestBattle of its own that is disposed before the next
 * begins, and compares the digest texts, so that a result depending on chance or leftovers shows.
 */
namespace Skarn.Sim.Tests;

public sealed class TestBattleTests
{
    [Fact]
    public void Sample_battle_runs_without_a_fault_and_alike_every_time()
    {
        var digests = Enumerable.Range(0, 2).Select(_ =>
        {
            using var battle = new TestBattle();
            battle.Do(0, new SimOperationMove { angle = 90, beginPos = Engine.GetPosition(battle.Player(0)) });
            battle.Run(1000);
            Assert.Empty(battle.TakeErrors());
            return battle.Digests;
        }).ToArray();

        Assert.Equal(21, digests[0].Count(character => character == '\n'));
        Assert.Equal(digests[0], digests[1]);
    }
}
