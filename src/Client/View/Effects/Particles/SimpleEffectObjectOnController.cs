namespace Skarn.Client;

/// <summary>Effects that follow a place on a model and are hidden with it. A particle's seed is the effect's id.</summary>
sealed class SimpleEffectObjectOnController(ParticleSystem ps) : SimpleEffectController(ps)
{
    readonly Particle[] m_particles = new Particle[ps.MaxCount];
    readonly Dictionary<int, ItemData> m_items = [];

    readonly record struct ItemData(Node target, int ownerId);

    public void Create(int ownerId, int id, Node point)
    {
        m_items[id] = new(point, ownerId);
        m_ps.Emit(new ParticleStart(point.Position, Rotation: RotationOf(point), Seed: (uint)id));
    }

    /// <summary>False for an id that it does not know. The particle goes with the next update.</summary>
    public bool Destroy(int id) => m_items.Remove(id);

    public void OnUpdate()
    {
        var particles = m_particles.AsSpan(0, m_ps.Read(m_particles));
        if (particles.Length == 0) return;
        foreach (ref var particle in particles) Follow(ref particle);
        m_ps.Write(particles);
    }

    void Follow(ref Particle particle)
    {
        var id = (int)particle.Seed;
        if (!m_items.TryGetValue(id, out var item) || !VisualManager.GetGameObject(item.ownerId))
        {
            particle.Remaining = 0;
            return;
        }
        if (!item.target)
        {
            particle.Remaining = 0;
            m_items.Remove(id);
            return;
        }
        particle.Size = VisualManager.QueryObjectVisible(item.ownerId) ? m_ps.Size.At(1 - particle.Age) : 0;
        particle.Position = item.target.Position;
        particle.Rotation = RotationOf(item.target) ?? particle.Rotation;
    }

    public override void Clear()
    {
        base.Clear();
        m_items.Clear();
    }
}
