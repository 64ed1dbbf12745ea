/*
 * Wraps a NetClient for the tests: handlers set up in the constructor log in at the first
 * handshake and turn what arrives into lines in Heard, which tests wait for. Game objects are read
 * through Me and Room, and both are null until the server has added them. Battle frames take
 * another path: Net hands them to Input, which stores them by number and asks for gaps. _reading
 * guards the frames and their count, because Input runs on the client's network thread while tests
 * read.
 */
using System.Buffers.Binary;

namespace Skarn.Server.Tests;

/// <summary>A client that logs in by itself, notes what it hears and keeps the frames of its battle. Missing ones it asks for again.</summary>
sealed class TestPlayer : IFrameReceiver
{
    readonly string _uid;
    readonly Lock _reading = new();
    /// <summary>
    /// By frame number. Frames beyond a gap are kept here too, but not counted in _complete.
    /// </summary>
    readonly Dictionary<int, byte[]> _frames = [];
    /// <summary>
    /// Number of frames held without a gap from 0 on, so 0 to _complete - 1 are all in _frames.
    /// </summary>
    int _complete;

    public readonly NetClient Net = new();
    /// <summary>
    /// Grows for the whole life of the client. A wait for a line that has come before is over at
    /// once, so tests that expect a repetition count the lines.
    /// </summary>
    public readonly List<string> Heard = [];
    /// <summary>The gift codes that were announced.</summary>
    public readonly List<string> Codes = [];

    public TestPlayer(string uid, string token, int resVersion, string program = "")
    {
        _uid = uid;
        Net.frameReceiver = this;
        Net.Receiver.OnFirstShake += (_, _) =>
        {
            Net.Sender.FirstShake(1);
            Net.Sender.Login(uid, token, "device", "channel", resVersion, program);
        };
        Net.Receiver.OnEntryGame += (_, entry) => Heard.Add(entry.newPlayer ? "new player" : "known player");
        Net.Receiver.OnError += (_, error) =>
        {
            // Noted before the line is closed, so the reason stands ahead of "disconnected".
            Heard.Add(error.message);
            Net.Disconnect();
        };
        Net.Receiver.OnInfo += (_, info) =>
        {
            // Comes with every entry, too.
            if (info.content == "giftCodeNews") Codes.Add((string)info.paras![0]);
            else Heard.Add(info.content);
        };
        Net.Receiver.OnAddGameObj += (_, added) =>
        {
            // Must happen before frames of the new battle are stored, or old ones with the same
            // numbers would be counted among them.
            if (added.classType == ObjectClass.room) ForgetFrames();
            Heard.Add("added " + added.classType);
        };
        Net.Receiver.OnRemoveGameObj += (_, removed) => Heard.Add("removed " + removed.classType);
        // The serial comes first, so that a caller can tell his own answer; TestGame.HearOut looks
        // for "0 ".
        Net.Receiver.OnRpcResult += (_, result) => Heard.Add($"{result.rpcSerial} {result.args}");
        Net.Receiver.OnCustom += (_, custom) =>
        {
            // Comes with every entry.
            if (custom.customId != (byte)ServerCustom.CapitalLimit) Heard.Add($"{(ServerCustom)custom.customId} {custom.args}");
        };
        Net.Receiver.OnDialog += (_, dialog) =>
        {
            Heard.Add($"{dialog.dialogType} {dialog.paras}");
            Decision = dialog.serial;
        };
        Net.OnDisconnected += (_, _) => Heard.Add("disconnected");
    }

    /// <summary>What the player has been asked to decide last.</summary>
    public long Decision { get; private set; }

    public NetClient.NetGameObj? Me => Net.Receiver.GetGameObj(_uid);

    public NetClient.NetGameObj? Room => Net.Receiver.GetGameObjByClassType(ObjectClass.room);

    /// <summary>
    /// Without a room VarData.Null is converted instead, so this may be asked outside a battle too.
    /// </summary>
    public BattleState State => (BattleState)(byte)(Room?.QueryAttr(RoomAttr.battleState) ?? VarData.Null);

    public QueueState QueueState => (QueueState)(byte)(Me?.QueryAttr(PlayerAttr.queueState) ?? VarData.Null);

    /// <summary>The frames up to the first that is missing.</summary>
    public List<byte[]> Frames
    {
        get
        {
            // Copies the list under the lock, so a caller can go through it while further frames
            // come in.
            lock (_reading) return [.. Enumerable.Range(0, _complete).Select(frame => _frames[frame])];
        }
    }

    public int FrameCount
    {
        get
        {
            lock (_reading) return _complete;
        }
    }

    /// <summary>Each battle begins at frame 0 again.</summary>
    void ForgetFrames()
    {
        lock (_reading)
        {
            _frames.Clear();
            _complete = 0;
        }
    }

    /// <summary>How often a player of the battle did something that reached this one.</summary>
    public int OperationsOf(int index)
    {
        // Counts in the frames without a gap and leaves out frame 0. Each operation starts with 3
        // bytes that are skipped and one with the player's index; Read, in the loop's step, then
        // takes the reader past the rest to the next operation.
        var count = 0;
        var operations = ISimOperation.CreateAll();
        foreach (var frame in Frames.Skip(1))
        {
            for (var reader = new LoadArchive(frame, 0, frame.Length); reader.GetRemain() > 0; ISimOperation.Read(reader, operations))
            {
                reader.IncPosi(3);
                if (reader.ReadInt8() == index) count++;
            }
        }
        return count;
    }

    /// <summary>A cell of the player's own row in the room.</summary>
    public VarData Cell(BattleRecColumn column) => Cell(_uid, column);

    /// <summary>
    /// Looks in battle_rec, while computer players stand in battle_ai_rec. There must be a room.
    /// </summary>
    public VarData Cell(string uid, BattleRecColumn column) =>
        Room!.QueryRecordGridValue(RoomRec.battle_rec, Room.FindRecordRow(RoomRec.battle_rec, (int)BattleRecColumn.uid, uid), (int)column);

    public void Custom(ClientCustom id, params VarData[] args) => Net.Sender.Custom((byte)id, List(args));

    public void Rpc(ClientRpc id, long serial, params VarData[] args) => Net.Sender.Rpc((short)id, serial, List(args));

    public static VarList List(params VarData[] values)
    {
        var list = new VarList();
        foreach (var value in values) list.Add(value);
        return list;
    }

    public void Operate(params byte[] operation) => Net.Sender.frameData(operation, 0, operation.Length);

    /// <summary>Holds up the client's network thread until the result is disposed of.</summary>
    public Lock.Scope StopReading() => _reading.EnterScope();

    /// <summary>
    /// The number of the first frame stands at offset 1, and from offset 5 on each frame follows as
    /// a 4-byte size and its bytes. The numbers count up from the first.
    /// </summary>
    public override bool Input(byte[] data, int start, int length)
    {
        lock (_reading)
        {
            var frame = BinaryPrimitives.ReadInt32LittleEndian(data.AsSpan(start + 1));
            // With 0 to 2 held and frame 5 arriving, this asks for 3 to 4. Frame 5 is stored all
            // the same, and once 3 and 4 are there _complete goes from 3 to 6 in one go.
            if (_complete < frame) Net.Sender.requestFrame(_complete, frame - 1);
            for (var position = start + 5; position < start + length;)
            {
                var size = BinaryPrimitives.ReadInt32LittleEndian(data.AsSpan(position));
                position += 4;
                // The range makes a copy, so the frame does not depend on the caller's buffer. A
                // frame that comes twice replaces itself, where Add would throw.
                _frames[frame++] = data[position..(position + size)];
                position += size;
            }
            while (_frames.ContainsKey(_complete)) _complete++;
            return true;
        }
    }
}
