/*
 * Turns what a connection reports into work for its NetClient. Changes of state go through Push
 * into the client's event queue, and End also detaches the connection. A received message is first
 * decoded, then inflated if its length carries the flag. HandOver passes battle frames straight to
 * the frameReceiver and queues other messages for Update. Both buffers are reused, so their
 * content lasts only until the next message.
 */
using System.Buffers.Binary;
using System.IO.Compression;

namespace Skarn.Net;

public sealed partial class NetClient
{
    /// <summary>The client's side of one connection, on the network thread. Once the client has another connection this one is no longer heard.</summary>
    sealed class Link(NetClient client) : INetBinaryHooker
    {
        const int MaxInflated = 0x4000000;
        const int InflatedHeaderSize = 6;       // the announced length, and two bytes that say nothing new

        byte[] msg_data = new byte[0x4000];
        byte[] uncompressed_data = new byte[0x4000];

        public override void OnSockConnected() => Push(new(SockEventType.Connected));
        public override void OnSockSended(int size) => Push(new(SockEventType.Sended, size));
        public override void OnSockReset() => Push(new(SockEventType.Reset));

        public override void OnSockConnectFailed(string error_msg) => End(new(SockEventType.ConnectFailed, -1, error_msg));
        public override void OnSockDisconnected() => End(new(SockEventType.Disconnected));
        public override void OnSockError(int error_code, string error_msg) => End(new(SockEventType.Error, error_code, error_msg));

        bool IsPresent => client.m_Net == Net;

        void Push(SockEvent e)
        {
            // Connect holds the gate until it has set m_Net, so an early event from the network
            // thread waits here instead of being dropped as a stranger's.
            lock (client.gate)
            {
                if (IsPresent) client.events.Enqueue(e);
            }
        }

        void End(SockEvent e)
        {
            lock (client.gate)
            {
                // The event must be queued before m_Net is cleared, or IsPresent would be false
                // and drop it. Push can take the gate again because a Lock lets its own thread
                // re-enter.
                Push(e);
                if (IsPresent) client.m_Net = null;
            }
            Net.Clear();
        }

        public override void OnSockReceived(byte[] data, int start, int len)
        {
            if (!IsPresent) return;
            client.mUnanswered = 0;
            var compressed = (len & Flag) != 0;
            len &= ~Flag;
            if (client.Encrypt)
            {
                var key = static_aes_key ?? throw new InvalidOperationException("The setting static_aes_key is missing.");
                // Grows at least twofold: 20,000 bytes turn 16,384 into 32,768, while 40,000 bytes
                // get exactly 40,000.
                if (msg_data.Length < len) msg_data = new byte[Math.Max(len, 2 * msg_data.Length)];
                Coding.Decode(data.AsSpan(start, len), msg_data, key);
                (data, start) = (msg_data, 0);
            }
            if (compressed)
            {
                len = Inflate(data, start, len);
                (data, start) = (uncompressed_data, 0);
            }
            // HandOver reads the first byte, so an empty message stops here.
            if (len > 0) HandOver(data, start, len);
        }

        /// <summary>Inflates a body into <see cref="uncompressed_data"/>; 0 when it is not as long as it claims.</summary>
        int Inflate(byte[] body, int start, int len)
        {
            var announced = BinaryPrimitives.ReadInt32BigEndian(body.AsSpan(start, len));
            if (announced is < 0 or > MaxInflated)
                throw new InvalidDataException("OnSockReceived, cant allocate uncompressed_data buffer." + announced);
            using var inflater = new DeflateStream(new MemoryStream(body, start + InflatedHeaderSize, len - InflatedHeaderSize), CompressionMode.Decompress);
            var inflated = 0;
            while (inflated < announced)
            {
                // The buffer grows with the data that really arrives, not with the announced
                // length: 50,000 bytes take it from 16,384 over 32,768 to 65,536.
                if (inflated == uncompressed_data.Length) Array.Resize(ref uncompressed_data, 2 * inflated);
                var read = inflater.Read(uncompressed_data, inflated, Math.Min(announced, uncompressed_data.Length) - inflated);
                if (read == 0) break;
                inflated += read;
            }
            Logger.Assert(inflated == announced, "zip read len not matched");
            return inflated == announced ? inflated : 0;
        }

        void HandOver(byte[] data, int start, int len)
        {
            if (data[start] == (byte)ServerMessage.frame)
            {
                client.frameReceiver?.Input(data, start, len);
                return;
            }
            // The time follows the type byte, so at least 9 bytes are needed. The message is still
            // queued below.
            if (data[start] == (byte)ServerMessage.idle && len > sizeof(double)) MeasurePing(BinaryPrimitives.ReadDoubleLittleEndian(data.AsSpan(start + 1)));
            lock (client.gate)
            {
                if (IsPresent && !client.m_ReceivedMsg.push(data, start, len))
                    throw new InvalidDataException($"No room for a message of {len} bytes: too many wait for the next update.");
            }
        }

        /// <summary>
        /// OLE dates count in days, and a day has 86,400,000 milliseconds: a difference of 0.000001
        /// gives 86.
        /// </summary>
        void MeasurePing(double sendTime) =>
            client.mPing = (int)((client.LocalTime.ToOADate() - sendTime) * 86_400_000);
    }
}
