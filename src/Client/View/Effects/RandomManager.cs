namespace Skarn.Client;

/// <summary>Chance for effects that are the same in every run.</summary>
public static class RandomManager
{
    static readonly Random seedRand = new(2100);

    /// <summary>In steps of a thousandth, below b.</summary>
    public static float Range(float a, float b) => seedRand.Next((int)(a * 1000), (int)(b * 1000)) / 1000f;

    public static int Range(int a, int b) => seedRand.Next(a, b);
}
