/*
 * Steers live particles toward a target by rewriting their velocities each frame, and ends those
 * that would arrive within that frame. Until SetTarget has been given a node, the particles are
 * left alone.
 */
using System.Numerics;

namespace Skarn.Client;

/// <summary>Leads the particles beside it to who has picked something up.</summary>
public sealed class FlyParticleToTarget : Component
{
    Node? m_Target;
    ParticleSystem m_ParticleSystem = null!;
    Particle[] m_Particles = [];

    /// <summary>Units each second.</summary>
    public float speed = 100;

    /// <summary>In the target's own space.</summary>
    public Vector3 targetOffset = new(0, 50, 0);

    protected override void OnStarted()
    {
        m_ParticleSystem = Get<ParticleSystem>()!;
        m_Particles = new Particle[m_ParticleSystem.MaxCount];
    }

    public void SetTarget(Node target) => m_Target = target;

    protected override void OnFrame()
    {
        if (!m_Target) return;
        var goal = m_Target.ToWorld(targetOffset);
        var step = Time.Delta * speed;
        var count = m_ParticleSystem.Read(m_Particles);
        for (var i = 0; i < count; i++)
        {
            ref var particle = ref m_Particles[i];
            var way = goal - particle.Position;
            var length = way.Length();
            // At speed 100 and a frame of 0.02 seconds the step is 2 units, so a particle 1.5
            // units away ends here. A length of zero ends here too and never reaches the division
            // below.
            if (step >= length) particle.Remaining = 0;
            else particle.Velocity = way / length * speed;
        }
        m_ParticleSystem.Write(m_Particles.AsSpan(0, count));
    }
}
