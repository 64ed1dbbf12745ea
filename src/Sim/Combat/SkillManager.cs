namespace Skarn.Sim;

/// <summary>
/// The players' skills. This file holds which skills they have and whether those are enabled; how one is used stands in <c>SkillManager.Use.cs</c>,
/// changes of cooldowns in <c>SkillManager.Cooldowns.cs</c>.
/// </summary>
public sealed partial class SkillManager : ISimLogic
{
    public static SkillManager Instance => Module<SkillManager>();

    /// <summary>Gives the role a skill at the button, or, when that is 0 or less, at one of the skill's own.</summary>
    public int AddSkillWithSkillName(string skillName, ObjectID roleInsId, int uiPosWhenNewSkill) => throw new NotImplementedException();

    /// <summary>Puts another skill at the button. Who was charging there goes on with the new one.</summary>
    public void ChangeSkill(ObjectID player, int UIPos, int targetSkillId) => throw new NotImplementedException();

    /// <summary>Counts the skill's enables and disables, which must pair up.</summary>
    public void ChangeSkillStateOther(ObjectID player, int targetSkillId, bool enableState) => throw new NotImplementedException();
    public void ChangeSkillStateOther(ObjectID player, RoleSkillConfig.UIBulletID targetUiPos, bool enableState) => throw new NotImplementedException();

    /// <summary>Sets one of the named flags that enable a skill together; "directAllow" makes it free to use.</summary>
    public void ChangeSkillStateSelf(ObjectID player, int targetSkillId, string enableKey, bool enableState) => throw new NotImplementedException();
    public void ChangeSkillStateSelf(ObjectID player, RoleSkillConfig.UIBulletID targetUIPos, string enableKey, bool enableState) => throw new NotImplementedException();

    /// <summary>The skill at that button, or -1.</summary>
    public int GetSkillID(ObjectID obj, int uiBulletID) => throw new NotImplementedException();
    public int GetSkillIdByUIPos(ObjectID player, RoleSkillConfig.UIBulletID targetUIPos) => throw new NotImplementedException();

    public static RoleSkillConfig? GetSkillFixedConfig(int skillID) => throw new NotImplementedException();

    public bool IsSkillCooldown(ObjectID player, int skillId) => throw new NotImplementedException();
}
