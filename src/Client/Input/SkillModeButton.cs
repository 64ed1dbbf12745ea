namespace Skarn.Client;

/// <summary>Lets the player choose whether a skill aims by itself.</summary>
public sealed class SkillModeButton : Component, IPointerClick
{
    public MoveButtonInputUseSkill? target;
    public Label? label;

    /// <summary>Hidden while the skill is always aimed in the same way.</summary>
    public Node? content;
    public EventList TurnToAuto = new();
    public EventList TurnToHand = new();

    protected override void OnStarted()
    {
        target?.skillChange += OnSkillChange;
        ShowMode();
    }

    void OnSkillChange(SkillConfig skill) => ShowMode();

    public void OnPointerClick(PointerEvent pointer)
    {
        target?.ChangeAimMode();
        ShowMode();
    }

    void ShowMode()
    {
        if (target is not { aimModeDynamic: var mode }) return;
        content?.Active = target.skillButton?.skill is { replaceAimModeEnable: true };
        label?.text = mode.ToString();
        if (mode == AimMode.hand) TurnToHand.Raise();
        if (mode == AimMode.auto) TurnToAuto.Raise();
    }
}
