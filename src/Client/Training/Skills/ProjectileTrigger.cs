namespace Skarn.Client;

/// <summary>Hurts whoever comes into it while it lasts, once each time.</summary>
public sealed class ProjectileTrigger : Component, ITriggerEnter
{
    ProjectileBase m_Projectile = null!;

    /// <summary>Who shoots; the one it belongs to when nothing is said.</summary>
    public PlayerController? source;
    public List<Collider> ignoreColliders = [];

    protected override void OnCreated()
    {
        if (!source) source = Node.GetAbove<PlayerController>();
        m_Projectile = Get<ProjectileBase>()!;
        m_Projectile.onShoot += _ => Node.Active = true;
        m_Projectile.onEnd += () => Node.Active = false;
        Get<Collider>()!.Trigger = true;
        Node.GetOrAdd<Body>().Kinematic = true;
        Node.Active = false;
    }

    public void OnTriggerEnter(Collider other)
    {
        if (!ignoreColliders.Contains(other)) m_Projectile.Hit(other, source);
    }
}
