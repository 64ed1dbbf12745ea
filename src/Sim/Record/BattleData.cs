using System.Buffers.Binary;
using System.IO.Compression;

namespace Skarn.Sim;

/// <summary>A whole battle as it is stored and played again: the set-up, the input of each frame and the result.</summary>
public sealed class BattleData
{
    const int MajorVersion = 0;
    const int MinorVersion = 1;

    /// <summary>The length, then two bytes with which the packed form begins.</summary>
    const int HeaderLength = 6;

    /// <summary>More than the longest battle fills.</summary>
    const int MostBytes = 1 << 27;

    public string uid = "";
    public string battleType = "";
    public string sceneRes = "";

    /// <summary>Seconds.</summary>
    public int battleTime;

    /// <summary>Milliseconds.</summary>
    public int frameTime;

    /// <summary>Not stored.</summary>
    public bool canLeaveEarly;
    public byte groups;
    public byte groupPlayers;
    public List<PlayerInfo> players = [];
    public List<Frame> frames = [];
    public byte[] frameData = [];

    /// <summary>The <see cref="BattleResult"/> as the battle gave it; empty when it has none.</summary>
    public string battleResult = "";

    public record struct PlayerInfo(byte group, string uid, string name, int hero, int skin);

    /// <summary>Where the frame's bytes lie in <see cref="frameData"/>.</summary>
    public record struct Frame(int offset, int length);

    /// <summary>The frames to play: the last one may hold the result alone.</summary>
    public int PlayedFrames => HoldsResult(frames[^1]) ? frames.Count - 1 : frames.Count;

    bool HoldsResult(Frame frame) => frame.length > 0 && frameData[frame.offset] == FrameWriter.BattleResultRecord;

    public byte[] BytesOf(Frame frame) => frameData.AsSpan(frame.offset, frame.length).ToArray();

    /// <summary>What an engine is started with to play the battle again. Nobody plays at this machine.</summary>
    public BattleInfo CreateInfo() => new()
    {
        battleType = battleType,
        battleTime = battleTime,
        resource = sceneRes,
        frameTime = frameTime,
        canLeaveEarly = canLeaveEarly,
        playerCount = groupPlayers * groups,
        groupCount = groups,
    };

    /// <summary>Takes over the battle's input. The result gets a frame of its own.</summary>
    public void SetFrames(byte[][] played, string result)
    {
        var resultFrame = new FrameWriter();
        resultFrame.AddResult(result);
        var data = new List<byte>();
        frames.Clear();
        foreach (var frame in played.Append(resultFrame.TakeFrame()))
        {
            frames.Add(new(data.Count, frame.Length));
            data.AddRange(frame);
        }
        frameData = [.. data];
        battleResult = result;
    }

    /// <summary>Reads a stored battle. What is damaged or of another version fails with <see cref="InvalidDataException"/> or <see cref="EndOfStreamException"/>.</summary>
    public static BattleData Load(byte[] file)
    {
        if (file.Length < HeaderLength) throw new InvalidDataException("out of range");
        var length = BinaryPrimitives.ReadInt32LittleEndian(file);
        if (length is < 0 or > MostBytes) throw new InvalidDataException("illegal length of a battle, " + length);
        var record = new byte[length];
        using var packed = new DeflateStream(new MemoryStream(file, HeaderLength, file.Length - HeaderLength), CompressionMode.Decompress);
        packed.ReadExactly(record);
        return Parse(new(record, 0, length));
    }

    static BattleData Parse(LoadArchive ar)
    {
        var (major, minor) = (ar.ReadInt32(), ar.ReadInt32());
        if ((major, minor) != (MajorVersion, MinorVersion)) throw new InvalidDataException($"parse battle data failed, cant support version:{major}.{minor}");

        var data = new BattleData
        {
            uid = ar.ReadString(),
            battleType = ar.ReadString(),
            sceneRes = ar.ReadString(),
            battleTime = ar.ReadInt32(),
            frameTime = ar.ReadInt32(),
            groups = ar.ReadInt8(),
            groupPlayers = ar.ReadInt8(),
        };
        var playerCount = ar.ReadInt8();
        for (var i = 0; i < playerCount; i++) data.players.Add(new(ar.ReadInt8(), ar.ReadString(), ar.ReadString(), ar.ReadInt32(), ar.ReadInt32()));
        var frameCount = ar.ReadInt32();
        for (var i = 0; i < frameCount; i++) data.frames.Add(new(ar.ReadInt32(), ar.ReadInt32()));
        if (ar.GetRemain() > 0) data.frameData = ar.ReadBinary();

        // A frame that is not there would hold up the battle for ever.
        if (data.frames.Count == 0) throw new InvalidDataException("battle without frames");
        foreach (var (offset, length) in data.frames)
        {
            if (offset < 0 || length < 0 || length > data.frameData.Length - offset) throw new InvalidDataException($"frame outside the battle, {offset}, {length}");
        }
        data.battleResult = data.FindResult(data.frames[^1]);
        return data;
    }

    /// <summary>The result in the last frame, which may stand behind operations.</summary>
    string FindResult(Frame last)
    {
        var ar = new LoadArchive(frameData, last.offset, last.length);
        var operations = ISimOperation.CreateAll();
        while (ar.GetRemain() > 0)
        {
            switch (ar.ReadInt8())
            {
                case FrameWriter.BattleBeginRecord:
                    return "";

                case FrameWriter.BattleResultRecord:
                    return ar.ReadString();

                case FrameWriter.OperationsRecord:
                    for (var count = ar.ReadInt16(); count > 0; count--)
                    {
                        ar.ReadInt8();      // whose
                        ISimOperation.Read(ar, operations);
                    }
                    break;
            }
        }
        return "";
    }

    /// <summary>The stored form.</summary>
    public byte[] Save()
    {
        var writer = new StoreArchive(frameData.Length + 1024);
        writer.WriteInt32(MajorVersion);
        writer.WriteInt32(MinorVersion);
        writer.WriteString(uid);
        writer.WriteString(battleType);
        writer.WriteString(sceneRes);
        writer.WriteInt32(battleTime);
        writer.WriteInt32(frameTime);
        writer.WriteInt8(groups);
        writer.WriteInt8(groupPlayers);
        writer.WriteInt8((byte)players.Count);
        foreach (var player in players)
        {
            writer.WriteInt8(player.group);
            writer.WriteString(player.uid);
            writer.WriteString(player.name);
            writer.WriteInt32(player.hero);
            writer.WriteInt32(player.skin);
        }
        writer.WriteInt32(frames.Count);
        foreach (var (offset, length) in frames)
        {
            writer.WriteInt32(offset);
            writer.WriteInt32(length);
        }
        writer.WriteBinary(frameData, 0, frameData.Length);

        var size = new byte[4];
        BinaryPrimitives.WriteInt32LittleEndian(size, writer.GetLength());
        using var file = new MemoryStream();
        file.Write(size);
        using (var packed = new ZLibStream(file, CompressionLevel.Optimal, leaveOpen: true)) packed.Write(writer.GetData(), 0, writer.GetLength());
        return file.ToArray();
    }
}
