namespace Skarn.Sim;

public sealed class SimOperationMove : ISimOperation
{
    /// <summary>Degrees.</summary>
    public int angle;

    /// <summary>Where the player stood on its own screen.</summary>
    public Point3 beginPos;

    public override SimOperationType opType => SimOperationType.Move;

    public override bool Deserialize(LoadArchive reader)
    {
        angle = reader.ReadInt32();
        beginPos = reader.ReadPoint3();
        return true;
    }

    public override bool Serialize(StoreArchive writer) => writer.WriteInt32(angle) && writer.WritePoint3(beginPos);

    public override string ToString() => $"opType:{opType},angle:{angle},beginPos:{beginPos}";
}
