namespace Skarn.Sim;

/// <summary>
/// Collects what happens in one frame for all peers. Each record is one byte that says what follows.
/// A record's end can only be found by reading it. So what no peer could read must not get in: it would cost the others their input behind it.
/// </summary>
public sealed class FrameWriter
{
    public const byte BattleBeginRecord = 0;
    public const byte OperationsRecord = 1;

    /// <summary>Only in stored battles, as the last of all.</summary>
    public const byte BattleResultRecord = 2;

    /// <summary>Beyond every battlefield. Where ways are longer still, their squares fit into no number, and each peer would write errors without end.</summary>
    static readonly Fix64 Farthest = (Fix64)10_000;

    readonly StoreArchive writer = new(256);
    readonly LoadArchive reader = new();
    readonly ISimOperation[] operations = ISimOperation.CreateAll();

    public void Add(BeginRecord begin) => begin.WriteTo(writer);

    public void Add(int playerIndex, ISimOperation operation)
    {
        writer.WriteInt8(OperationsRecord);
        writer.WriteInt16(1);
        writer.WriteInt8((byte)playerIndex);
        writer.WriteInt8((byte)operation.opType);
        operation.Serialize(writer);
    }

    /// <summary>Adds an operation as its player's machine sent it. False, with a line in the log, when it is not one whole operation, or aims at no place of a battle.</summary>
    public bool Add(int playerIndex, byte[] message, int start, int length)
    {
        try
        {
            reader.SetData(message, start, length);
            var operation = ISimOperation.Read(reader, operations);
            if (reader.GetRemain() > 0) throw new InvalidDataException("too long");
            if (IsTooFar(operation)) throw new InvalidDataException("too far");
            Add(playerIndex, operation);
            return true;
        }
        catch (InvalidDataException e)
        {
            Logger.Error($"operation of player {playerIndex} dropped, {e.Message}");
            return false;
        }
    }

    static bool IsTooFar(ISimOperation operation)
    {
        var place = operation switch
        {
            SimOperationMove move => move.beginPos,
            SimOperationStopMove stop => stop.stopPos,
            SimOperationUseSkillEnd skill => skill.dir,
            _ => Point3.Zero,
        };
        return IsFar(place.mx) || IsFar(place.my) || IsFar(place.mz);

        static bool IsFar(Fix64 way) => way > Farthest || way < -Farthest;
    }

    public void AddResult(string battleResult)
    {
        writer.WriteInt8(BattleResultRecord);
        writer.WriteString(battleResult);
    }

    /// <summary>The frame's bytes. The next frame begins empty.</summary>
    public byte[] TakeFrame()
    {
        var frame = writer.GetData()[..writer.GetLength()];
        writer.Seek(0);
        return frame;
    }
}
