namespace Skarn.Sim;

public sealed partial class SkillManager
{
    /// <summary>A charge state of -1 cancels, 0 presses, 1 releases. Entries of the targets may be absent.</summary>
    public void UseSkill(int skillID, ObjectID player, int chargeState, SkillTarget?[]? skillTarget = null) => throw new NotImplementedException();

    public bool CanPlayerUseSkill(ObjectID player, int skillID) => throw new NotImplementedException();

    // The player's input, by button.
    public void BeginSkill(ObjectID player, int pos) => throw new NotImplementedException();
    public void GiveupSkill(ObjectID player, int pos) => throw new NotImplementedException();

    /// <summary>Releases the skill. With <paramref name="auto"/> a skill without charge repeats by itself.</summary>
    public void ExecuteSkill(ObjectID player, int skillID, bool auto, SkillTarget? targets) => throw new NotImplementedException();

    /// <summary>Ends what the player is charging or repeating.</summary>
    public void BreakSkill(ObjectID player) => throw new NotImplementedException();

    /// <summary>For bots, which aim by turning.</summary>
    public void UseSkillToTarget(ObjectID src, ObjectID target, int skillID, int chargeState) => throw new NotImplementedException();
}
