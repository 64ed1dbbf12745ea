namespace Skarn.Sim;

/// <summary>
/// One input of a player. On the wire stands the type as one byte, then what <see cref="Serialize"/> writes.
/// Objects are used again for the next operation of their type: copy what you keep.
/// </summary>
public abstract class ISimOperation
{
    public abstract SimOperationType opType { get; }

    public abstract bool Deserialize(LoadArchive reader);
    public abstract bool Serialize(StoreArchive writer);

    /// <summary>One object of each type, by <see cref="SimOperationType"/>.</summary>
    public static ISimOperation[] CreateAll() =>
    [
        new SimOperationRotateTarget(),
        new SimOperationMove(),
        new SimOperationStopMove(),
        new SimOperationUseSkillBegin(),
        new SimOperationUseSkillGiveUp(),
        new SimOperationUseSkillEnd(),
        new SimOperationChangeSkill(),
        new SimOperationExpress(),
        new SimOperationGMCommand(),
    ];

    /// <summary>Reads an operation, its type first, into the object for that type. One that nobody knows or that is cut off fails with <see cref="InvalidDataException"/>.</summary>
    public static ISimOperation Read(LoadArchive reader, ISimOperation[] operations)
    {
        var type = reader.ReadInt8();
        if (type >= operations.Length || !operations[type].Deserialize(reader)) throw new InvalidDataException($"illegal operation {(SimOperationType)type}");
        return operations[type];
    }
}
