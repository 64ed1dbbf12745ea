using System.Numerics;

namespace Skarn.Client;

/// <summary>Effects that fly to a point, or after an object. A particle's seed is its slot; one too many takes the oldest's.</summary>
sealed class SimpleEffectFlyController(ParticleSystem ps) : SimpleEffectController(ps)
{
    readonly Particle[] m_particles = new Particle[ps.MaxCount];

    /// <summary>None for those that fly to a point: they find it by themselves.</summary>
    readonly Node?[] m_targets = new Node?[ps.MaxCount];
    readonly float m_speed = ps.Speed.Constant;
    int m_index;

    /// <summary>To a target it flies until it has it; else it ends with its way.</summary>
    public void Create(Vector3 start, Vector3 end, Node? target, float flyTime)
    {
        var way = end - start;
        var speed = flyTime > 0 ? way.Length() / flyTime : m_speed;
        // It would be there already, or never.
        if (!(speed > 0) || way == Vector3.Zero) return;
        float? lifetime = flyTime > 0 ? flyTime : target is null ? way.Length() / speed : null;
        m_ps.Emit(new ParticleStart(start, Vector3.Normalize(way) * speed, lifetime, Seed: (uint)m_index));
        m_targets[m_index] = target;
        m_index = (m_index + 1) % m_targets.Length;
    }

    public void OnUpdate()
    {
        var particles = m_particles.AsSpan(0, m_ps.Read(m_particles));
        var changed = false;
        foreach (ref var particle in particles)
        {
            if (m_targets[particle.Seed] is not { } target) continue;
            changed = true;
            var way = target.Position - particle.Position;
            var speed = particle.Velocity.Length();
            if (!target || way.Length() <= speed * Time.Delta) particle.Remaining = 0;
            else particle.Velocity = Vector3.Normalize(way) * speed;
        }
        if (changed) m_ps.Write(particles);
    }

    public override void Clear()
    {
        base.Clear();
        m_index = 0;
    }
}
