namespace Skarn.Foundation;

/// <summary>Bytes to be sent. Filled first, then drained: once sending has begun it takes no more.</summary>
public sealed class NetSendBuffer(int len, int maxLen, bool autoShrink) : NetBuffer(len, maxLen)
{
    int mStart;

    public int start => mStart;

    public int length => mUsed - mStart;

    public void put(byte[] buf, int len)
    {
        if (mStart != 0) throw new InvalidOperationException("put failed, not front buffer");
        Append(buf.AsSpan(0, len));
    }

    public void pop(int len)
    {
        CheckPop(len, length);
        mStart += len;
        if (mStart != mUsed) return;
        mUsed = 0;
        clear();
    }

    public void clear()
    {
        if (autoShrink && mUsed < mData.Length / 2) GrowingBuffer.Halve(ref mData, mMinCapacity);
        mStart = 0;
        mUsed = 0;
    }
}
