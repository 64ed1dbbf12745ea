/*
 * Takes up to maxCount instances from the pool when built and moves them itself, each in a Slot
 * with its particles, director and velocity. Fire gives the next slot of the ring to an id,
 * OnUpdate moves the slots that have a velocity, and Destroy stops a slot but leaves it in the
 * ring for later shots.
 */
using System.Numerics;

namespace Skarn.Client;

/// <summary>Each bullet is an instance from the pool. All are taken at once and used in turn: one too many takes the place of the oldest.</summary>
public sealed class FlyBulletRuntime : StraightBulletRuntime
{
    readonly List<Slot> m_datas = [];
    readonly Dictionary<int, Slot> m_idToIndex = [];
    readonly string m_bulletSound;
    int m_nextBulletIndex;

    sealed class Slot(Node instance)
    {
        readonly List<ParticleSystem> particles = instance.GetAllBelow<ParticleSystem>(includeInactive: true);
        readonly Director? director = instance.Get<Director>();
        public readonly Node instance = instance;
        public Vector3 velocity;

        public void Prepare(int state)
        {
            // Its own particles only go with it; those below may stay behind as smoke.
            if (instance.Get<ParticleSystem>() is { } own)
            {
                // Local and without speed, the particle stays on the instance, which OnUpdate
                // moves; a speed of its own would add to that.
                own.Local = true;
                own.Speed = 0;
            }
            foreach (var system in particles)
            {
                system.PlayOnStart = false;
                // The slot is used again after its particles end, so their end must not do
                // anything to the instance.
                system.StopAction = ParticleStopAction.None;
            }
            director?.PlayOnActivation = false;
            instance.Get<PlayStateBehaviour>()?.state = state;
            Stop();
        }

        public void Play()
        {
            Stop();
            foreach (var system in particles) system.Play();
            director?.Play();
        }

        public void Stop()
        {
            // Zero marks a resting slot, which OnUpdate skips.
            velocity = Vector3.Zero;
            foreach (var system in particles)
            {
                system.Stop();
                // Takes away particles that still live, so that nothing of the last flight shows
                // when the slot is fired again.
                system.Clear();
            }
            director?.Stop();
        }
    }

    public FlyBulletRuntime(int maxCount, string particlesPool, int state, string bulletSound)
    {
        m_bulletSound = bulletSound;
        for (var i = 0; i < maxCount; i++)
        {
            // A pool that gives nothing ends the filling; the slots made so far serve, and with
            // none Fire does nothing.
            if (ObjectPoolDatabase.Pop(particlesPool, ObjectPoolDatabase.defaultStartPosition) is not { } instance) return;
            var slot = new Slot(instance);
            slot.Prepare(state);
            m_datas.Add(slot);
        }
    }

    public override void Fire(int id, Vector3 position, Quaternion rotation, float speed)
    {
        if (m_datas.Count == 0) return;
        var slot = m_idToIndex[id] = m_datas[m_nextBulletIndex];
        // With 3 slots this runs 0, 1, 2, 0: the fourth shot takes the first one's slot.
        m_nextBulletIndex = (m_nextBulletIndex + 1) % m_datas.Count;
        (slot.instance.Position, slot.instance.Rotation) = (position, rotation);
        slot.Play();
        // Must follow Play, which stops the slot first and so zeroes the velocity. At speed 20 a
        // frame of 0.05 seconds moves the bullet by 1.
        slot.velocity = Vector3.Transform(Vector3.UnitZ, rotation) * speed;
        if (m_bulletSound != "") EffectAudioManager.current?.Play(m_bulletSound, slot.instance);
    }

    public override void OnUpdate()
    {
        foreach (var slot in m_datas)
            if (slot.velocity != Vector3.Zero) slot.instance.Position += slot.velocity * Time.Delta;
    }

    public override void Destroy(int id)
    {
        if (m_idToIndex.Remove(id, out var slot)) slot.Stop();
    }

    public override bool GetPositionAndRotation(int id, out Vector3 position, out Quaternion rotation)
    {
        if (!m_idToIndex.TryGetValue(id, out var slot) || !slot.instance) return base.GetPositionAndRotation(id, out position, out rotation);
        (position, rotation) = (slot.instance.Position, slot.instance.Rotation);
        return true;
    }

    public override void Dispose()
    {
        foreach (var slot in m_datas)
        {
            if (!slot.instance) continue;
            slot.Stop();
            slot.instance.Active = false;
        }
    }
}
