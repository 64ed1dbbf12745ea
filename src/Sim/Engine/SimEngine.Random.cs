namespace Skarn.Sim;

/// <summary>The random numbers of the battle: every peer gets the same as long as all draw in the same order.</summary>
sealed partial class SimEngine
{
    SimRandom mRandomSeed = new(2100);

    public override void SetSeed(int seed) => mRandomSeed = new(seed);

    public override int Range(int a, int b) => mRandomSeed.Range(a, b);
}
