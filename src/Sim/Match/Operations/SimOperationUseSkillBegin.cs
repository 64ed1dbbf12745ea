namespace Skarn.Sim;

/// <summary>A skill's button is pressed.</summary>
public sealed class SimOperationUseSkillBegin : ISimOperation
{
    /// <summary>The button.</summary>
    public int skillPos;

    /// <summary>The heading to aim at; below 0 for none.</summary>
    public int angle;

    public override SimOperationType opType => SimOperationType.UseSkillBegin;

    public override bool Deserialize(LoadArchive reader)
    {
        skillPos = reader.ReadInt32();
        angle = reader.ReadInt32();
        return true;
    }

    public override bool Serialize(StoreArchive writer) => writer.WriteInt32(skillPos) && writer.WriteInt32(angle);

    public override string ToString() => $"opType:{opType},skillPos:{skillPos},angle:{angle}";
}
