namespace Skarn.Sim;

/// <summary>The player shows an expression.</summary>
public sealed class SimOperationExpress : ISimOperation
{
    public int index;

    public override SimOperationType opType => SimOperationType.Express;

    public override bool Deserialize(LoadArchive reader)
    {
        index = reader.ReadInt32();
        return true;
    }

    public override bool Serialize(StoreArchive writer) => writer.WriteInt32(index);

    public override string ToString() => $"opType:{opType},index:{index}";
}
