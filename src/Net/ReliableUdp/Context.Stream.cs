namespace Skarn.Net.ReliableUdp;

/// <summary>The stream of bytes that a connected context carries.</summary>
public sealed partial class Context
{
    /// <summary>
    /// In segments, and fixed. A game sends little but must not wait for it, as it would for a window that closes after each loss: at 5 %
    /// the slowest hundredth of its messages would take 147 ms instead of 90. A window of 64 floods a narrow link with repetitions.
    /// </summary>
    const int SendWindow = 12;

    const int ReceiveWindow = 512;

    /// <summary>A server keeps this for anybody who leaves a gap at the beginning.</summary>
    const int AcceptorWindow = 64;

    readonly NetSendBufferDblQueue mSendBuffer;
    readonly NetRecvBuffer mRecvBuffer;
    readonly byte[] recv_buffer = new byte[2000];
    ArqEngine mArq;
    uint mArqNextUpdate;

    /// <summary>Whether bytes of <see cref="pushSend"/> have not reached the other end yet.</summary>
    public bool sending => mArq.WaitSnd() > 0 || mSendBuffer.backLength > 0 || !mSendBuffer.frontEmpty;

    ArqEngine CreateArq()
    {
        var arq = new ArqEngine(block => block.CopyTo(Queue(RUDP_MESSAGE_TYPE.RMT_DATA, block.Length)));
        arq.WndSize(SendWindow, ReceiveWindow);
        arq.NoDelay(true, 10, 2, true);
        return arq;
    }

    void ClearStream()
    {
        mSendBuffer.clearBack();
        mSendBuffer.flip();
        mSendBuffer.clearBack();
        mRecvBuffer.clear();
        mArq = CreateArq();
    }

    /// <summary>Takes bytes from any thread; false when too many wait already.</summary>
    public bool pushSend(byte[] buf, int len)
    {
        try
        {
            mSendBuffer.put(buf, len);
            return true;
        }
        catch (InvalidOperationException)
        {
            return false;
        }
    }

    /// <summary>False when there was nothing to send.</summary>
    bool SendStream()
    {
        if (mSendBuffer.backLength > 0 && !HandOver()) return true;
        if (mSendBuffer.frontEmpty) return false;
        mSendBuffer.flip();
        HandOver();
        return true;
    }

    /// <summary>
    /// Passes bytes to the engine, a segment at a time, while its window has room; true when none are left. Small messages that wait
    /// here share their segments.
    /// </summary>
    bool HandOver()
    {
        while (mSendBuffer.backLength > 0 && mArq.WaitSnd() < SendWindow)
        {
            var size = Math.Min(mArq.Mss, mSendBuffer.backLength);
            mArq.Send(mSendBuffer.backData.AsSpan(mSendBuffer.backStart, size));
            mSendBuffer.backPop(size);
            mArqNextUpdate = mTick;
        }
        return mSendBuffer.backLength == 0;
    }

    void UpdateArq()
    {
        if ((int)(mTick - mArqNextUpdate) < 0) return;
        mArq.Update(mTick);
        mArqNextUpdate = mArq.Check(mTick);
    }

    void ReceiveData(ReadOnlySpan<byte> block)
    {
        // At once, so that the other end learns of the arrival in this cycle.
        if (mArq.Input(block) >= 0) mArqNextUpdate = mTick;
    }

    /// <summary>The bytes that arrived and were not cleared yet.</summary>
    public byte[] getReceived(out int len)
    {
        int size;
        while ((size = mArq.Recv(recv_buffer)) >= 0) mRecvBuffer.put(recv_buffer, 0, size);
        if (size == -3 && mState != RUDP_STATE.RS_CLOSED)
        {
            // It would block everything behind it for ever, and no peer in order sends more than a segment at a time.
            Logger.Error("RUdp.Context, message too long:" + mArq.PeekSize());
            changeState(RUDP_STATE.RS_CLOSED);
        }
        len = mRecvBuffer.length;
        return mRecvBuffer.data;
    }

    public void clearReceived(int len) => mRecvBuffer.pop(len);
}
