/*
 * Tells whether a skill cools down, sets what is left of a cooldown, and changes the length of
 * later ones. CooldownManager keeps the cooldowns under the id from CooldownId, so skills of one
 * group are touched together, while the changes to a slot's length lie in its skillRec row.
 * FullCooldown joins those with cdTime, both here and when PaySkill begins a cooldown.
 */
namespace Skarn.Sim;

public sealed partial class SkillManager
{
    /// <summary>Under what the skill cools down: its group, or itself.</summary>
    static int CooldownId(RoleSkillConfig config, int skillId) => config.group == -1 ? skillId : config.group;

    /// <summary>How long the skill cools down in that slot.</summary>
    static int FullCooldown(RoleSkillConfig config, Slot slot, int extraPercent = 0) => config.cdTime * (100 + slot.cdPercent + extraPercent) / 100 + slot.cdFixed;

    /// <summary>
    /// An id outside the skill list has no config, and the answer is then false.
    /// </summary>
    public bool IsSkillCooldown(ObjectID player, int skillId) =>
        GetSkillFixedConfig(skillId) is { } config && mCooldownManager.IsCooldown(player, CooldownId(config, skillId));

    /// <summary>Leaves so many percent of the whole cooldown.</summary>
    public void HandCdTime(ObjectID player, int skillID, int percentAll, int percentLeft, int fixedValue, CdDecType cdOpType)
    {
        if (GetSkillFixedConfig(skillID) is not { } config || FindSlot(player, SkillRecCol.skillId, skillID) is not { } slot) return;
        // With cdTime 8000, cdPercent -25 and cdFixed 500 the whole is 6500, and a percentAll of
        // 50 leaves 3250.
        var all = FullCooldown(config, slot);
        mCooldownManager.ResestCooldownStartTime(player, CooldownId(config, skillID), all * Math.Clamp(percentAll, 0, 100) / 100, all);
    }

    public void HandCdTime(ObjectID player, RoleSkillConfig.UIBulletID UIPos, int percentAll, int percentLeft, int fixedValue, CdDecType cdOpType)
    {
        var skillId = GetSkillIdByUIPos(player, UIPos);
        if (skillId >= 0) HandCdTime(player, skillId, percentAll, percentLeft, fixedValue, cdOpType);
    }

    /// <summary>Lengthens or shortens the later cooldowns of the skill's button.</summary>
    public void HandMaxCd(ObjectID player, int skillID, int percentAll, int fixedValue) => ChangeCooldowns(player, FindSlot(player, SkillRecCol.skillId, skillID), percentAll, fixedValue);
    public void HandMaxCd(ObjectID player, RoleSkillConfig.UIBulletID targetUIPos, int percentAll, int fixedValue) =>
        ChangeCooldowns(player, FindSlot(player, SkillRecCol.uiPos, (int)targetUIPos), percentAll, fixedValue);

    /// <summary>
    /// Changes add up over calls, +10 and then -30 leaving -20, so a change is taken back by
    /// passing the same values negated.
    /// </summary>
    static void ChangeCooldowns(ObjectID player, Slot? found, int percentAll, int fixedValue)
    {
        if (found is not { } slot) return;
        SetSlot(player, slot, SkillRecCol.cdPercent, slot.cdPercent + percentAll);
        SetSlot(player, slot, SkillRecCol.cdFixed, slot.cdFixed + fixedValue);
    }
}
