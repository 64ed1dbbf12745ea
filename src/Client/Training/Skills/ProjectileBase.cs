using System.Text.Json.Serialization;

namespace Skarn.Client;

/// <summary>Something that can be shot at foes. What it is, a component beside it says.</summary>
public sealed class ProjectileBase : Component
{
    /// <summary>With the place that it comes from.</summary>
    public event Action<Node?>? onShoot;
    public event Action? onEnd;

    [JsonIgnore] public float attack { get; set; }

    public void Shoot(Node? firePoint) => Listeners.Call(onShoot, listener => listener(firePoint));
    public void End() => Listeners.Call(onEnd, static listener => listener());

    /// <summary>Nothing for what cannot be hurt.</summary>
    internal void Hit(Collider collider, PlayerController? source) => collider.Get<Damageable>()?.InflictDamage(attack, source?.Node);
}
