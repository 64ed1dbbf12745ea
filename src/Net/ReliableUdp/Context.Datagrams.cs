/*
 * Turns datagrams into state changes and state changes into datagrams. pushRecv checks the header
 * and passes the payload to Receive, which acts on it according to mState; answers go through
 * Queue into mSendContainer, from which the owner fetches them with getNeedSend. Because
 * changeState empties that container, an answer has to be queued after the change of state.
 * Messages that get no answer are repeated by update, not here.
 */
using System.Buffers.Binary;

namespace Skarn.Net.ReliableUdp;

/// <summary>What a context says and hears.</summary>
public sealed partial class Context
{
    readonly Queue<Package> mSendContainer = [];

    /// <summary>Copies the next datagram to be sent and gives its length, 0 when there is none.</summary>
    public int getNeedSend(Span<byte> buf)
    {
        if (!mSendContainer.TryDequeue(out var package)) return 0;
        var length = package.dataLength;
        package.buffer.AsSpan(0, length).CopyTo(buf);
        package.destroy();
        // Counts from when the datagram is fetched, not queued; SendAge, and with it repetitions
        // and heartbeats, depends on this.
        mLastSendTick = mTick;
        return length;
    }

    /// <summary>Takes in one datagram that came from the other end's address.</summary>
    public bool pushRecv(ReadOnlySpan<byte> datagram)
    {
        // False is only for a datagram too short for a header; one that is ignored still gives
        // true.
        if (mState == RUDP_STATE.RS_CLOSED) return true;
        if (datagram.Length < Package.HeaderSize) return false;
        mCheckTimeOutCounter = 0;
        mLastRecvTick = mTick;
        var header = PackageHeader.Read(datagram);
        if (!IsForMe(header)) return true;
        try
        {
            // A payload too short for its message makes the reads throw. The initiator then drops
            // the datagram and carries on, while an accepting end closes.
            Receive(header.id, datagram[Package.HeaderSize..]);
        }
        catch (Exception e)
        {
            Logger.Exception(e);
            // A server must not do this again and again for whoever likes to see it busy.
            if (!mConnectInitiator) changeState(RUDP_STATE.RS_CLOSED);
        }
        return true;
    }

    bool IsForMe(PackageHeader header) =>
        mState == RUDP_STATE.RS_ACCEPTING
        || (header.index == mContextId && header.serial == mContextSerial)
        // An end that has forgotten the link only knows what was written to it.
        || (header.id == RUDP_MESSAGE_TYPE.RMT_RESET && header.index == mRemoteContextId && header.serial == mRemoteContextSerial);

    void Receive(RUDP_MESSAGE_TYPE id, ReadOnlySpan<byte> payload)
    {
        // A message whose guard does not fit the state matches no case and is ignored. A heartbeat
        // has no case either, as its arrival has already renewed mLastRecvTick.
        switch (id)
        {
            case RUDP_MESSAGE_TYPE.RMT_CONNECT:
                Logger.Debug("recv connect");
                ReadRemote(payload);
                // A repeated connect only renews the remote identity; update repeats the reply
                // while the initiator stays silent.
                if (mState != RUDP_STATE.RS_ACCEPTING) break;
                changeState(RUDP_STATE.RS_ACCEPTED);
                SendReplyConnect();
                break;
            case RUDP_MESSAGE_TYPE.RMT_REPLY_CONNECT:
                Logger.Debug("recv reply connect");
                ReadRemote(payload);
                if (mState == RUDP_STATE.RS_CONNECTING) StartMtuTest();
                break;
            case RUDP_MESSAGE_TYPE.RMT_DISCONNECT:
                Logger.Debug("recv disconnect");
                // Changes state first, or the reply would be thrown away with the rest of the
                // queue. Later disconnects are not answered, since pushRecv ignores everything
                // once closed.
                changeState(RUDP_STATE.RS_CLOSED);
                Logger.Debug("send reply disconnect");
                Queue(RUDP_MESSAGE_TYPE.RMT_REPLY_DISCONNECT);
                break;
            case RUDP_MESSAGE_TYPE.RMT_REPLY_DISCONNECT:
                Logger.Debug("recv reply disconnect");
                if (mState == RUDP_STATE.RS_DISCONNECT) changeState(RUDP_STATE.RS_CLOSED);
                break;
            case RUDP_MESSAGE_TYPE.RMT_MTU_TEST when mState == RUDP_STATE.RS_ACCEPTED:
                AnswerMtuTest(BinaryPrimitives.ReadUInt16LittleEndian(payload));
                break;
            case RUDP_MESSAGE_TYPE.RMT_REPLY_MTU_TEST when mState == RUDP_STATE.RS_MTU_TESTING:
                ContinueMtuTest(BinaryPrimitives.ReadUInt16LittleEndian(payload));
                break;
            case RUDP_MESSAGE_TYPE.RMT_MTU:
                // The first RMT_MTU connects this end through TakeMtu, and a refused size gets no
                // answer. When the initiator repeats it because RMT_CONNECTED was lost, the state
                // is already RS_CONNECTED and only the answer goes out again.
                if (mState == RUDP_STATE.RS_ACCEPTED && !TakeMtu(BinaryPrimitives.ReadUInt16LittleEndian(payload))) break;
                Logger.Debug("send heartbeat");
                Queue(RUDP_MESSAGE_TYPE.RMT_CONNECTED);
                break;
            case RUDP_MESSAGE_TYPE.RMT_CONNECTED when mState == RUDP_STATE.RS_WAIT_CONNECTED:
                // The initiator connects last: the other end did so when it took the size.
                changeState(RUDP_STATE.RS_CONNECTED);
                mEventQueue.Enqueue(RUDP_EVENT.RE_CONNECTED);
                break;
            case RUDP_MESSAGE_TYPE.RMT_DATA when mState == RUDP_STATE.RS_CONNECTED:
                ReceiveData(payload);
                break;
            case RUDP_MESSAGE_TYPE.RMT_RESET when mState != RUDP_STATE.RS_UNKNOWN:
                reset((RUDP_RESET_MODE)payload[0]);
                break;
        }
    }

    void ReadRemote(ReadOnlySpan<byte> payload)
    {
        // Reads the later field first, so that a payload under 8 bytes throws before either value
        // has changed.
        mRemoteContextSerial = BinaryPrimitives.ReadUInt32LittleEndian(payload[4..]);
        mRemoteContextId = BinaryPrimitives.ReadUInt32LittleEndian(payload);
    }

    void SendConnect()
    {
        Logger.Debug("send connect");
        WriteIdentity(Queue(RUDP_MESSAGE_TYPE.RMT_CONNECT, 8));
    }

    void SendReplyConnect()
    {
        Logger.Debug("send reply connect");
        WriteIdentity(Queue(RUDP_MESSAGE_TYPE.RMT_REPLY_CONNECT, 8));
    }

    /// <summary>
    /// Tells the other end which id and serial to put into its headers; ReadRemote expects the same
    /// layout, id at 0 and serial at 4.
    /// </summary>
    void WriteIdentity(Span<byte> payload)
    {
        BinaryPrimitives.WriteUInt32LittleEndian(payload, mContextId);
        BinaryPrimitives.WriteUInt32LittleEndian(payload[4..], mContextSerial);
    }

    void SendDisconnect()
    {
        Logger.Debug("send disconnect");
        Queue(RUDP_MESSAGE_TYPE.RMT_DISCONNECT);
    }

    /// <summary>Queues a message and gives its payload to be filled in.</summary>
    Span<byte> Queue(RUDP_MESSAGE_TYPE id, int payloadLength = 0)
    {
        // The header takes the remote identity known now, so a package queued before ReadRemote
        // keeps the old one. The caller has to fill the payload before getNeedSend or changeState
        // takes the package away.
        var package = Package.create(new(mRemoteContextId, mRemoteContextSerial, id), payloadLength);
        mSendContainer.Enqueue(package);
        return package.payload;
    }
}
