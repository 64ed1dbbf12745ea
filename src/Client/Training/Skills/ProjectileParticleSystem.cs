namespace Skarn.Client;

/// <summary>Shoots a particle that flies on until it meets something.</summary>
public sealed class ProjectileParticleSystem : Component
{
    ProjectileBase m_Projectile = null!;
    ParticleSystem m_ParticleSystem = null!;
    Particle[] m_Particles = [];

    /// <summary>Who shoots; the one it belongs to when nothing is said.</summary>
    public PlayerController? source;
    public LayerMask collidesWith;

    /// <summary>Units each second.</summary>
    public float speed = 3000;
    public float radius = 100;
    public List<Collider> ignoreColliders = [];
    public Template? hitVFXPrefab;
    public float hitVFXLifeTime = 2;

    protected override void OnCreated()
    {
        if (!source) source = Node.GetAbove<PlayerController>();
        m_Projectile = Get<ProjectileBase>()!;
        m_Projectile.onShoot += OnShoot;
        m_ParticleSystem = Get<ParticleSystem>()!;
        m_ParticleSystem.Local = m_ParticleSystem.PlayOnStart = m_ParticleSystem.Emission = false;
        m_ParticleSystem.Speed = speed;
        m_Particles = new Particle[m_ParticleSystem.MaxCount];
    }

    void OnShoot(Node? firePoint)
    {
        if (firePoint)
        {
            Node.Position = firePoint.Position;
            Node.Rotation = firePoint.Rotation;
        }
        m_ParticleSystem.Emit(1);
    }

    // When all particles have moved.
    protected override void OnAfterFrame()
    {
        var count = m_ParticleSystem.Read(m_Particles);
        if (count == 0) return;
        for (var i = 0; i < count; i++) Test(ref m_Particles[i]);
        m_ParticleSystem.Write(m_Particles.AsSpan(0, count));
    }

    void Test(ref Particle particle)
    {
        // A new one has not moved yet. Of the others the whole way counts: in a slow frame they would jump over foes.
        var from = particle.Remaining == particle.Lifetime ? particle.Position : particle.Position - particle.Velocity * Time.Delta;
        if (Ground.Current.Sweep(from, particle.Position, radius, collidesWith, out var place, ignoreColliders) is not { } collider) return;
        hitVFXPrefab?.Clone(place, Angles.ToRotation(particle.Rotation)).Destroy(hitVFXLifeTime);
        m_Projectile.Hit(collider, source);
        particle.Remaining = 0;
    }
}
