using System.Buffers.Binary;

namespace Skarn.Foundation;

/// <summary>Byte records one after the other, each behind its 4-byte little-endian length, read in place.</summary>
public sealed class BinaryQueue
{
    const int mMinCapacity = 1024;

    byte[] mData = [];
    int mUsed;
    int mPeekPosition;
    int mMaxCapacity = 0x100000;

    public byte[] data => mData;

    public int size => mUsed;

    public bool empty => mUsed == 0;

    public int peekPosition => mPeekPosition;

    public int maxCapacity { set => mMaxCapacity = value; }

    /// <summary>False, with nothing stored, when the queue is full or there are no such bytes.</summary>
    public bool push(byte[] data, int start, int len)
    {
        if (start < 0 || len < 0 || len > data.Length - start) return false;
        if (!GrowingBuffer.TryGrow(ref mData, mUsed, 4L + len, mMinCapacity, mMaxCapacity)) return false;
        BinaryPrimitives.WriteInt32LittleEndian(mData.AsSpan(mUsed), len);
        data.AsSpan(start, len).CopyTo(mData.AsSpan(mUsed + 4));
        mUsed += 4 + len;
        return true;
    }

    /// <summary>Steps to the next record; false when all have been read.</summary>
    public bool peek(out byte[] data, out int offset, out int len)
    {
        data = mData;
        offset = len = 0;
        if (mPeekPosition >= mUsed) return false;
        len = BinaryPrimitives.ReadInt32LittleEndian(mData.AsSpan(mPeekPosition));
        offset = mPeekPosition + 4;
        mPeekPosition = offset + len;
        return true;
    }

    public void clear()
    {
        if (mUsed < mData.Length / 2) GrowingBuffer.Halve(ref mData, mMinCapacity);
        mUsed = 0;
        mPeekPosition = 0;
    }
}
