namespace Skarn.Sim;

public sealed class SimOperationStopMove : ISimOperation
{
    /// <summary>Where the player stood on its own screen.</summary>
    public Point3 stopPos;

    public override SimOperationType opType => SimOperationType.StopMove;

    public override bool Deserialize(LoadArchive reader)
    {
        stopPos = reader.ReadPoint3();
        return true;
    }

    public override bool Serialize(StoreArchive writer) => writer.WritePoint3(stopPos);

    public override string ToString() => $"opType:{opType},stopPos:{stopPos}";
}
