/*
 * Draws many balls with a few particle systems by giving each ball a numbered slot. Create takes a
 * slot from m_emptyItems and emits one particle in each system with that slot as its seed; Destroy
 * frees the slot and marks it, and the next OnUpdate ends the particles with that seed. The owner
 * must therefore keep calling OnUpdate.
 */
using System.Numerics;

namespace Skarn.Client;

/// <summary>All prop balls of one kind. A ball's particles have its slot as their seed.</summary>
public sealed class SugarController
{
    readonly List<ParticleSystem> m_instanceList;
    readonly Particle[] m_particles;
    readonly float m_lifeTime;
    /// <summary>
    /// First in, first out, so a slot just freed is the last to be used again: with three slots,
    /// taking 0 and giving it back leaves 1, 2, 0.
    /// </summary>
    readonly Queue<int> m_emptyItems = [];
    readonly Dictionary<Point3, int> m_itemPosDict = [];
    readonly HashSet<int> m_destroyParticles = [];

    public SugarController(Node prefab, Node parent, int maxCount, float lifeTime)
    {
        m_lifeTime = lifeTime;
        m_particles = new Particle[maxCount];
        m_instanceList = prefab.Clone(parent).GetAllBelow<ParticleSystem>(includeInactive: true);
        foreach (var particles in m_instanceList) SingleParticles.Prepare(particles, maxCount);
        FreeAll();
    }

    void FreeAll()
    {
        m_emptyItems.Clear();
        for (var slot = 0; slot < m_particles.Length; slot++) m_emptyItems.Enqueue(slot);
    }

    /// <summary>Nothing when too many lie there already.</summary>
    public void Create(Point3 pos)
    {
        if (!m_emptyItems.TryDequeue(out var slot)) return;
        // The place must not be taken: a second ball there would replace the slot of the first,
        // which Destroy could then no longer find.
        m_itemPosDict[pos] = slot;
        // Parts that hang higher in the template do so here.
        foreach (var particles in m_instanceList)
            particles.Emit(new ParticleStart(UtilFunc.ToVector3(pos) + particles.Node.Position, Vector3.Zero, m_lifeTime, particles.Size.Constant, particles.Color.At(0), Seed: (uint)slot));
    }

    public void Destroy(Point3 pos)
    {
        if (!m_itemPosDict.Remove(pos, out var slot)) return;
        m_emptyItems.Enqueue(slot);
        m_destroyParticles.Add(slot);
    }

    public void OnUpdate()
    {
        if (m_destroyParticles.Count == 0) return;
        foreach (var system in m_instanceList)
        {
            // m_particles is one buffer for all systems in turn, so each is written back before
            // the next is read.
            var particles = m_particles.AsSpan(0, system.Read(m_particles));
            foreach (ref var particle in particles)
                if (m_destroyParticles.Contains((int)particle.Seed)) particle.Remaining = 0;
            system.Write(particles);
        }
        m_destroyParticles.Clear();
    }

    public void Clear()
    {
        foreach (var particles in m_instanceList) particles.Clear();
        // Places must go along with the particles, or a later Destroy would put a slot into the
        // queue that FreeAll has already put there.
        m_itemPosDict.Clear();
        m_destroyParticles.Clear();
        FreeAll();
    }
}
