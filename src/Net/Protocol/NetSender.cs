/*
 * Turns a call into one message: the id as a byte, then the fields in a fixed order, written to a
 * buffer that all senders share. Message methods use Write directly, or WriteNumbered, which puts
 * the message serial before the fields, or WriteBattle, which puts a second id there. Write fills
 * the buffer under one lock and hands it to Send, which encodes it under another if encryption is
 * on. Send also takes a message built elsewhere. Changing the order or width of a field changes
 * the protocol.
 */
namespace Skarn.Net;

public sealed partial class NetClient
{
    /// <summary>Builds every message to the server and hands it, coded if need be, to the connection: true when that took it. From any thread.</summary>
    public sealed class NetSender(NetClient m_Net)
    {
        /// <summary>
        /// This is 1048576 bytes, for the writer and the coded copy alike. A coded message is as
        /// long as the plain one, so the two sizes belong together.
        /// </summary>
        const int BufferSize = 0x100000;

        // One pair for all senders. The locks nest in this order, and the connection's own comes last.
        static readonly Lock writing = new();
        /// <summary>
        /// Use it only while holding the writing lock; each message starts over at position 0.
        /// </summary>
        static readonly StoreArchive static_writer = new(BufferSize);
        /// <summary>
        /// Guards static_encode_buf. Send holds it for uncoded messages too, so one message at a
        /// time reaches the connection from here.
        /// </summary>
        static readonly Lock coding = new();
        static readonly byte[] static_encode_buf = new byte[BufferSize];

        /// <summary>
        /// The time travels as days since 1899-12-30, so noon of the day after that is 1.5.
        /// ReadIdle takes the times of the answer in the same unit.
        /// </summary>
        public bool Idle() => Write(ClientMessage.idle, m_Net.LocalTime.ToOADate(), (writer, time) => writer.WriteDouble(time));

        public bool FirstShake(int res)
        {
            Logger.Debug("SendFirstShake:" + res);
            // Only one byte travels, so res has to lie between 0 and 255 to arrive unchanged.
            return Write(ClientMessage.firstShake, res, (writer, res) => writer.WriteInt8((byte)res));
        }

        /// <summary>Logs the account, never the password. Servers that do not know of the program's version read over it.</summary>
        public bool Login(string accUid, string password, string identify, string channel, int resVersion, string clientVersion = "")
        {
            Logger.Debug("SendLogin:" + accUid);
            return Write(ClientMessage.login, (accUid, password, identify, channel, resVersion, clientVersion), (writer, login) =>
            {
                writer.WriteString(login.accUid);
                writer.WriteString(login.password);
                writer.WriteString(login.identify);
                writer.WriteString(login.channel);
                writer.WriteInt32(login.resVersion);
                // The optional field stands last, so that leaving it out moves no other field.
                if (login.clientVersion != "") writer.WriteString(login.clientVersion);
            });
        }

        /// <summary>
        /// The arguments are written before this returns and are not released here; the list stays
        /// with the caller, as in Custom.
        /// </summary>
        public bool Rpc(short rpc_id, long rpc_serial, VarList args) => WriteNumbered(ClientMessage.rpc, (rpc_id, rpc_serial, args), (writer, rpc) =>
        {
            writer.WriteInt16(rpc.rpc_id);
            writer.WriteInt64(rpc.rpc_serial);
            writer.WriteVarList(rpc.args);
        });

        /// <summary>Only a whisper names the <paramref name="other"/> player.</summary>
        public bool Chat(ChatType type, string content, string? other) => WriteNumbered(ClientMessage.chat, (type, content, other), (writer, chat) =>
        {
            writer.WriteInt8((byte)chat.type);
            writer.WriteString(chat.content);
            // The type byte went out first, so a reader knows early whether a name follows the
            // content. A whisper therefore needs other to be set, while for the remaining types it
            // may be null.
            if (chat.type == ChatType.whisper) writer.WriteString(chat.other!);
        });

        /// <summary>
        /// Makes 17 bytes: 1 for the id, 4 for the message serial, 8 for the dialog's serial and 4
        /// for the result.
        /// </summary>
        public bool DialogResult(long serial, int result) => WriteNumbered(ClientMessage.dialogResult, (serial, result), (writer, dialog) =>
        {
            writer.WriteInt64(dialog.serial);
            writer.WriteInt32(dialog.result);
        });

        public bool Custom(byte custom_id, VarList args) => WriteNumbered(ClientMessage.custom, (custom_id, args), (writer, custom) =>
        {
            writer.WriteInt8(custom.custom_id);
            writer.WriteVarList(custom.args);
        });

        public bool selectHero(int hero_id) => WriteBattle(BattleMessage.selectHero, hero_id, (writer, id) => writer.WriteInt32(id));

        public bool selectSkin(int skin_id) => WriteBattle(BattleMessage.selectSkin, skin_id, (writer, id) => writer.WriteInt32(id));

        public bool selectReady(bool ready) => WriteBattle(BattleMessage.selectReady, ready, (writer, ready) => writer.WriteBoolean(ready));

        public bool loadProgess(int progress) => WriteBattle(BattleMessage.loadProgess, progress, (writer, progress) => writer.WriteInt32(progress));

        public bool loadFinish(bool finish) => WriteBattle(BattleMessage.loadFinish, finish, (writer, finish) => writer.WriteBoolean(finish));

        /// <summary>One operation of the player.</summary>
        public bool frameData(byte[] content, int start, int length) =>
            WriteBattle(BattleMessage.frameData, (content, start, length), (writer, data) => writer.WriteBinary(data.content, data.start, data.length));

        public bool frameResult(string content) => WriteBattle(BattleMessage.frameResult, content, (writer, content) => writer.WriteString(content));

        public bool frameStepResult(int step, string content) => WriteBattle(BattleMessage.frameStepResult, (step, content), (writer, result) =>
        {
            writer.WriteInt32(result.step);
            writer.WriteString(result.content);
        });

        /// <summary>Asks again for frames that did not arrive, the last one included.</summary>
        public bool requestFrame(int beginFrame, int endFrame) => WriteBattle(BattleMessage.requestFrame, (beginFrame, endFrame), (writer, range) =>
        {
            writer.WriteInt32(range.beginFrame);
            writer.WriteInt32(range.endFrame);
        });

        /// <summary>
        /// The 0 only fills the type parameter and is not written; the message consists of its two
        /// id bytes.
        /// </summary>
        public bool leaveBattle() => WriteBattle(BattleMessage.leaveBattle, 0, (_, _) => { });

        public bool praise(string otherUid) => WriteBattle(BattleMessage.praise, otherUid, (writer, uid) => writer.WriteString(uid));

        /// <summary>
        /// Battle messages carry no message serial. For example, requestFrame(5, 9) makes 10 bytes:
        /// the two ids with 1 each, then 5 and 9 with 4 each.
        /// </summary>
        bool WriteBattle<T>(BattleMessage id, T fields, Action<StoreArchive, T> write) => Write(ClientMessage.battle, (id, fields, write), (writer, battle) =>
        {
            writer.WriteInt8((byte)battle.id);
            battle.write(writer, battle.fields);
        });

        /// <summary>
        /// The client travels in the tuple, because the lambda would otherwise have to capture this
        /// sender. MsgSerial is read under the writing lock, at the moment the message is built;
        /// ReadFirstShake may have set it.
        /// </summary>
        bool WriteNumbered<T>(ClientMessage id, T fields, Action<StoreArchive, T> write) => Write(id, (m_Net, fields, write), (writer, message) =>
        {
            writer.WriteInt32(message.m_Net.MsgSerial);
            message.write(writer, message.fields);
        });

        /// <summary>The fields are handed through, so that no message needs a closure of its own.</summary>
        bool Write<T>(ClientMessage id, T fields, Action<StoreArchive, T> write)
        {
            lock (writing)
            {
                static_writer.Seek(0);
                static_writer.WriteInt8((byte)id);
                write(static_writer, fields);
                // Still inside the lock, as the next message rewinds the same writer. An exception
                // from the write callback reaches the caller, whereas Send turns its own into
                // false.
                return Send(static_writer.GetData(), static_writer.GetLength());
            }
        }

        /// <summary>
        /// The data must be a whole message, id byte included, and len the bytes in use, which may
        /// be fewer than the array holds. False means that the connection did not take it, that a
        /// key is missing or that something threw.
        /// </summary>
        public bool Send(byte[] data, int len)
        {
            lock (coding)
            {
                try
                {
                    if (!m_Net.Encrypt) return m_Net.Send(data, len);
                    // With encryption on, a message without a key is refused and not sent in plain
                    // form. ReadFirstShake sets the key.
                    if (m_Net.Key is not { } key) return false;
                    Coding.Encode(data.AsSpan(0, len), static_encode_buf, key);
                    // The length is that of the plain data; the rest of the buffer may hold bytes
                    // of earlier messages.
                    return m_Net.Send(static_encode_buf, len);
                }
                catch (Exception e)
                {
                    Logger.Exception(e);
                    return false;
                }
            }
        }
    }
}
