/*
 * Plays a scripted battle twice with one seed and fifty short ones with other seeds in between, so
 * that shared state left over from an earlier battle shows up as a different digest or message.
 */
namespace Skarn.Sim.Tests;

public sealed class DeterminismTests
{
    const int Seed = 7;
    const int Frames = 1200;

    /// <summary>Other builds and machines are held to the same bits.</summary>
    [Fact]
    public void Battle_runs_alike_every_time_on_every_machine()
    {
        var first = ScriptedBattle.Play(Seed, Frames);
        for (var seed = 100; seed < 150; seed++) ScriptedBattle.Play(seed, 100);
        var second = ScriptedBattle.Play(Seed, Frames);

        // One line a frame: two runs that stopped early in the same way would pass the comparison
        // below, but not this.
        Assert.Equal(Frames, first.Digests.Count(character => character == '\n'));
        Assert.Equal(first.Digests, second.Digests);
        Assert.Equal(first.Messages, second.Messages);
        SealedBattles.Check("Scripted", first.Digests);
    }
}
