/*
 * Heals the player who sets off the Pickup beside it by healAmount, plays the feedback, then
 * destroys its own node.
 */
namespace Skarn.Client;

public sealed class HealthPickup : Component
{
    Pickup m_Pickup = null!;

    public float healAmount;

    protected override void OnStarted()
    {
        m_Pickup = Get<Pickup>()!;
        m_Pickup.onPick += OnPick;
    }

    void OnPick(PlayerController player)
    {
        player.Heal(healAmount);
        m_Pickup.PlayPickupFeedback(player.Node);
        Node.Destroy();
    }
}
