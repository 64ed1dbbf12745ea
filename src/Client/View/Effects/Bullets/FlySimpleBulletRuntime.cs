/*
 * Shows the bullets as particles of one system. Fire emits a particle with its slot as seed;
 * OnUpdate reads the particles back, copies their places to the slots, where hits and misses look
 * them up, and ends those whose slot is no longer alive. The system's node belongs to this
 * runtime, and Dispose destroys it.
 */
using System.Numerics;

namespace Skarn.Client;

/// <summary>Each bullet is one particle, which finds its way by itself; its seed is its slot. One too many takes the oldest's slot.</summary>
public sealed class FlySimpleBulletRuntime : StraightBulletRuntime
{
    readonly ParticleSystem m_ps;
    readonly Particle[] m_particles;
    readonly Data[] m_datas;
    readonly Dictionary<int, int> m_IdToIndexs = [];
    int m_index;

    record struct Data(Vector3 position, Quaternion rotation, bool alive);

    public FlySimpleBulletRuntime(int maxAmount, ParticleSystem ps)
    {
        m_ps = ps;
        SingleParticles.Prepare(ps, maxAmount);
        m_particles = new Particle[maxAmount];
        m_datas = new Data[maxAmount];
    }

    public override void Fire(int id, Vector3 position, Quaternion rotation, float speed)
    {
        var slot = m_IdToIndexs[id] = m_index;
        m_index = (m_index + 1) % m_datas.Length;
        m_ps.Emit(new ParticleStart(position, Vector3.Transform(Vector3.UnitZ, rotation) * speed, Seed: (uint)slot));
        // Holds the starting place until the next OnUpdate, so a hit before that is shown at the
        // muzzle.
        m_datas[slot] = new(position, rotation, true);
    }

    public override void OnUpdate()
    {
        var particles = m_particles.AsSpan(0, m_ps.Read(m_particles));
        var ended = false;
        foreach (ref var particle in particles)
        {
            ref var data = ref m_datas[particle.Seed];
            if (data.alive)
            {
                data.position = particle.Position;
                // Only this one angle is taken over; the other two become zero, whatever rotation
                // the shot was fired with.
                data.rotation = Angles.ToRotation(new(0, particle.Rotation.Z, 0));
            }
            else
            {
                particle.Remaining = 0;
                ended = true;
            }
        }
        // The changes were made in our own array and reach the system only by this; it is spared
        // when no particle was ended.
        if (ended) m_ps.Write(particles);
    }

    public override void Destroy(int id)
    {
        // Only marks the slot: hits no longer find it from now on, but the particle goes at the
        // next OnUpdate.
        if (m_IdToIndexs.TryGetValue(id, out var slot)) m_datas[slot].alive = false;
    }

    public override bool GetPositionAndRotation(int id, out Vector3 position, out Quaternion rotation)
    {
        if (!m_IdToIndexs.TryGetValue(id, out var slot) || !m_datas[slot].alive) return base.GetPositionAndRotation(id, out position, out rotation);
        (position, rotation, _) = m_datas[slot];
        return true;
    }

    public override void Dispose() => m_ps.Node.Destroy();
}
