/*
 * Gives expAmount to the player who sets off the Pickup beside it, plays the feedback, then
 * destroys its own node.
 */
namespace Skarn.Client;

public sealed class ExpPickup : Component
{
    Pickup m_Pickup = null!;

    public int expAmount;

    protected override void OnStarted()
    {
        m_Pickup = Get<Pickup>()!;
        m_Pickup.onPick += OnPick;
    }

    void OnPick(PlayerController player)
    {
        player.AddExp(expAmount);
        m_Pickup.PlayPickupFeedback(player.Node);
        Node.Destroy();
    }
}
