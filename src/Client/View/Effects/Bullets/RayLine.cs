using System.Numerics;
using System.Text.Json.Serialization;

namespace Skarn.Client;

/// <summary>Lets the particles beside it be a ribbon to a target. Its tail follows along a curve over seconds; without one there is nothing to see.</summary>
public sealed class RayLine : Component
{
    readonly Particle[] m_particles = new Particle[2];
    ParticleSystem? m_ps;
    Vector3 m_initPos;
    float m_time;

    /// <summary>The ribbon's width.</summary>
    public float size = 10;

    /// <summary>Seconds.</summary>
    public float lifeTime = 1;

    /// <summary>Where it leaves the shooter: how far before him, and how high.</summary>
    public Vector2 mouth;

    /// <summary>From 0, where the ray began, to 1, at the target.</summary>
    public Curve? curve;

    [JsonIgnore] public Vector3 targetPos;

    Vector3 startPos => Vector3.Lerp(GetMouth(), targetPos, curve?.At(m_time) ?? 1);

    Vector3 GetMouth()
    {
        var way = targetPos - m_initPos;
        // A target that touches him still gets some of it.
        var ahead = MathF.Min(mouth.X / MathF.Max(way.Length(), 1), 0.7f);
        return m_initPos + new Vector3(way.X * ahead, mouth.Y, way.Z * ahead);
    }

    protected override void OnCreated()
    {
        m_ps = Get<ParticleSystem>();
        if (m_ps == null) return;
        m_ps.MaxCount = m_particles.Length;
        m_ps.Speed = 0;
        m_ps.Local = m_ps.Loop = m_ps.Emission = false;
        m_ps.Lifetime = m_ps.Duration = lifeTime;
        m_ps.Shape = ParticleShape.Point;
        m_ps.Ribbon = true;
    }

    protected override void OnEnabled()
    {
        m_initPos = targetPos = Node.Position;
        m_time = 0;
        if (m_ps is { Count: 0 }) m_ps.Emit(m_particles.Length);
    }

    protected override void OnFrame()
    {
        if (m_ps == null) return;
        m_time += Time.Delta;
        var particles = m_particles.AsSpan(0, m_ps.Read(m_particles));
        for (var i = 0; i < particles.Length; i++) (particles[i].Position, particles[i].Size) = (i == 0 ? startPos : targetPos, size);
        m_ps.Write(particles);
    }

    protected override void OnDisabled() => m_ps?.Clear();
}
