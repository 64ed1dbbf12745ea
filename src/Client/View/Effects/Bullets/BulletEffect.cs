using System.Numerics;

namespace Skarn.Client;

/// <summary>One copy of an effect's template for many bullets: each time its particles burst anew, and the earlier ones go on.</summary>
public sealed class BulletEffect
{
    readonly Node m_root;
    readonly List<ParticleSystem> m_particles;

    public BulletEffect(Node template, Node parent, int maxCount)
    {
        m_root = template.Clone(parent);
        m_root.Name = template.Name;
        m_particles = m_root.GetAllBelow<ParticleSystem>(includeInactive: true);
        foreach (var particles in m_particles) SetParticlesMain(particles, maxCount);
    }

    static void SetParticlesMain(ParticleSystem particles, int maxCount)
    {
        particles.Local = particles.Loop = particles.PlayOnStart = particles.Emission = false;
        // One burst can be many particles.
        particles.MaxCount = Math.Max(maxCount, particles.MaxCount);
        particles.Play();
    }

    public void Emit(Vector3 position, Quaternion rotation)
    {
        (m_root.Position, m_root.Rotation) = (position, rotation);
        foreach (var particles in m_particles)
        {
            if (!particles.IsPlaying) particles.Play();
            foreach (var burst in particles.Bursts) particles.Emit((int)burst.Count.At(0));
        }
    }

    public void Destroy() => m_root.Destroy();
}
