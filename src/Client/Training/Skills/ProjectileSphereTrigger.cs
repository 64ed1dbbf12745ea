using System.Numerics;

namespace Skarn.Client;

/// <summary>Hurts everybody near again and again while it lasts.</summary>
public sealed class ProjectileSphereTrigger : Component
{
    readonly List<Collider> m_Found = [];
    ProjectileBase m_Projectile = null!;
    double m_NextTime;

    /// <summary>Who shoots; the one it belongs to when nothing is said.</summary>
    public PlayerController? source;
    public float radius = 100;

    /// <summary>Seconds between two hits.</summary>
    public float interval = 0.1f;

    /// <summary>To each side of where it looks, in degrees; 0 is all around.</summary>
    public float angle;
    public LayerMask collideWith;
    public List<Collider> ignoreColliders = [];

    protected override void OnCreated()
    {
        if (!source) source = Node.GetAbove<PlayerController>();
        m_Projectile = Get<ProjectileBase>()!;
        m_Projectile.onShoot += _ => Node.Active = true;
        m_Projectile.onEnd += () => Node.Active = false;
        Node.Active = false;
    }

    protected override void OnFixedStep()
    {
        if (Time.Now < m_NextTime) return;
        m_NextTime = Time.Now + interval;
        m_Found.Clear();
        Ground.Current.Overlap(Node.Position, radius, collideWith, m_Found);
        foreach (var collider in m_Found)
            if (!ignoreColliders.Contains(collider) && IsAhead(collider.Node)) m_Projectile.Hit(collider, source);
    }

    bool IsAhead(Node target)
    {
        if (angle == 0) return true;
        var way = (target.Position - Node.Position) with { Y = 0 };
        // Nobody can be beside something that he stands on.
        return way == Vector3.Zero || Vector3.Dot(Vector3.Normalize(way), Node.Forward) >= MathF.Cos(angle * MathF.PI / 180);
    }
}
