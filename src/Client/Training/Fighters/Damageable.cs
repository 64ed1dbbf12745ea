namespace Skarn.Client;

/// <summary>Beside a collider: whoever it belongs to is hurt when something hits it.</summary>
public sealed class Damageable : Component
{
    public PlayerController? player { get; private set; }

    protected override void OnCreated() => player = Node.GetAbove<PlayerController>();

    public void InflictDamage(float damage, Node? source)
    {
        if (player) player.TakeDamage(damage, source);
    }
}
