namespace Skarn.Sim;

/// <summary>Knuth's subtractive generator: every peer draws the same numbers from the same seed.</summary>
sealed class SimRandom
{
    readonly int[] S = new int[56];     // S[0] is never used
    int inext;
    int inextp = 21;

    public SimRandom(int seed)
    {
        var mj = 161803398 - (seed == int.MinValue ? int.MaxValue : Math.Abs(seed));
        var mk = 1;
        S[55] = mj;
        for (var i = 1; i <= 54; i++)
        {
            var ii = 21 * i % 55;
            S[ii] = mk;
            mk = Positive(mj - mk);
            mj = S[ii];
        }
        for (var round = 0; round < 4; round++)
        {
            for (var i = 1; i <= 55; i++) S[i] = Positive(S[i] - S[1 + (i + 30) % 55]);
        }
    }

    static int Positive(int value) => value < 0 ? value + int.MaxValue : value;

    int Next()
    {
        inext = inext == 55 ? 1 : inext + 1;
        inextp = inextp == 55 ? 1 : inextp + 1;
        var value = S[inext] - S[inextp];
        if (value == int.MaxValue) value--;
        return S[inext] = Positive(value);
    }

#pragma warning disable SK0001 // Single products, sums and quotients of doubles round alike on every machine, and the numbers of recorded battles were drawn so.
    /// <summary>From <paramref name="a"/> to below <paramref name="b"/>. Draws also when there is no choice.</summary>
    public int Range(int a, int b)
    {
        ArgumentOutOfRangeException.ThrowIfGreaterThan(a, b);
        var range = (long)b - a;
        if (range <= int.MaxValue) return (int)(Next() * 4.656612875245797e-10 * range) + a;

        var value = Next();
        if (Next() % 2 == 0) value = -value;
        return (int)((long)((value + 2147483646.0) / 4294967293.0 * range) + a);
    }
#pragma warning restore SK0001
}
