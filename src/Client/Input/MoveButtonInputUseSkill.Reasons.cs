using Skarn.Sim;

namespace Skarn.Client;

// Why the skill cannot be used. Each question answers whether its reason allows the use, and shows it on the button.
public sealed partial class MoveButtonInputUseSkill
{
    const string ReplaceModel = "SkillReplaceModel", CantUse = "SkillCantUse", OtherEnable = "OhterEnable";

    /// <summary>A reason holds, by its name.</summary>
    public event Action<string>? skillBeDisableOther;
    public event Action<string>? skillBeEnableOther;

    void OnReplaceModel(AttrCallbackPara change) => RefreshSkillReplaceModelState();
    void OnCantUseSkill(AttrCallbackPara change) => RefreshCantUseSkillState();

    /// <summary>The simulation has ended or begun to repeat a skill: a held button starts anew. One that aims would lose its charge.</summary>
    void OnAutoSkillId(AttrCallbackPara change)
    {
        if (s_aiming != this) skillButton!.inputBegin = false;
    }

    void RefreshReasons()
    {
        RefreshSkillReplaceModelState();
        RefreshCantUseSkillState();
        RefreshEnableStateSelf();
    }

    /// <summary>The player looks like something that cannot use the skill.</summary>
    public bool RefreshSkillReplaceModelState()
    {
        if (mainRole == null) return false;
        // Said also for a skill that does not care: the one before it on the button may have.
        var replaced = skillButton?.skill?.config is { cantUseByReplaceModel: true } && (string)mainRole.QueryAttr(Attr.replaceModel) != "";
        return Show(ReplaceModel, replaced, SkillButton.CanUseSkillType.replaceModelState, SkillButton.DisableType.replaceModelState);
    }

    public bool RefreshCantUseSkillState()
    {
        if (mainRole == null) return false;
        var blocks = (int)mainRole.QueryAttr(Attr.cantUseSkill);
        return blocks < 0 || Show(CantUse, blocks >= 1, SkillButton.CanUseSkillType.cantUseSkillState, SkillButton.DisableType.cantUseSkillState);
    }

    public bool RefreshEnableStateOther(int enableState) =>
        mainRole != null && Show(OtherEnable, enableState < 1, SkillButton.CanUseSkillType.enableStateOther, SkillButton.DisableType.disableOther);

    /// <summary>The skill keeps itself off.</summary>
    public bool RefreshEnableStateSelf()
    {
        if (mainRole == null || skillButton == null) return false;
        var row = mainRole.FindRecordRow(Rec.skillRec, (int)SkillRecCol.skillId, skillButton.skillID);
        if (row < 0) return false;
        var usable = aimModeDynamic == AimMode.auto || (int)mainRole.QueryRecordGridValue(Rec.skillRec, row, (int)SkillRecCol.enableState) >= 1;
        skillButton.SetCanUseSkill(SkillButton.CanUseSkillType.enableStateSelf, !usable);
        return usable;
    }

    /// <summary>The player aims another skill already. What is shown of the aim is that one's.</summary>
    bool holdsAnother => s_aiming != this && s_aiming is { Running: true };

    /// <summary>The skill goes where the button is pulled at the release, or charges until then. Any other goes off at the touch.</summary>
    bool isAimed => aimModeDynamic is AimMode.hand or AimMode.selectPos || (aimModeDynamic == AimMode.auto && skillButton!.skill?.config is { maxChargeTime: not 0 });

    /// <summary>Nobody aims two skills at once.</summary>
    public bool waitsForAnother => holdsAnother && isAimed;

    bool Show(string key, bool holds, SkillButton.CanUseSkillType cantUse, SkillButton.DisableType disable)
    {
        (holds ? skillBeDisableOther : skillBeEnableOther)?.Invoke(key);
        skillButton!.SetCanUseSkill(cantUse, holds);
        skillButton.SetDisableState(disable, holds);
        return !holds;
    }
}
