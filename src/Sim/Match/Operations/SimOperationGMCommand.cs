namespace Skarn.Sim;

#pragma warning disable SK0001 // Floating values only pass through.

/// <summary>Commands of a developer.</summary>
public sealed class SimOperationGMCommand : ISimOperation
{
    public readonly List<GmCommand> commands = [];

    /// <summary>Values stand under their names; some commands have none.</summary>
    public sealed record GmCommand(GMCommandType command, OrderedDictionary<string, VarData>? values = null);

    public override SimOperationType opType => SimOperationType.GMCommand;

    /// <summary>False at a value of unknown kind: nothing behind it can be read.</summary>
    public override bool Deserialize(LoadArchive reader)
    {
        commands.Clear();
        var count = reader.ReadInt32();
        for (var i = 0; i < count; i++)
        {
            var command = (GMCommandType)reader.ReadInt32();
            var valueCount = reader.ReadInt32();
            var values = valueCount > 0 ? new OrderedDictionary<string, VarData>() : null;
            for (var j = 0; j < valueCount; j++)
            {
                var name = reader.ReadString();
                if (ReadValue(reader) is not { IsNull: false } value) return false;
                values![name] = value;
            }
            commands.Add(new(command, values));
        }
        return true;
    }

    static VarData ReadValue(LoadArchive reader) => (VarType)reader.ReadInt8() switch
    {
        VarType.Boolean => reader.ReadBoolean(),
        VarType.Int8 => reader.ReadInt8(),
        VarType.Int16 => reader.ReadInt16(),
        VarType.Int32 => reader.ReadInt32(),
        VarType.Int64 => reader.ReadInt64(),
        VarType.Float => reader.ReadFloat(),
        VarType.Double => reader.ReadDouble(),
        VarType.String => reader.ReadString(),
        _ => VarData.Null,
    };

    public override bool Serialize(StoreArchive writer)
    {
        writer.WriteInt32(commands.Count);
        foreach (var (command, values) in commands)
        {
            writer.WriteInt32((int)command);
            writer.WriteInt32(values?.Count ?? 0);
            foreach (var (name, value) in values ?? [])
            {
                writer.WriteString(name);
                writer.WriteInt8((byte)value.nType);
                if (!WriteValue(writer, value)) return false;
            }
        }
        return true;
    }

    static bool WriteValue(StoreArchive writer, VarData value) => value.nType switch
    {
        VarType.Boolean => writer.WriteBoolean((bool)value),
        VarType.Int8 => writer.WriteInt8((byte)value),
        VarType.Int16 => writer.WriteInt16((short)value),
        VarType.Int32 => writer.WriteInt32((int)value),
        VarType.Int64 => writer.WriteInt64((long)value),
        VarType.Float => writer.WriteFloat((float)value),
        VarType.Double => writer.WriteDouble((double)value),
        VarType.String => writer.WriteString((string)value),
        _ => false,
    };
}

public enum GMCommandType
{
    createPlayer = 1,
    destroyPlayer = 2,
    useSkill = 3,
    setPlayerProperty = 4,
    setCanMove = 5,
    createCandyItem = 6,
    finishBattle = 7,
}
