using System.Buffers.Binary;

namespace Skarn.Net.ReliableUdp;

/// <summary>The search for the largest datagram that the path carries. The initiator tries sizes, the other end answers those that arrive.</summary>
public sealed partial class Context
{
    int mMtu = 96;          // known to pass
    int mTestingMtu;
    int mMaxTestedMtu;      // where the search ends

    void StartMtuTest()
    {
        changeState(RUDP_STATE.RS_MTU_TESTING);
        mTestingMtu = mMaxTestedMtu = Package.MaxSize;
        SendMtuTest();
    }

    void UpdateMtuTest()
    {
        if (StateAge < 11) return;
        if (StateAge >= 21 && RecvAge >= 20 && mMaxTestedMtu > mMtu)
        {
            mMaxTestedMtu = mMaxTestedMtu <= mTestingMtu ? mMaxTestedMtu - 1 : mTestingMtu;
            // Not below what passes: the answer to less counts as a late one, and the test would never end.
            mTestingMtu = Math.Max(mMaxTestedMtu - (mMaxTestedMtu - mMtu) / 2 - 1, mMtu);
            Logger.Debug($"mtu testing timeout, mMaxTestedMtu:{mMaxTestedMtu}, mTestingMtu:{mTestingMtu}, mMtu:{mMtu}");
            SendMtuTest();
            mLastRecvTick = mTick;
        }
        else if (SendAge > 10)
        {
            SendMtuTest();
        }
    }

    void ContinueMtuTest(int size)
    {
        Logger.Debug("recv reply mtu test, len:" + size);
        var passed = Math.Min(size, Package.MaxSize);
        if (passed < mMtu) return;
        mMtu = passed;
        if (mMaxTestedMtu - 1 > passed && size < Package.MaxSize)
        {
            mTestingMtu = mMaxTestedMtu - (mMaxTestedMtu - passed) / 2;
            SendMtuTest();
            return;
        }
        mArq.SetMtu(mMtu - Package.HeaderSize);
        changeState(RUDP_STATE.RS_WAIT_CONNECTED);
        SendMtu();
        Logger.Debug($"set mtu:index:{mRemoteContextId}, mtu:{mMtu}");
    }

    void AnswerMtuTest(int size)
    {
        Logger.Debug("recv mtu test, len:" + size);
        if (size > Package.MaxSize) return;
        mTestingMtu = size;
        SendReplyMtuTest();
    }

    /// <summary>Connects with the size that the initiator found; false when no link can work with it.</summary>
    bool TakeMtu(int mtu)
    {
        if (mtu > Package.MaxSize || mArq.SetMtu(mtu - Package.HeaderSize) < 0) return false;
        mMtu = mtu;
        changeState(RUDP_STATE.RS_CONNECTED);
        mEventQueue.Enqueue(RUDP_EVENT.RE_ACCEPT);
        return true;
    }

    void SendMtuTest()
    {
        Logger.Debug($"send mtu test, mMaxTestedMtu:{mMaxTestedMtu}, mTestingMtu:{mTestingMtu}, mMtu:{mMtu}");
        var payload = Queue(RUDP_MESSAGE_TYPE.RMT_MTU_TEST, mTestingMtu - Package.HeaderSize);
        payload.Clear();
        BinaryPrimitives.WriteUInt16LittleEndian(payload, (ushort)mTestingMtu);
    }

    void SendReplyMtuTest()
    {
        Logger.Debug("send reply mtu test, len:" + mTestingMtu);
        BinaryPrimitives.WriteUInt16LittleEndian(Queue(RUDP_MESSAGE_TYPE.RMT_REPLY_MTU_TEST, 2), (ushort)mTestingMtu);
    }

    void SendMtu()
    {
        Logger.Debug("send mtu, len:" + mMtu);
        BinaryPrimitives.WriteUInt16LittleEndian(Queue(RUDP_MESSAGE_TYPE.RMT_MTU, 2), (ushort)mMtu);
    }
}
