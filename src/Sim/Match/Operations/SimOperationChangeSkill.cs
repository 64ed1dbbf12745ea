namespace Skarn.Sim;

public sealed class SimOperationChangeSkill : ISimOperation
{
    /// <summary>The button.</summary>
    public int uIBulletID;
    public int targetSkillId;

    public override SimOperationType opType => SimOperationType.ChangeSkill;

    public override bool Deserialize(LoadArchive reader)
    {
        uIBulletID = reader.ReadInt32();
        targetSkillId = reader.ReadInt32();
        return true;
    }

    public override bool Serialize(StoreArchive writer) => writer.WriteInt32(uIBulletID) && writer.WriteInt32(targetSkillId);

    public override string ToString() => $"opType:{opType},uIBulletID:{uIBulletID},targetSkillId:{targetSkillId}";
}
