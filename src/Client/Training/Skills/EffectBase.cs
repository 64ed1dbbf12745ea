/*
 * Changes a PlayerController when a Skill begins or for as long as a Buffer is active. Both
 * collect the effects of their node with AllOn when they are created and call OnActive on each in
 * turn; a Buffer later calls OnDeactive with the source it kept. The effects remember nothing
 * about the player, so an undo is a fixed opposite step and not a return to a stored state.
 */
namespace Skarn.Client;

/// <summary>What a <see cref="Skill"/> or <see cref="Buffer"/> beside it does to who uses or has it. Skills never undo it.</summary>
public abstract class EffectBase : Component
{
    public virtual void OnActive(PlayerController source) { }
    public virtual void OnDeactive(PlayerController source) { }

    /// <summary>
    /// The list is a snapshot: an effect added to the node after its Skill or Buffer was created is
    /// not called.
    /// </summary>
    internal static List<EffectBase> AllOn(Node node) => [.. node.Components.OfType<EffectBase>()];
}

public sealed class ActiveSkillEffect : EffectBase
{
    public string id = "";

    public override void OnActive(PlayerController source) => source.GetSkill(id)?.SetActive(true);
    /// <summary>
    /// Skill counts these calls: one that starts at 0 stands at 2 under two buffers, and at 1,
    /// still active, when the first ends.
    /// </summary>
    public override void OnDeactive(PlayerController source) => source.GetSkill(id)?.SetActive(false);
}

public sealed class DeactiveSkillEffect : EffectBase
{
    public string id = "";

    public override void OnActive(PlayerController source) => source.GetSkill(id)?.SetActive(false);
    /// <summary>
    /// Gives back one count only: a skill at 1 falls to -1 under two buffers and is still off, at
    /// 0, when the first ends.
    /// </summary>
    public override void OnDeactive(PlayerController source) => source.GetSkill(id)?.SetActive(true);
}

public sealed class AddAttackEffect : EffectBase
{
    public float value = 1;

    public override void OnActive(PlayerController source) => source.AddAttack(value);
    /// <summary>
    /// Takes off the value of this moment, so it must not change while the buffer lasts.
    /// </summary>
    public override void OnDeactive(PlayerController source) => source.AddAttack(-value);
}

public sealed class AddBufferEffect : EffectBase
{
    public string id = "";

    /// <summary>
    /// Without an OnDeactive, the end of a buffer beside it takes nothing back.
    /// </summary>
    public override void OnActive(PlayerController source) => source.AddBuffer(id);
}

public sealed class SwitchBufferEffect : EffectBase
{
    public string id = "";

    public override void OnActive(PlayerController source) => source.SwitchBuffer(id);
}

public sealed class InvisibleEffect : EffectBase
{
    /// <summary>Of a visual.</summary>
    public string id = "";

    public override void OnActive(PlayerController source) => source.GetVisual(id)?.Active = false;
    public override void OnDeactive(PlayerController source) => source.GetVisual(id)?.Active = true;
}

public sealed class VisibleEffect : EffectBase
{
    /// <summary>Of a visual.</summary>
    public string id = "";

    public override void OnActive(PlayerController source) => source.GetVisual(id)?.Active = true;
    public override void OnDeactive(PlayerController source) => source.GetVisual(id)?.Active = false;
}

public sealed class LimitMoveEffect : EffectBase
{
    public override void OnActive(PlayerController source) => source.AddCantMove();
    public override void OnDeactive(PlayerController source) => source.RemoveCantMove();
}

public sealed class ScaleEffect : EffectBase
{
    public float scale = 1.5f;

    public override void OnActive(PlayerController source) => source.SetScale(scale);
    /// <summary>
    /// Sets 1 whatever the scale was before.
    /// </summary>
    public override void OnDeactive(PlayerController source) => source.SetScale(1);
}
