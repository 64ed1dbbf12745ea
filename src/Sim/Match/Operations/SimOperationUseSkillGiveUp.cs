namespace Skarn.Sim;

/// <summary>A pressed skill is cancelled.</summary>
public sealed class SimOperationUseSkillGiveUp : ISimOperation
{
    /// <summary>The button.</summary>
    public int skillPos;

    public override SimOperationType opType => SimOperationType.UseSkillGiveUp;

    public override bool Deserialize(LoadArchive reader)
    {
        skillPos = reader.ReadInt32();
        return true;
    }

    public override bool Serialize(StoreArchive writer) => writer.WriteInt32(skillPos);

    public override string ToString() => $"opType:{opType},skillPos:{skillPos}";
}
