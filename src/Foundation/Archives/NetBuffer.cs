/*
 * Holds the array, the count of used bytes and the limits that the receiving and sending buffers
 * share. They add bytes through Append and check removals with CheckPop.
 */
namespace Skarn.Foundation;

/// <summary>The growing byte buffer under both directions of a connection.</summary>
public abstract class NetBuffer
{
    protected readonly int mMinCapacity;
    protected byte[] mData;
    protected int mUsed;
    readonly int mMaxCapacity;

    protected NetBuffer(int len, int maxLen)
    {
        // Growth works by doubling, and a capacity of 0 would double to 0 forever.
        ArgumentOutOfRangeException.ThrowIfLessThan(len, 1);
        mData = new byte[len];
        mMinCapacity = len;
        mMaxCapacity = maxLen;
    }

    public byte[] data => mData;

    protected void Append(ReadOnlySpan<byte> bytes)
    {
        if (!GrowingBuffer.TryGrow(ref mData, mUsed, bytes.Length, mMinCapacity, mMaxCapacity))
            throw new InvalidOperationException("put failed, out range");
        // Take the span only after TryGrow, which may have put a new array into mData.
        bytes.CopyTo(mData.AsSpan(mUsed));
        mUsed += bytes.Length;
    }

    protected static void CheckPop(int len, int held)
    {
        if (len < 0 || len > held) throw new InvalidOperationException("pop failed, len too large");
    }
}
