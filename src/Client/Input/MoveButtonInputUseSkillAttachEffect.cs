namespace Skarn.Client;

/// <summary>Shows on the skill button of the same node that nothing is left of its skill, or that something else forbids it.</summary>
public sealed class MoveButtonInputUseSkillAttachEffect : Component
{
    readonly MoveButton.BoolAdvance MainImageEnable = new(true);
    readonly MoveButton.BoolAdvance isdisAbleEffectVisible = new(false);
    SkillButton? skillButton;
    MoveButtonInputUseSkill? moveButtonInputUseSkill;

    protected override void OnStarted()
    {
        skillButton = Get<SkillButton>();
        moveButtonInputUseSkill = Get<MoveButtonInputUseSkill>();
        if (skillButton == null || moveButtonInputUseSkill == null) return;
        moveButtonInputUseSkill.skillChange += skill => skillButton.BindSkill(skill.id);
        moveButtonInputUseSkill.skillCountChange += OnSkillCountChange;
        moveButtonInputUseSkill.skillBeDisableOther += key => SetDisabled(key, true);
        moveButtonInputUseSkill.skillBeEnableOther += key => SetDisabled(key, false);
    }

    void OnSkillCountChange()
    {
        MainImageEnable.SetValue("SkillCountNull", moveButtonInputUseSkill!.skillCount >= 1);
        skillButton!.iconActive = MainImageEnable;
    }

    void SetDisabled(string key, bool disabled)
    {
        isdisAbleEffectVisible.SetValue(key, disabled);
        // While others forbid it, one that does not changes nothing.
        if (isdisAbleEffectVisible == disabled) skillButton!.SetDisableState(SkillButton.DisableType.disableOther, disabled);
    }
}
