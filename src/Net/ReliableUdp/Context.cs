namespace Skarn.Net.ReliableUdp;

/// <summary>
/// One end of a reliable-UDP link: it connects, finds out how large a datagram may be, carries an ordered stream of bytes, notices a silent
/// other end and closes in order. It does no socket work. Its owner hands it every datagram that arrives, advances its clock, sends what
/// it wants sent and reads stream and events. One thread only, but for <see cref="pushSend"/>.
/// </summary>
public sealed partial class Context
{
    const uint Nobody = 0xFFFFFFFF;
    const uint mHeartBeatPeriod = 6000;
    const uint mConnectTimeOut = 5000;
    const uint mCheckTimeOut = 10000;
    const int mMaxCheckTimeOutCounter = 6;

    readonly uint mContextId;
    readonly uint mContextSerial;
    readonly Queue<RUDP_EVENT> mEventQueue = [];
    RUDP_STATE mState;
    bool mConnectInitiator;
    uint mRemoteContextId = Nobody;
    uint mRemoteContextSerial = Nobody;

    uint mTick;
    uint mStateBeginTick;
    uint mLastSendTick;
    uint mLastRecvTick;     // 0 until something arrived
    int mCheckTimeOutCounter;

    uint StateAge => mTick - mStateBeginTick;
    uint SendAge => mTick - mLastSendTick;
    uint RecvAge => mTick - mLastRecvTick;

    public Context(int max_send_buffer_len, int max_recv_buffer_len, uint context_id, uint context_serial)
    {
        mContextId = context_id;
        mContextSerial = context_serial;
        mSendBuffer = new(1024, max_send_buffer_len, true);
        mRecvBuffer = new(1024, max_recv_buffer_len);
        mArq = CreateArq();
    }

    public RUDP_STATE state => mState;

    public void init(uint tick)
    {
        mTick = mStateBeginTick = mLastSendTick = mLastRecvTick = tick;
        mConnectInitiator = false;
    }

    public bool connect()
    {
        if (mState != RUDP_STATE.RS_UNKNOWN) return false;
        mConnectInitiator = true;
        changeState(RUDP_STATE.RS_CONNECTING);
        SendConnect();
        return true;
    }

    public bool accept()
    {
        if (mState != RUDP_STATE.RS_UNKNOWN) return false;
        mConnectInitiator = false;
        mArq.WndSize(0, AcceptorWindow);
        changeState(RUDP_STATE.RS_ACCEPTING);
        return true;
    }

    public bool disconnect()
    {
        if (mState is RUDP_STATE.RS_UNKNOWN or RUDP_STATE.RS_DISCONNECT or RUDP_STATE.RS_CLOSED) return false;
        changeState(RUDP_STATE.RS_DISCONNECT);
        SendDisconnect();
        return true;
    }

    /// <summary>Starts anew because the other end lost its side of the link. Bytes under way are lost.</summary>
    public void reset(RUDP_RESET_MODE mode)
    {
        if (mState == RUDP_STATE.RS_DISCONNECT) return;
        if (mode == RUDP_RESET_MODE.RUDP_RM_ALL) mRemoteContextId = mRemoteContextSerial = Nobody;
        ClearStream();
        mEventQueue.Enqueue(RUDP_EVENT.RE_RESET);
        changeState(RUDP_STATE.RS_UNKNOWN);
        if (mConnectInitiator) connect();
        else accept();
    }

    /// <summary>Drops what waits to be sent: queue a message after the change, not before.</summary>
    public void changeState(RUDP_STATE state)
    {
        if (state == mState) return;
        Logger.Debug("RUdp.Context.ChangeState, new state:" + state);
        while (mSendContainer.TryDequeue(out var package)) package.destroy();
        if (state == RUDP_STATE.RS_CLOSED)
        {
            if (mState is RUDP_STATE.RS_CONNECTING or RUDP_STATE.RS_MTU_TESTING or RUDP_STATE.RS_WAIT_CONNECTED)
                mEventQueue.Enqueue(RUDP_EVENT.RE_CONNECT_FAILED);
            else if (mState is RUDP_STATE.RS_CONNECTED or RUDP_STATE.RS_DISCONNECT)
                mEventQueue.Enqueue(RUDP_EVENT.RE_DISCONNECT);
        }
        mState = state;
        mStateBeginTick = mTick;
    }

    public bool getEvent(out RUDP_EVENT e) => mEventQueue.TryDequeue(out e);

    public void update(uint tick)
    {
        mTick = tick;
        if (mState is RUDP_STATE.RS_CONNECTING or RUDP_STATE.RS_DISCONNECT && StateAge > mConnectTimeOut) changeState(RUDP_STATE.RS_CLOSED);
        switch (mState)
        {
            case RUDP_STATE.RS_CONNECTING when Unanswered(1000):
                SendConnect();
                break;
            case RUDP_STATE.RS_MTU_TESTING:
                UpdateMtuTest();
                break;
            case RUDP_STATE.RS_WAIT_CONNECTED when Unanswered(1000):
                SendMtu();
                break;
            case RUDP_STATE.RS_CONNECTED:
                if (!SendStream() && SendAge >= mHeartBeatPeriod) Queue(RUDP_MESSAGE_TYPE.RMT_HEARTBEAT);
                UpdateArq();
                break;
            case RUDP_STATE.RS_DISCONNECT when Unanswered(200):
                SendDisconnect();
                break;
            case RUDP_STATE.RS_ACCEPTED when Unanswered(1000):
                if (mTestingMtu != 0) SendReplyMtuTest();
                else SendReplyConnect();
                break;
        }
    }

    bool Unanswered(uint time) => StateAge > time && SendAge > time;

    /// <summary>Closes the link when nothing has arrived for a minute.</summary>
    public void checkTimeout()
    {
        if (mState == RUDP_STATE.RS_CLOSED || mLastRecvTick == 0 || RecvAge <= mCheckTimeOut) return;
        mLastRecvTick = mTick;
        if (++mCheckTimeOutCounter >= mMaxCheckTimeOutCounter) changeState(RUDP_STATE.RS_CLOSED);
    }
}
