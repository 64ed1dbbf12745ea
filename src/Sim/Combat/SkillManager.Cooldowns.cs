namespace Skarn.Sim;

public sealed partial class SkillManager
{
    /// <summary>Leaves so many percent of the whole cooldown.</summary>
    public void HandCdTime(ObjectID player, int skillID, int percentAll, int percentLeft, int fixedValue, CdDecType cdOpType) => throw new NotImplementedException();
    public void HandCdTime(ObjectID player, RoleSkillConfig.UIBulletID UIPos, int percentAll, int percentLeft, int fixedValue, CdDecType cdOpType) => throw new NotImplementedException();

    /// <summary>Lengthens or shortens the later cooldowns of the skill's button.</summary>
    public void HandMaxCd(ObjectID player, int skillID, int percentAll, int fixedValue) => throw new NotImplementedException();
    public void HandMaxCd(ObjectID player, RoleSkillConfig.UIBulletID targetUIPos, int percentAll, int fixedValue) => throw new NotImplementedException();
}
