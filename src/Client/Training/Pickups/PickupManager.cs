/*
 * Keeps the list of pickups in the scene: a Pickup registers when it starts and unregisters once
 * taken.
 */
namespace Skarn.Client;

/// <summary>What lies on the ground of its scene.</summary>
public sealed class PickupManager : Component
{
    static PickupManager? m_Current;

    static PickupManager() => Application.Ended += static () => m_Current = null;

    public static PickupManager? current => m_Current ? m_Current : null;

    public event Action<Pickup>? onPickup;

    public List<Pickup> pickups { get; } = [];

    protected override void OnCreated() => m_Current = this;

    public void Register(Pickup pickup) => pickups.Add(pickup);

    public void Unregister(Pickup pickup)
    {
        // Listeners run first, so they still find the taken pickup in the list and in its count.
        Listeners.Call(onPickup, listener => listener(pickup));
        pickups.Remove(pickup);
    }
}
