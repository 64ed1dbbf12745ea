namespace Skarn.Sim;

/// <summary>A skill's button is released.</summary>
public sealed class SimOperationUseSkillEnd : ISimOperation
{
    /// <summary>The button.</summary>
    public int skillPos;

    /// <summary>The skill is to repeat by itself.</summary>
    public bool auto;

    /// <summary>The aimed place, relative to the player.</summary>
    public Point3 dir;

    public override SimOperationType opType => SimOperationType.UseSkillEnd;

    public override bool Deserialize(LoadArchive reader)
    {
        skillPos = reader.ReadInt32();
        auto = reader.ReadBoolean();
        dir = reader.ReadPoint3();
        return true;
    }

    public override bool Serialize(StoreArchive writer) => writer.WriteInt32(skillPos) && writer.WriteBoolean(auto) && writer.WritePoint3(dir);

    public override string ToString() => $"opType:{opType},skillPos:{skillPos},dir:{dir},auto:{auto}";
}
