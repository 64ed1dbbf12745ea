using System.Numerics;

namespace Skarn.Client;

/// <summary>Bends particles toward a place that content finds by key, so that they are there at the end of their life.</summary>
public sealed class ParticleAimBehaviour : Component
{
    public ParticleSystem? particles;

    /// <summary>Is kept on the target.</summary>
    public Node? targetTrigger;
    public string targetKey = "runtimeKey";

    /// <summary>How much a particle turns to the target, over its life.</summary>
    public Curve aimCurve = Curve.Parse("linear 0:0 1:1", null);

    Particle[] m_Particles = [];

    protected override void OnCreated()
    {
        if (!particles)
        {
            Enabled = false;
            return;
        }
        particles!.Clear();
        particles.Local = particles.PlayOnStart = particles.Emission = false;
        m_Particles = new Particle[particles.MaxCount];
    }

    public void Emit() => Emit(1);

    public void Emit(int count) => particles?.Emit(count);

    protected override void OnAfterFrame()
    {
        if (!particles || RuntimeTransformManager.GetTransform(targetKey) is not { } target) return;
        if (targetTrigger) targetTrigger.Position = target.Position;
        var live = m_Particles.AsSpan(0, particles!.Read(m_Particles));
        foreach (ref var particle in live)
            particle.Velocity = Vector3.Lerp(particle.Velocity, (target.Position - particle.Position) / particle.Remaining, aimCurve.At(particle.Age));
        particles.Write(live);
    }
}
