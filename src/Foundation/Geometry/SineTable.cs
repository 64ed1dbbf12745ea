namespace Skarn.Foundation;

/// <summary>
/// Built with whole numbers only: the sine of the standard library may differ in its last bit between systems,
/// and with it the battles of two peers.
/// </summary>
static class SineTable
{
    public static readonly long[] Entries = Build();

    static long[] Build()
    {
        // With d = pi/2 / 205886, the step from one entry to the next:
        const long Curvature = 1152937364935623742;                        // 2 - 2 cos(d), with 94 fraction bits
        var slope = new Int128(upper: 32768, lower: 4157671329853891168); // sin(d), with 96 fraction bits
        Int128 sine = 0;

        var entries = new long[Fix64.LUT_SIZE];
        for (var i = 0; i < entries.Length; i++)
        {
            // Truncated to 32 bits, but from 53 significant ones: the last entry is exactly 1.
            entries[i] = (long)((sine + (1L << 42)) >> 64);
            sine += slope;
            slope -= ((sine >> 32) * Curvature) >> 62;
        }
        return entries;
    }
}
