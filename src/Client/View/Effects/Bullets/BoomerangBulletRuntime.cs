using System.Numerics;

namespace Skarn.Client;

/// <summary>Each bullet is one particle: it flies out, waits, and when it is called follows its owner until it has him. Its seed is its slot.</summary>
public sealed class BoomerangBulletRuntime : BulletRuntime
{
    enum BulletState { Fly, Wait, Back, Destroy }

    struct BulletData
    {
        public BulletState state;
        public Node source;
        public Vector3 targetPosition;
        public float speed;
        public Vector3 curPosition;
    }

    readonly ParticleSystem m_ps;
    readonly Particle[] m_particles;
    readonly BulletData[] m_datas;
    readonly Dictionary<int, int> m_IdToIndexDict = [], m_IndexToIdDict = [];
    int m_index;

    public BoomerangBulletRuntime(int maxCount, ParticleSystem particles)
    {
        m_ps = particles;
        SingleParticles.Prepare(particles, maxCount);
        m_particles = new Particle[maxCount];
        m_datas = new BulletData[maxCount];
    }

    public void Fire(int id, Node source, Vector3 position, Quaternion rotation, float speed, Vector3 targetPosition)
    {
        var slot = m_index;
        m_index = (m_index + 1) % m_datas.Length;
        m_IdToIndexDict[id] = slot;
        m_IndexToIdDict[slot] = id;
        m_ps.Emit(new ParticleStart(position, Vector3.Transform(Vector3.UnitZ, rotation) * speed, Seed: (uint)slot));
        m_datas[slot] = new() { source = source, targetPosition = targetPosition, speed = speed, curPosition = source.Position };
    }

    public override void OnUpdate()
    {
        var particles = m_particles.AsSpan(0, m_ps.Read(m_particles));
        foreach (ref var particle in particles) Steer(ref particle, ref m_datas[particle.Seed]);
        if (particles.Length > 0) m_ps.Write(particles);
    }

    void Steer(ref Particle particle, ref BulletData data)
    {
        var step = Time.Delta * data.speed;
        data.curPosition = particle.Position;
        switch (data.state)
        {
            case BulletState.Fly when Vector3.Distance(particle.Position, data.targetPosition) <= step:
                particle.Velocity = Vector3.Zero;
                data.state = BulletState.Wait;
                break;
            case BulletState.Back when !data.source:
                data.state = BulletState.Destroy;
                break;
            case BulletState.Back:
                var way = data.source.Position with { Y = particle.Position.Y } - particle.Position;
                if (way.Length() <= step) data.state = BulletState.Destroy;
                else particle.Velocity = Vector3.Normalize(way) * data.speed;
                break;
            case BulletState.Destroy:
                particle.Remaining = 0;
                if (m_IndexToIdDict.Remove((int)particle.Seed, out var id)) m_IdToIndexDict.Remove(id);
                break;
        }
    }

    public void FlyBack(int id)
    {
        if (m_IdToIndexDict.TryGetValue(id, out var slot)) m_datas[slot].state = BulletState.Back;
    }

    public override void Destroy(int id)
    {
        if (!m_IdToIndexDict.Remove(id, out var slot)) return;
        m_datas[slot].state = BulletState.Destroy;
        m_IndexToIdDict.Remove(slot);
    }

    public override bool GetPositionAndRotation(int id, out Vector3 position, out Quaternion rotation)
    {
        if (!m_IdToIndexDict.TryGetValue(id, out var slot) || m_datas[slot].state == BulletState.Destroy) return base.GetPositionAndRotation(id, out position, out rotation);
        (position, rotation) = (m_datas[slot].curPosition, Quaternion.Identity);
        return true;
    }

    public override void Dispose() => m_ps.Node.Destroy();
}
