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
}
