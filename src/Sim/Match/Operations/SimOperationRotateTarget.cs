namespace Skarn.Sim;

public sealed class SimOperationRotateTarget : ISimOperation
{
    /// <summary>Degrees.</summary>
    public int targetAngle { get; set; }

    /// <summary>0 turns at once.</summary>
    public int rotateSpeed { get; set; }

    public override SimOperationType opType => SimOperationType.RotateTarget;

    public override bool Deserialize(LoadArchive reader)
    {
        targetAngle = reader.ReadInt32();
        rotateSpeed = reader.ReadInt32();
        return true;
    }

    public override bool Serialize(StoreArchive writer) => writer.WriteInt32(targetAngle) && writer.WriteInt32(rotateSpeed);

    public override string ToString() => $"opType:{opType},targetAngle:{targetAngle},rotateSpeed:{rotateSpeed}";
}
