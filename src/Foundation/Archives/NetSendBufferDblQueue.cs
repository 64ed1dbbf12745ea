namespace Skarn.Foundation;

/// <summary>Outgoing bytes of a connection: any thread fills the front, the network thread alone drains the back.</summary>
public sealed class NetSendBufferDblQueue(int len, int maxLen, bool autoShrink)
{
    readonly Lock mLocker = new();
    NetSendBuffer mFrontBuffer = new(len, maxLen, autoShrink);
    NetSendBuffer mBackBuffer = new(len, maxLen, autoShrink);

    public void put(byte[] buf, int len)
    {
        lock (mLocker) mFrontBuffer.put(buf, len);
    }

    public bool frontEmpty
    {
        get
        {
            lock (mLocker) return mFrontBuffer.length == 0;
        }
    }

    /// <summary>Swaps the buffers. What the back had not sent yet is dropped.</summary>
    public void flip()
    {
        lock (mLocker)
        {
            (mFrontBuffer, mBackBuffer) = (mBackBuffer, mFrontBuffer);
            mFrontBuffer.clear();
        }
    }

    public byte[] backData => mBackBuffer.data;

    public int backStart => mBackBuffer.start;

    public int backLength => mBackBuffer.length;

    public void backPop(int len) => mBackBuffer.pop(len);

    public void clearBack() => mBackBuffer.clear();
}
