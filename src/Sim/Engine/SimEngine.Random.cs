namespace Skarn.Sim;

/// <summary>The random numbers, the same on every peer as long as all draw in the same order.</summary>
sealed partial class SimEngine
{
    public override void SetSeed(int seed) => throw new NotImplementedException();

    public override int Range(int a, int b) => throw new NotImplementedException();
}
