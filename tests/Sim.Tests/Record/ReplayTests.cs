/*
 * Plays the same random orders in two battles that differ in their main player, one from each
 * camp, and compares the digests. Anything computed from the main player that leaks into the
 * battle's state would make them differ.
 */
namespace Skarn.Sim.Tests;

public sealed class ReplayTests
{
    /// <summary>Two machines in one battle: each has a main player of its own.</summary>
    [Fact]
    public void Every_peer_computes_the_same_battle()
    {
        Assert.Equal(Play("p0"), Play("p3"));

        static string Play(string mainPlayerUid)
        {
            using var battle = new TestBattle(setUp: info => info.mainPlayerUid = mainPlayerUid);
            // The fixed seed gives both runs the same draws. Positions are read from the battle
            // itself, so a difference that has crept in is carried on into later orders.
            var random = new Random(5);
            for (var i = 0; i < 100; i++)
            {
                for (var player = 0; player < 4; player++)
                {
                    var position = Engine.GetPosition(battle.Player(player));
                    var button = random.Next(2, 6);
                    battle.Do(player, random.Next(5) switch
                    {
                        0 => new SimOperationStopMove { stopPos = position },
                        1 => new SimOperationUseSkillBegin { skillPos = button, angle = random.Next(360) },
                        2 => new SimOperationUseSkillEnd { skillPos = button, dir = new(random.Next(-500, 500), 0, random.Next(-500, 500)) },
                        _ => new SimOperationMove { angle = random.Next(360), beginPos = position },
                    });
                }
                battle.Run(100);
            }
            return battle.Digests;
        }
    }
}
