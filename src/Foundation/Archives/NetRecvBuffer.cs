namespace Skarn.Foundation;

/// <summary>Received bytes, from which whole frames are taken at the front. Never shrinks.</summary>
public sealed class NetRecvBuffer(int len, int maxLen) : NetBuffer(len, maxLen)
{
    public int length => mUsed;

    public void put(byte[] buf, int start, int len) => Append(buf.AsSpan(start, len));

    public void pop(int len)
    {
        CheckPop(len, mUsed);
        mData.AsSpan(len, mUsed - len).CopyTo(mData);
        mUsed -= len;
    }

    public void clear() => mUsed = 0;
}
