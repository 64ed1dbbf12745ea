namespace Skarn.Sim;

/// <summary>Stored uses of skills that cost them.</summary>
public sealed class SkillCountManager : ISimLogic
{
    public int GetSkillMaxCount(int skillId) => throw new NotImplementedException();
    public int GetSkillCount(ObjectID player, int skillId) => throw new NotImplementedException();
    public void IncSkillCount(ObjectID player, int skillId, int count) => throw new NotImplementedException();
    public void DecSkillCount(ObjectID player, int skillId, int count) => throw new NotImplementedException();
}
