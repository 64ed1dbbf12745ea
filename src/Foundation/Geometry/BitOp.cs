using System.Numerics;

namespace Skarn.Foundation;

public static class BitOp
{
    /// <summary>The number of set bits; 0 for negative masks.</summary>
    public static int calValueTotalOne(int x) => x > 0 ? BitOperations.PopCount((uint)x) : 0;
}
