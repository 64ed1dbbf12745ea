namespace Skarn.Sim.Tests;

public sealed class DeterminismTests
{
    const int Seed = 7;
    const int Frames = 1200;

    /// <summary>
    /// The digest of the whole log is written down, so that other builds and machines are held to the same bits.
    /// Change it only together with the rules of the engine: recorded battles part from then on.
    /// </summary>
    [Fact]
    public void Battle_runs_alike_every_time_on_every_machine()
    {
        var first = ScriptedBattle.Play(Seed, Frames);
        for (var seed = 100; seed < 150; seed++) ScriptedBattle.Play(seed, 100);
        var second = ScriptedBattle.Play(Seed, Frames);

        Assert.Equal(Frames, first.Digests.Count(character => character == '\n'));
        Assert.Equal(first.Digests, second.Digests);
        Assert.Equal(first.Messages, second.Messages);
        Assert.Equal("8234E83AA516AAF3E39BEC9421806977", Common.GetMD5String(first.Digests));
    }
}
