/*
 * Keeps how often a player can still use each skill that is paid in stored uses, with all state in
 * the rows of the player's skillCountRec; SkillManager asks for the count before a use and lowers
 * it when the use is paid.
 */
namespace Skarn.Sim;

/// <summary>Stored uses of skills that cost them.</summary>
public sealed class SkillCountManager : ISimLogic
{
    public int GetSkillMaxCount(int skillId)
    {
        if (skillId >= 0 && skillId < Config.skillConfigs.Count) return Config.skillConfigs[skillId].cost_Count_MaxCount;
        Engine.logger.Error("GetSkillMaxCount Error! id: " + skillId);
        return 1;
    }

    public int GetSkillCount(ObjectID player, int skillId)
    {
        var row = FindRow(player, skillId);
        return row < 0 ? 0 : (int)Engine.QueryRecordGrid(player, Rec.skillCountRec, row, (int)SkillCountRecCol.stored);
    }

    public void IncSkillCount(ObjectID player, int skillId, int count)
    {
        // FindRow gives -1 for a missing record too, and a row can be added only where the record
        // exists.
        if (!Engine.ExistsRecord(player, Rec.skillCountRec)) return;
        var row = FindRow(player, skillId);
        // With a maximum of 5, 4 stored and 3 more given, the row ends at 5.
        if (row < 0) Engine.AddRecordRow(player, Rec.skillCountRec, skillId, count, ObjectID.Null);
        else Engine.SetRecordGrid(player, Rec.skillCountRec, row, (int)SkillCountRecCol.stored, Math.Min(GetSkillMaxCount(skillId), GetSkillCount(player, skillId) + count));
    }

    public void DecSkillCount(ObjectID player, int skillId, int count)
    {
        var row = FindRow(player, skillId);
        if (row >= 0) Engine.SetRecordGrid(player, Rec.skillCountRec, row, (int)SkillCountRecCol.stored, Math.Max(GetSkillCount(player, skillId) - count, 0));
    }

    static int FindRow(ObjectID player, int skillId)
    {
        var counts = Engine.GetRecord(player, Rec.skillCountRec);
        return counts.isNull ? -1 : counts.FindRow((int)SkillCountRecCol.skillId, skillId);
    }
}
