namespace Skarn.Foundation;

/// <summary>
/// Hands byte records from any thread to one reader: all push to the front, the reader flips and reads the back without a lock.
/// It reads every record before the next flip, which drops what is left.
/// </summary>
public sealed class BinaryDblQueue
{
    readonly Lock mLocker = new();
    BinaryQueue mFrontQueue = new();
    BinaryQueue mBackQueue = new();

    public int maxCapacity
    {
        set
        {
            mFrontQueue.maxCapacity = value;
            mBackQueue.maxCapacity = value;
        }
    }

    /// <summary>Whether there is nothing to flip for. Read without the lock, so only a hint.</summary>
    public bool empty => mFrontQueue.empty;

    public bool push(byte[] data, int start, int len)
    {
        lock (mLocker) return mFrontQueue.push(data, start, len);
    }

    public void flip()
    {
        lock (mLocker)
        {
            (mFrontQueue, mBackQueue) = (mBackQueue, mFrontQueue);
            mFrontQueue.clear();
            if (mBackQueue.peekPosition != 0)
                throw new InvalidOperationException("flip failed, back queue peek position not equal zero, " + mBackQueue.peekPosition);
        }
    }

    public bool peek(out byte[] data, out int offset, out int len) => mBackQueue.peek(out data, out offset, out len);

    public void clear() => mBackQueue.clear();
}
