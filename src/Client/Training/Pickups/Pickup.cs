using System.Numerics;

namespace Skarn.Client;

/// <summary>Lies on the training ground until somebody walks over it. What it gives, a component beside it says.</summary>
public sealed class Pickup : Component, ITriggerEnter
{
    bool m_HasPlayedFeedback;
    PickupManager? m_PickupManager;

    public string id = "";
    public Template? pickupVFXPrefab;
    public float pickupVFXLifeTime = 3;

    /// <summary>With who takes it: the hero, or a foe.</summary>
    public event Action<PlayerController>? onPick;

    protected override void OnStarted()
    {
        m_PickupManager = PickupManager.current;
        m_PickupManager?.Register(this);
    }

    public void OnTriggerEnter(Collider other)
    {
        if (other.Get<PlayerController>() is not { } player) return;
        Listeners.Call(onPick, listener => listener(player));
        m_PickupManager?.Unregister(this);
    }

    public void PlayPickupFeedback(Node picker)
    {
        if (m_HasPlayedFeedback) return;
        m_HasPlayedFeedback = true;
        if (pickupVFXPrefab?.Clone(Node.Position, Quaternion.Identity) is not { } effect) return;
        effect.GetBelow<FlyParticleToTarget>(includeInactive: true)?.SetTarget(picker);
        effect.Destroy(pickupVFXLifeTime);
    }
}
