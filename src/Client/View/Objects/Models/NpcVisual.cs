/*
 * Passes births, hits and animator values on to the animator below its node. That animator is
 * looked up once, in OnCreated; without one the triggers and numbers go nowhere.
 */
namespace Skarn.Client;

/// <summary>Lets an NPC's model move as the battle says.</summary>
public sealed class NpcVisual : Component, ITakeDamageHandler, ISetAnimatorHandler
{
    Animator? m_curAnimator;

    protected override void OnCreated()
    {
        Node.GetOrAdd<EffectList>();
        m_curAnimator = Node.GetBelow<Animator>();
        Node.GetOrAdd<PlayablePlayComponent>().SetAnimator(m_curAnimator);
        Get<SoundSource>()?.Output = AudioMixerManager.GetEffectAudioGroup();
    }

    public void Born() => SetTrigger("Born");

    public void TakeDamage(int damage) => SetTrigger("BeHit");

    public void SetTrigger(string name) => m_curAnimator?.SetTrigger(name);

    public void SetInteger(string name, int value) => m_curAnimator?.SetInt(name, value);
}
