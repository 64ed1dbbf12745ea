using System.Numerics;

namespace Skarn.Client;

/// <summary>Tells <see cref="ComplexPublicData"/> after each frame where the skill button on the same node aims.</summary>
public sealed class MoveButtonInputAim : Component
{
    SkillButton? skillButton;

    public MoveButtonInputUseSkill? moveButtonInputUseSkill { get; private set; }

    protected override void OnStarted()
    {
        skillButton = Get<SkillButton>();
        moveButtonInputUseSkill = Get<MoveButtonInputUseSkill>();
    }

    protected override void OnAfterFrame()
    {
        if (skillButton != null) HandleAim(skillButton.isDraging ? skillButton.directionWord : null);
    }

    // A window that closes under the finger must not leave the player turned for good.
    protected override void OnDisabled()
    {
        if (Application.IsRunning) HandleAim(null);
    }

    public void HandleAim(Vector3? dir)
    {
        if (moveButtonInputUseSkill?.skillButton?.skill != null) ComplexPublicData.Instance.AddDirectionInput(this, dir);
    }
}
