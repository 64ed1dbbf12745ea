/*
 * Pins the numbers that the engine's Range gives for a seed. Draw takes five in a row and joins
 * them, so a changed algorithm or an extra draw shows as another string.
 */
namespace Skarn.Sim.Tests;

public sealed class RandomTests : IDisposable
{
    readonly TestEngine _battle = new();

    public void Dispose() => _battle.Dispose();

    /// <summary>Recorded battles rest on these numbers.</summary>
    [Theory]
    [InlineData(null, 0, 100, "81 99 64 78 32")]
    [InlineData(2100, 0, 100, "81 99 64 78 32")]
    [InlineData(0, 0, 100, "72 81 76 55 20")]
    [InlineData(0, 7, 7, "7 7 7 7 7")]
    [InlineData(0, -2147483648, 2147483647, "-1559595548 1649316165 442452828 -1945678310 2099272108")]     // two draws for each
    public void Seed_gives_its_numbers(int? seed, int from, int to, string numbers)
    {
        // Without SetSeed the engine draws the same numbers as with seed 2100.
        if (seed != null) _battle.Engine.SetSeed(seed.Value);

        Assert.Equal(numbers, Draw(from, to));
    }

    [Theory]
    [InlineData(5, -5)]
    [InlineData(int.MaxValue, int.MinValue)]
    public void Sign_of_the_seed_does_not_count(int seed, int other)
    {
        _battle.Engine.SetSeed(seed);
        var numbers = Draw(0, 1000000);
        // Seeding again restarts the sequence, so both draws begin at their first number.
        _battle.Engine.SetSeed(other);

        Assert.Equal(numbers, Draw(0, 1000000));
    }

    [Fact]
    public void Reversed_range_fails_and_draws_nothing()
    {
        Assert.Throws<ArgumentOutOfRangeException>(() => _battle.Engine.Range(3, 2));

        // These are the first five numbers of an unseeded engine, so the failed call used none up.
        Assert.Equal("81 99 64 78 32", Draw(0, 100));
    }

    string Draw(int from, int to) => string.Join(' ', Enumerable.Range(0, 5).Select(_ => _battle.Engine.Range(from, to)));
}
